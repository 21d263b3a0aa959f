namespace Tamberlyn.Game;

/// <summary>The model, hit box, health bar, lighting and particles.</summary>
public sealed partial class CreatureEntity
{
    /// <summary>Where <see cref="PortraitCamera"/> stands by default.</summary>
    public static readonly Vector3 KillerCameraDefaultPosition = new(0, 1.22f, 3.4f);

    /// <summary>Small creatures would be too hard to hit.</summary>
    static readonly Vector3 minHitBoxSize = new(0.5f);

    internal AgentTint tint = null!;
    AgentBurning burning = null!;
    DeathCameraController? deathCameraController;
    bool isShown = true;

    public CreatureModel Model { get; private set; } = null!;

    public AgentHealthBar HealthBar { get; private set; } = null!;

    public bool IsHighlighted { get; private set; }

    public bool IsBurning => burning.IsBurning;

    /// <summary>Whether it is within the local player's draw distance.</summary>
    public bool IsCreatureNear => LocalPlayer.Instance is { } player && Vector3.DistanceSquared(creature.Position, player.CachedPos) < WorldConstants.SqrRadiusDrawBlock;

    Vector3Int LightCell => Vector3Int.CellOf(creature.Center);

    /// <summary>Draws an outline around the model.</summary>
    public void Highlight(bool state)
    {
        if (!IsLinked || state == IsHighlighted)
            return;
        IsHighlighted = state;
        var renderer = Model.Figure.Renderer;
        renderer.SharedMaterials = state ? [renderer.Material, MaterialDataBase.Instance.outlineMaterial] : [renderer.Material];
    }

    public void ReloadShader() => tint.ReloadShader();

    /// <summary>Applies the creature's distance class.</summary>
    internal void UpdateSpecialMode()
    {
        var isVisible = creature.specialUpdateMode != Agent.SpecialUpdateMode.Hide;
        if (isVisible == isShown)
            return;
        isShown = isVisible;
        Model.SceneObject.SetActive(isVisible);
        HealthBar.Update(0, isAllowed: false);
    }

    /// <summary>Moves the scene object after the creature. Runs every frame.</summary>
    internal void FollowCreature()
    {
        if (creature.usedAsMount)
            View.TrackTransform();
        else
            View.Follow();
    }

    /// <summary>Everything but behaviour and animation that belongs to a logic update.</summary>
    internal void UpdateAction()
    {
        var isNearPlayer = creature.specialUpdateMode == Agent.SpecialUpdateMode.HighPrioUpdate;
        if (!ServerScene.IsHeadLessServer && IsCreatureNear)
        {
            tint.Update(LightCell);
            // Against the base health: on harder difficulties the bar stays full for the first hits.
            HealthBar.Update(creature.creatureStats.health / creature.CreatureData.health, isNearPlayer && !creature.usedAsMount && LocalPlayer.AreLabelsShown);
            UpdateStepSound();
        }
        if (isNearPlayer)
        {
            burning.TryTakeFireDamage();
            burning.TryBeAffectedByLava();
        }
        burning.Update();
    }

    void SpawnModel()
    {
        var (data, body) = (creature.CreatureData, creatureGO.Transform);
        Model = CreatureModel.Build(data, body);
        animator = Model.Figure.Animator;
        GroundShadow.AddTo(Model.Figure, new Vector2(data.HitBox.Size.X, data.HitBox.Size.Z) * 1.3f);
        tint = new AgentTint(Model.Figure.Renderer);
        tint.Relight(LightCell);
        HealthBar = new AgentHealthBar(body, data.healthBarOffset, data.healthBarSize);
        // Flames that are narrower than the body would be hidden inside it.
        burning = new AgentBurning(creature, body, (damage, direction, force) => HitFor(null, () => TakeDamageForceLPC(damage, direction, force))) { EffectScale = data.HitBox.Extents.Length() };
    }

    void SpawnCollider()
    {
        var bounds = creature.CreatureData.HitBox;
        boxCollider = new SceneObject("Collider", creatureGO.Transform).Add<BoxCollider>();
        (boxCollider.Center, boxCollider.Size) = (bounds.Center, Vector3.Max(bounds.Size, minHitBoxSize));
    }

    /// <summary>Only a creature that attacks the local player can appear on the death screen.</summary>
    void BuildDeathCamera()
    {
        if (deathCameraController is not null)
            return;
        deathCameraController = DeathCameraController.Build(Transform);
        deathCameraController.SetKillerCameraPosition(KillerCameraDefaultPosition + creature.CreatureData.killerCameraOffset);
    }

    void SpawnHitParticle() => ParticleManager.SpawnHitParticle(creature.Center);

    void SpawnDestroyParticle() => EffectTemplates.Spawn(PlayerParticles.DestroyPath, Transform.Position);
}
