namespace Tamberlyn.Game;

public sealed partial class Chunk
{
    static IChunkMaterialConfigurationModule? materialModule;

    /// <summary>Cubes use one material per texture.</summary>
    public static IChunkMesherModule[] CoolMesherPreset =>
        [new ChunkPrepareMesher(), new ChunkDecorAndFireMesher(), new ChunkCoolGreedyMesher(), new ChunkFinalizerMesher()];

    /// <summary>All cubes with one material and a texture array.</summary>
    public static IChunkMesherModule[] Array2DCoolGreedyPreset =>
        [new ChunkPrepareMesher(), new ChunkDecorAndFireMesher(), new ChunkArray2DCoolGreedyMesher(), new ChunkFinalizerMesher()];

    /// <summary>Resolves the submesh materials and stores them in the module data as <see cref="ChunkMaterialConfigurationData"/>.</summary>
    public void GetMaterialConfiguration()
    {
        var data = new ChunkMaterialConfigurationData(this);
        materialData = data;
        materialModule?.Execute(data);
    }

    /// <summary>Selects the mesher by texture array support. Call before the first chunk of a world is meshed.</summary>
    public static void AutoSetMaterialModule()
    {
        if (ThreadSafeEngine.IsSupportAndUseArray2D)
        {
            Log.D("Using A2D materials and mesher");
            SetMaterialModule(ModuleType.Array2DCoolGreedy);
        }
        else
        {
            Log.D("Using default materials and mesher");
            SetMaterialModule(ModuleType.Cool);
        }
    }

    /// <summary>
    /// Installs a mesher preset and its materials. The build configuration may force another type.
    /// The legacy types use the two greedy presets and differ only in their materials.
    /// </summary>
    public static void SetMaterialModule(ModuleType moduleType)
    {
        if (Config.Instance.forceMaterialModuleType is not ModuleType.DefaultNoOverride and var forced)
            moduleType = forced;
        (_ChunkMesherModules, materialModule) = moduleType switch
        {
            ModuleType.Cool or ModuleType.Default => (CoolMesherPreset, new ChunkNormalMaterialConfigurationModule()),
            ModuleType.DefaultShadow => (CoolMesherPreset, new ChunkNormalShadowMaterialConfigurationModule()),
            ModuleType.Array2D => (Array2DCoolGreedyPreset, new ChunkArray2DMaterialConfigurationModule()),
            ModuleType.Array2DShadow => (Array2DCoolGreedyPreset, new ChunkArray2DShadowMaterialConfigurationModule()),
            ModuleType.Array2DCoolGreedy => (Array2DCoolGreedyPreset, SettingsManager.IsShadowsEnabled
                ? new ChunkArray2DShadowMaterialConfigurationModule()
                : (IChunkMaterialConfigurationModule)new ChunkArray2DMaterialConfigurationModule()),
            _ => throw new ArgumentOutOfRangeException(nameof(moduleType), $"Not found module type: {moduleType}"),
        };
        // Content packs may have added blocks since the last world.
        BlockMeshFlags.Rebuild();
        if (!MaterialDataBase.Initialized)
            MaterialDataBase.Initialize();
    }
}
