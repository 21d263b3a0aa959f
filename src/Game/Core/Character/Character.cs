namespace Tamberlyn.Game;

/// <summary>
/// A trader, citizen or robber. On the master it is owned by the chunk it stands in, and has a <see cref="CharacterEntity"/> once it has been
/// active. A guest holds a mirror for each of those objects.
/// </summary>
public sealed partial class Character : Agent
{
    public CharacterEntity? entity;

    public readonly CharacterData data;
    public readonly CharacterStats stats;

    /// <summary>Saved only while <see cref="isCustomized"/> is set.</summary>
    public readonly CharacterCustomizationStats customizationStats;
    public bool isCustomized;

    public CharacterSystem.ICharacterState? behaviourState;
    public CharacterState visualState;

    /// <summary>When it next looks for an enemy.</summary>
    public float enemyTime;

    // When the next healing rest, meal and greeting may begin, and when the current one ends.
    public float caringPeriodTime, caringTime;
    public float eatingPeriodTime, eatingTime;
    public float greetingCooldownTime, greetingTime;

    /// <param name="custom">Null unless it has a saved look.</param>
    public Character(Chunk? chunk, CharacterEntity? entity, CharacterData characterData, CharacterStats characterStats, CharacterCustomizationStats? custom)
    {
        (this.chunk, this.entity, data, stats) = (chunk, entity, characterData, characterStats);
        (customizationStats, isCustomized) = (custom ?? new(), custom is not null);
    }

    /// <summary>Null on a guest.</summary>
    public Sync? ServerChecker => NetworkManager.IsMasterClient ? field ??= new Sync(this) : null;

    public override Vector3 Position { get => stats.position; set => stats.position = value; }
    internal override Vector3 Home { get => stats.home; set => stats.home = value; }
    public override float RotationY { get => stats.rotationY; set => stats.rotationY = value; }
    internal override AgentEntity? Entity => entity;
    public override Vector3 Size => data.size;
    public override bool IsCanMove => !isDead && !isBeingEdited;
    public override bool IsOnGroundLife => data.characterType == CharacterData.CharacterType.Character;
    public override float JumpHeight => data.jumpHeight;
    public override float WalkSpeed => data.walkSpeed;
    public override float SwimSpeed => data.swimSpeed;
    public override float FlySpeed => data.flySpeed;

    public bool IsDangerous() => data.behaviourType != CharacterData.CharacterBehaviourType.Friendly;

    /// <summary>Whether it is a threat against which that player's tamed creatures fight.</summary>
    public bool IsAttacking(PlayerEntity player) => targetPlayer == player && stats.IsAlive && data.behaviourType == CharacterData.CharacterBehaviourType.Enemy;

    /// <summary>Leaves the current state and enters another.</summary>
    public void ChangeState(CharacterSystem.ICharacterState state)
    {
        behaviourState?.OnExit(this);
        state.OnEnter(this);
    }

    /// <summary>Called on a new master: continues in the state that the mirror was in, but is no longer angry, as <see cref="Creature.Reinit"/>.</summary>
    public void Reinit() =>
        (CharacterSystem.GetServerState(visualState is CharacterState.Mad or CharacterState.Damaged ? CharacterState.Idle : visualState) ?? CharacterSystem.idleState).OnEnter(this);

    /// <summary>Changes only the saved name of the state.</summary>
    public void SetState(string name) => stats.state = name;

    /// <summary>Writes the name of the state that its kind starts in.</summary>
    public void SetStateByBehaviour() =>
        SetState((data.behaviourState == CharacterData.CharacterBehaviourState.Stay ? CharacterSystem.traderState : CharacterSystem.idleState).GetName());

    public void ClearTargets() => (nearPlayer, targetPlayer, targetBot, isScaryTarget, madTime) = (null, null, null, false, 0);

    public void ShowEntity() => entity.OrNull()?.characterGO.SetActive(true);

    public void HideEntity() => entity.OrNull()?.characterGO.SetActive(false);

    public void TakeItemInHand(int itemId) => entity.OrNull()?.TakeItemInHand(itemId);

    /// <summary>Villagers are simulated alike at every distance, and their models hide themselves.</summary>
    public override void ApplyUpdateMode() { }

    /// <summary>Shows the saved look, name, item and pose. On the master it also makes a still villager stand.</summary>
    public void ApplyCustomization()
    {
        if (!isCustomized || entity.OrNull() is not { characterSMR: var model })
            return;
        var custom = customizationStats;
        model.InitNetworkModel(custom.GetSkinIndexes());
        model.SetNickLabel(custom.nickname ?? data.GetTranslatedTitle());
        entity!.ShowOwnItem();
        entity.ShowPose(custom.poseName, custom.isAnimPaused, custom.animationTiming);
        if (!custom.isStill || ServerChecker is not { } sync)
            return;
        ChangeState(CharacterSystem.traderState);
        sync.SyncConfigBehaviour();
    }
}
