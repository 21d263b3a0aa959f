using System.Collections;

namespace Tamberlyn.Game;

/// <summary>
/// Renders one sample chunk through the game's own pipeline, to compare meshing modes: ./play --scene bench.
/// Key 1 meshes it with the texture array, key 2 with one material per texture, keys 3 to 6 with the flat-lit presets.
/// </summary>
public sealed class CoolMeshDrawer : Component
{
    public StructureData chunkData = null!;
    public Chunk.ModuleType drawMode = Chunk.ModuleType.Array2DCoolGreedy;

    /// <summary>1 is day, 0 night.</summary>
    public float sunLightValue = 1;

    bool isRun;

    public static void Build()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.Transform.Position = new Vector3(4, 13, -9);
        camera.Transform.Forward = new Vector3(7.5f, 4, 7.5f) - camera.Transform.Position;
        InitializeWorld();
        ChunkEntityPool.Init();
        new SceneObject("Textures").Add<Array2DSpriteManager>();
        new SceneObject("Bench").Add<CoolMeshDrawer>().chunkData = CreateSampleStructure();
    }

    /// <summary>Rebuilds the chunk's mesh and shows it.</summary>
    public void CreateChunk()
    {
        if (isRun)
            Log.Info("Wait for execution of previous call");
        else if (Array2DSpriteManager.Instance is { IsBusy: true })
            Log.Info("Wait for execution of array2d sprite manager");
        else
            StartRoutine(Draw());
    }

    protected override void OnStart() => StartRoutine(DrawWhenReady());

    protected override void OnFrame()
    {
        ShaderGlobals.SetFloat("_SunLightIntensity", sunLightValue);
        if (Input.KeyDown(Key.Digit1))
            SetDrawMode(Chunk.ModuleType.Array2DCoolGreedy);
        if (Input.KeyDown(Key.Digit2))
            SetDrawMode(Chunk.ModuleType.Cool);
        for (var mode = Chunk.ModuleType.Array2D; mode <= Chunk.ModuleType.DefaultShadow; mode++)
            if (Input.KeyDown(Key.Digit3 + (int)mode))
                SetDrawMode(mode);
    }

    void SetDrawMode(Chunk.ModuleType mode)
    {
        drawMode = mode;
        CreateChunk();
    }

    IEnumerator DrawWhenReady()
    {
        yield return Wait.Until(static () => Array2DSpriteManager.Instance is not { IsBusy: true });
        CreateChunk();
    }

    IEnumerator Draw()
    {
        isRun = true;
        yield return null;
        var chunk = ChunkProvider.GetById(0)!;
        chunk.WithStructureData(chunkData);
        yield return ThreadSafeEngine.SetModule(drawMode);
        ChunkGeneration.CreateIsolatedLight(chunk);
        ChunkGeneration.CreateChunkMesh(chunk);
        ChunkGeneration.ShowChunk(chunk);
        Log.Info($"Mode:{drawMode}, draw complete!");
        isRun = false;
    }

    /// <summary>Sets up a world that consists of one chunk.</summary>
    static void InitializeWorld()
    {
        StandaloneWorld.CreateBare(widthInChunks: 1, static (_, _) => 0);
        ChunkCustomMesh.InitializeNow();
    }

    /// <summary>Ground, a wall with a window, steps, water, a plant and a torch: the cases that tend to expose meshing and lighting bugs.</summary>
    static StructureData CreateSampleStructure()
    {
        var data = new StructureData { sizeX = 16, sizeY = 16, sizeZ = 16, dataV2 = new ushort[4096], rotation = new byte[4096] };
        Fill(0, 0, 0, 15, 1, 15, "stone");
        Fill(0, 2, 0, 15, 2, 15, "dirtGrassGreen");
        Fill(3, 3, 12, 12, 8, 12, "brickRed");
        Fill(6, 5, 12, 8, 6, 12, "glassBlue");
        for (var step = 0; step < 4; step++)
            Fill(step, 3, 4, step, 3 + step, 7, "plankOak");
        Fill(9, 2, 3, 13, 2, 7, "water");
        Fill(6, 3, 3, 6, 3, 3, "flowerPoppy");
        Fill(7, 3, 9, 7, 3, 9, "torch");
        return data;

        void Fill(int fromX, int fromY, int fromZ, int toX, int toY, int toZ, string block)
        {
            var id = (ushort)DefinitionLibrary.Instance.FindBlock(block)!.id;
            for (var x = fromX; x <= toX; x++)
                for (var y = fromY; y <= toY; y++)
                    for (var z = fromZ; z <= toZ; z++)
                        data.dataV2[data.IndexOf(x, y, z)] = id;
        }
    }
}
