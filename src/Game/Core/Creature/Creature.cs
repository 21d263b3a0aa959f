namespace Tamberlyn.Game;

/// <summary>
/// An animal or monster. On the master it is owned by the chunk it stands in, and has a <see cref="CreatureEntity"/> once it has been active.
/// A guest holds a mirror for each of those objects.
/// </summary>
public sealed partial class Creature : Agent
{
    /// <summary>The numbers of the behaviour states, as they are sent to the mirrors.</summary>
    public enum VisibleState { Still, Idle, Wandering, Mad, Scared, Damaged, Drown, Tamed, Flying, Circling, Ascending, Descending, Swiming, Mount }

    public enum MoodType { Normal, Scared, Mad, Panic, Tamed, Mount }

    /// <summary>A bird that stops flying glides down.</summary>
    const float GlideSpeed = 2.5f;

    public CreatureStats creatureStats = new();
    public CreatureEntity? creatureEntity;

    public CreatureSystem.ICreatureState? behaviourState;
    public VisibleState visibleState;
    public MoodType currentMood;

    /// <summary>When it next looks for an enemy.</summary>
    public float enemyTime;

    /// <summary>It obeys its owner right now. A hit, or the owner's absence, clears this but not <see cref="CreatureStats.isTamed"/>.</summary>
    public bool isTamed;

    /// <summary>It attacks on sight, and has come with the land just now.</summary>
    internal bool isNewBeast;

    /// <summary>The owner, while present.</summary>
    public PlayerEntity? masterPlayer { get => field.OrNull(); set; }
    public bool usedAsMount;

    /// <summary>Its owner is in a place that is too narrow for both, and it waits outside.</summary>
    internal bool isWaitingOutside;

    /// <summary>Where it last had room. It returns there if it is in its owner's way in a narrow place until <see cref="narrownessEndTime"/>.</summary>
    internal Vector3? roomyPosition;
    internal float roomCheckTime, narrownessEndTime;

    // What a tamed creature defends its owner against.
    public CreatureEntity? targetCreature;
    public CharacterEntity? targetCharacter;

    /// <summary>While a path is searched: it ends before a building.</summary>
    bool avoidsBuildings;

    internal string? masterId { get => creatureStats.masterId; set => creatureStats.masterId = value; }

    public CreatureData CreatureData => CreatureDataBase.creatureDb[creatureStats.id]!;

    /// <summary>It was summoned by its owner rather than tamed.</summary>
    public bool isPet { get => creatureStats.isPet; set => creatureStats.isPet = value; }

    /// <summary>Null on a guest.</summary>
    public ServerCheck? ServerChecker => NetworkManager.IsMasterClient ? field ??= new ServerCheck(this) : null;

    public float MaxHealth => CreatureData.Health;

    public bool IsBird => CreatureData.creatureType == CreatureData.CreatureType.Bird;

    public bool IsFish => CreatureData.creatureType == CreatureData.CreatureType.Fish;

    public override Vector3 Position { get => creatureStats.position; set => creatureStats.position = value; }
    internal override Vector3 Home { get => creatureStats.home; set => creatureStats.home = value; }
    public override float RotationY { get => creatureStats.rotationY; set => creatureStats.rotationY = value; }
    internal override AgentEntity? Entity => creatureEntity;
    public override Vector3 Size => CreatureData.colliderSize;
    public override bool IsCanMove => !isDead && !isBeingEdited && !usedAsMount;
    public override bool IsOnGroundLife => !IsFish;
    public override float JumpHeight => CreatureData.jumpHeight;
    public override float WalkSpeed => CreatureData.walkSpeed;
    public override float SwimSpeed => CreatureData.swimSpeed;
    public override float FlySpeed => CreatureData.flySpeed;
    public override float PrefferableHeight => CreatureData.prefferableHeight;
    protected override float MaxFallSpeed => IsBird ? GlideSpeed : MaxSpeed;

    public static bool ValidateCreature(Creature? creature) => creature is { HasEntity: true };

    /// <summary>The creatures of caves attack on sight, whatever their kind does elsewhere.</summary>
    public bool IsDangerous() => !creatureStats.isTamed && !isPet
        && (CreatureData.behaviourType != CreatureData.BehaviourType.Friendly || CreatureData.isAlwaysAgressive || creatureStats.isWasSpawnedNearPlayer);

    /// <summary>Makes it the player's tamed creature, on this peer.</summary>
    public void SetOwner(PlayerEntity player)
    {
        (creatureStats.isTamed, creatureStats.masterNick, masterId, masterPlayer, isTamed) = (true, player.Nickname, player.Guid, player, true);
        // A cave creature that has an owner must be neither despawned nor hostile.
        creatureStats.isWasSpawnedNearPlayer = false;
        if (isPet && HasEntity)
            player.AddPet(CreatureData.title, creatureEntity!);
    }

    public bool IsOwnedBy(PlayerEntity player) => creatureStats.isTamed && player.Is(masterId, creatureStats.masterNick);

    /// <summary>Whether food can win it: it is wild, or it is the player's own and doesn't obey since it was hurt.</summary>
    public bool CanBeTamedBy(PlayerEntity player) => !isDead && !isTamed && (!creatureStats.isTamed || IsOwnedBy(player));

    /// <summary>Whether food can heal it: it is the player's own and hurt.</summary>
    public bool CanBeHealedBy(PlayerEntity player) => !isDead && IsOwnedBy(player) && creatureStats.health < MaxHealth;

    public bool AcceptsFoodFrom(PlayerEntity player) => CanBeTamedBy(player) || CanBeHealedBy(player);

    /// <summary>Makes a tamed creature obey again, if its owner is in the world and alive.</summary>
    public bool TryRejoinOwner()
    {
        var players = PlayerEntity.All;
        for (var i = 0; creatureStats.isTamed && i < players.Count; i++)
            if (!players[i].isNetDied && IsOwnedBy(players[i]))
            {
                SetOwner(players[i]);
                return true;
            }
        return false;
    }

    public override bool IsDangerBlock(Vector3Int pos) =>
        base.IsDangerBlock(pos) || avoidsBuildings && MovePhysics.IsBlocked(pos) && !OpenLand.Contains(pos + Vector3Int.Up);

    /// <summary>Sets out for its prey, or a random point nearby. A creature in a building may walk anywhere, so that it gets out.</summary>
    public void Wander()
    {
        if (prey is { } player)
        {
            FindWaypointsToTargetPoint(player.Transform.Position);
            return;
        }
        avoidsBuildings = OpenLand.Contains(Cell);
        // Without detours, or it would follow a village road to its end.
        FindWaypointsToTargetPoint(creatureStats.ClampToArea(Position + GetRandomPointNear()), isStraight: avoidsBuildings);
        avoidsBuildings = false;
    }

    /// <summary>Leaves the current state and enters another.</summary>
    public void ChangeState(CreatureSystem.ICreatureState state)
    {
        behaviourState?.OnExit(this);
        state.OnEnter(this);
    }

    /// <summary>Called on a new master: continues in the state that the mirror was in, but is no longer angry. The new master doesn't know at whom, so the animal would attack whoever is nearest.</summary>
    public void Reinit() => (CreatureSystem.GetServerState(visibleState is VisibleState.Mad or VisibleState.Damaged ? VisibleState.Idle : visibleState) ?? CreatureSystem.idleState).OnEnter(this);

    public void ResetBehaviour()
    {
        (behaviourState, currentMood, isScaryTarget, creatureStats.isLoadAgression) = (null, MoodType.Normal, false, false);
        (damagedTime, madTime, nearPlayer, targetPlayer, targetBot) = (0, 0, null, null, null);
    }

    public void ShowEntity() => creatureEntity.OrNull()?.creatureGO.SetActive(true);

    public void HideEntity() => creatureEntity.OrNull()?.creatureGO.SetActive(false);

    public override void ApplyUpdateMode() => creatureEntity!.UpdateSpecialMode();

    /// <summary>Spawns the networked object. Returns null if that fails. Master only.</summary>
    public CreatureEntity? SpawnEntity()
    {
        if (NetworkManager.IsClient)
        {
            Log.Error("Cant spawn entity on client");
            return null;
        }
        var entity = NetworkManager.SpawnObject<CreatureEntity>(CreatureEntity.TemplatePath, Position, Angles.FromEuler(0, RotationY, 0), owner: default(Session.PlayerRef));
        entity?.Link(this);
        return entity;
    }
}
