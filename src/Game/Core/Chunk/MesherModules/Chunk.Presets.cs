namespace Tamberlyn.Game;

public sealed partial class Chunk
{
    static IChunkMaterialConfigurationModule? materialModule;

    /// <summary>Cubes with a material for each picture.</summary>
    public static IChunkMesherModule[] CoolMesherPreset =>
        [new ChunkPrepareMesher(), new ChunkDecorAndFireMesher(), new ChunkCoolGreedyMesher(), new ChunkFinalizerMesher()];

    /// <summary>All cubes with one material and a texture array.</summary>
    public static IChunkMesherModule[] Array2DCoolGreedyPreset =>
        [new ChunkPrepareMesher(), new ChunkDecorAndFireMesher(), new ChunkArray2DCoolGreedyMesher(), new ChunkFinalizerMesher()];

    /// <summary>The materials for the parts of the chunk's mesh, as <see cref="ChunkMaterialConfigurationData"/> among its module data.</summary>
    public void GetMaterialConfiguration()
    {
        var data = new ChunkMaterialConfigurationData(this);
        materialData = data;
        materialModule?.Execute(data);
    }

    /// <summary>Installs the way of meshing that suits the machine. Runs before the first chunk of a world is meshed.</summary>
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
    /// Installs a way of meshing and the materials that go with it. The build configuration may force another one.
    /// The older ways differ from the two greedy ones in their materials only.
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
        BlockKinds.Rebuild();
        if (!MaterialDataBase.Initialized)
            MaterialDataBase.Initialize();
    }
}
