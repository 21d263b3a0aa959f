namespace Tamberlyn.World;

public sealed partial class Chunk
{
    static IChunkMaterialConfigurationModule? materialModule;

    /// <summary>Cubes use one material per texture.</summary>
    public static IChunkMesherModule[] CoolMesherPreset =>
        [new ChunkPrepareMesher(), new ChunkDecorAndFireMesher(), new ChunkCoolGreedyMesher(), new ChunkFinalizerMesher()];

    /// <summary>All cubes with one material and a texture array.</summary>
    public static IChunkMesherModule[] Array2DCoolGreedyPreset =>
        [new ChunkPrepareMesher(), new ChunkDecorAndFireMesher(), new ChunkArray2DCoolGreedyMesher(), new ChunkFinalizerMesher()];

    // The flat-lit presets: partly lit faces block by block, then merged dark faces, then merged sunlit faces and the world's walls.
    public static IChunkMesherModule[] DefaultPreset =>
        [new ChunkPrepareMesher(), new ChunkNormalMesher(), new ChunkDarkGreedyMesher(), new ChunkLitGreedyMesher(), new ChunkFinalizerMesher()];

    public static IChunkMesherModule[] DefaultShadowPreset =>
        [new ChunkPrepareMesher(), new ChunkNormalShadowMesher(), new ChunkDarkGreedyShadowMesher(), new ChunkLitGreedyShadowMesher(), new ChunkFinalizerMesher()];

    public static IChunkMesherModule[] Array2DPreset =>
        [new ChunkPrepareMesher(), new ChunkArray2DMesher(), new ChunkDarkGreedyArray2DMesher(), new ChunkLitArray2DGreedyMesher(), new ChunkFinalizerMesher()];

    public static IChunkMesherModule[] Array2DShadowPreset =>
        [new ChunkPrepareMesher(), new ChunkShadowArray2DMesher(), new ChunkDarkGreedyShadowArray2DMesher(), new ChunkLitShadowArray2DGreedyMesher(), new ChunkFinalizerMesher()];

    /// <summary>Merges cube faces of any equal light. No module type installs it.</summary>
    public static IChunkMesherModule[] AllMesherPreset =>
        [new ChunkPrepareMesher(), new ChunkDecorMesher(), new ChunkAllGreedyMesher(), new ChunkFinalizerMesher()];

    // Each installs a preset's stages only. SetMaterialModule installs the matching materials too.
    public static void SetCoolMaterialMesher() => _ChunkMesherModules = CoolMesherPreset;
    public static void SetArray2DCoolGreedyMaterialMesher() => _ChunkMesherModules = Array2DCoolGreedyPreset;
    public static void SetArray2DMaterialMesher() => _ChunkMesherModules = Array2DPreset;
    public static void SetArray2DShadowMaterialMesher() => _ChunkMesherModules = Array2DShadowPreset;
    public static void SetNormalMaterialMesher() => _ChunkMesherModules = DefaultPreset;
    public static void SetNormalShadowMaterialMesher() => _ChunkMesherModules = DefaultShadowPreset;

    /// <summary>Resolves the submesh materials and stores them in the module data as <see cref="ChunkMaterialConfigurationData"/>.</summary>
    public void GetMaterialConfiguration()
    {
        var data = new ChunkMaterialConfigurationData(this);
        SetModuleData(data);
        materialModule?.Execute(data);
    }

    /// <summary>The materials of a mesh that was made for the installed preset, one for each submesh. Main thread only.</summary>
    internal static List<Material> GetMaterials(ChunkMesh mesh) => materialModule?.Execute(mesh) ?? [];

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

    /// <summary>Installs a mesher preset and its materials. The build configuration may force another type.</summary>
    public static void SetMaterialModule(ModuleType moduleType)
    {
        if (WorldHost.View.ForcedMesher is not ModuleType.DefaultNoOverride and var forced)
            moduleType = forced;
        (Action Install, IChunkMaterialConfigurationModule Materials) preset = moduleType switch
        {
            ModuleType.Array2D => (SetArray2DMaterialMesher, CreateTextureArrayMaterialModule()),
            ModuleType.Array2DShadow => (SetArray2DShadowMaterialMesher, CreateTextureArrayMaterialModule()),
            ModuleType.Default => (SetNormalMaterialMesher, new ChunkNormalMaterialConfigurationModule()),
            ModuleType.DefaultShadow => (SetNormalShadowMaterialMesher, new ChunkNormalShadowMaterialConfigurationModule()),
            ModuleType.Cool => (SetCoolMaterialMesher, new ChunkNormalMaterialConfigurationModule()),
            ModuleType.Array2DCoolGreedy => (SetArray2DCoolGreedyMaterialMesher, CreateTextureArrayMaterialModule()),
            _ => throw new ArgumentOutOfRangeException(nameof(moduleType), $"Not found module type: {moduleType}"),
        };
        preset.Install();
        materialModule = preset.Materials;
        // Content packs may have added blocks since the last world.
        BlockMeshFlags.Rebuild();
        if (!MaterialDataBase.Initialized)
            MaterialDataBase.Initialize();
    }

    /// <summary>Follows the shadow setting, because only the texture array materials for the current setting are built.</summary>
    static IChunkMaterialConfigurationModule CreateTextureArrayMaterialModule() =>
        WorldHost.View.HasShadows ? new ChunkArray2DShadowMaterialConfigurationModule() : new ChunkArray2DMaterialConfigurationModule();
}
