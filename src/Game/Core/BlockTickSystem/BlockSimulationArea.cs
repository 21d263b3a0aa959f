namespace Tamberlyn.Game;

/// <summary>Block ticks, timed events, mechanisms and their effects.</summary>
sealed class BlockSimulationArea : GameArea
{
    /// <summary>Once per process.</summary>
    static bool isWarmupStarted;

    public override void RegisterContent()
    {
        ExplosionTemplate.Register();
        FireworksHelper.RegisterTemplate();
        SpikesHelper.RegisterTemplate();
        BlockOverlay.RegisterTemplate();
    }

    public override void Initialize()
    {
        if (isWarmupStarted)
            return;
        isWarmupStarted = true;
        Task.Factory.StartNew(CompileSimulation, TaskCreationOptions.LongRunning).Forget();
    }

    public override void BuildWorldScene()
    {
        WorldEntity.OnGameReadyEvent += PreloadEffects;
        new SceneObject(nameof(BlockTickSystemMK2)).Add<BlockTickSystemMK2>();
        new SceneObject(nameof(GameTimeEventHandler)).Add<GameTimeEventHandler>();
        new SceneObject(nameof(MechanismsSystem)).Add<MechanismsSystem>();
    }

    /// <summary>Virtual calls are not followed, so their targets are listed too.</summary>
    static void CompileSimulation() => JitWarmup.Compile(
        typeof(BlockTickSystemMK2), typeof(GenericTick), typeof(LiquidTick), typeof(WaterTick), typeof(LavaTick), typeof(FireTick),
        typeof(GameTimeEventHandler), typeof(BlowDynamiteEvent), typeof(GrowTreeEvent), typeof(MechanismsSystem),
        typeof(ExplosionTemplate), typeof(DestroyWithDelay), typeof(BlockOverlay), typeof(ParticleSystem));

    /// <summary>Creates each effect once behind the loading screen, which loads its textures, materials and meshes.</summary>
    static void PreloadEffects()
    {
        foreach (var path in (string[])[ExplosionTemplate.Path, BlockOverlay.Path, FireworksHelper.Path, SpikesHelper.Path])
            EngineObject.DestroyNow(EffectTemplates.Spawn(path, Vector3.Zero)!);
    }
}
