/*
 * Runs the engine to turn shots into PNG bytes. The constructor loads what all worlds share; Take
 * then creates a world, generates only the chunks the view needs, meshes and shows them, captures
 * the screen and destroys the world again. Engine, camera and render settings are shared by all
 * shots, so pictures are taken one after another.
 */
using System.Diagnostics;

namespace Tamberlyn.Tools.WorldPictures;

/// <summary>Generates worlds with the game's own steps and draws them with the game's own mesher and materials.</summary>
sealed class Studio : IDisposable
{
    readonly Camera camera;

    public Studio(int width, int height)
    {
        App.Start(new EngineOptions { Name = "WorldPictures", Width = width, Height = height, DataFolder = Path.Combine(Path.GetTempPath(), "world-pictures") });
        BlockAssets.Register();
        InventoryAssets.Register();
        ChunkAssets.Register();
        WorldAssets.Register();
        BlockDataBase.Initialize();
        WorldData.Initialize();
        LightGeneration.Initialize();
        var pictures = new SceneObject("Pictures of blocks").Add<Array2DSpriteManager>();
        // The block pictures load over several frames, so frames must run until they are ready,
        // before the custom meshes are initialized.
        RunUntil(() => !pictures.IsBusy);
        ChunkCustomMesh.InitializeNow();
        Chunk.AutoSetMaterialModule();
        camera = new SceneObject("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.FarPlane = 900;
        RenderSettings.SunDirection = Vector3.Normalize(new Vector3(0.5f, 0.75f, -0.45f));
        RenderSettings.Fog = true;
        (RenderSettings.FogStart, RenderSettings.FogEnd) = (260, 700);
    }

    public byte[] Take(Shot shot, int seed)
    {
        var clock = Stopwatch.StartNew();
        var world = StandaloneWorld.Create(shot.Biome, seed, WorldSize.Medium);
        var terrain = clock.ElapsedMilliseconds;
        ChunkEntityPool.Init();
        // The first time covers creating the world; the second covers finding the view, generating
        // chunks and preparing them.
        clock.Restart();
        var (eye, target, radius, isUnderground) = shot.Find();
        var chunks = Generate(target, radius, isUnderground);
        // Must precede the choice of eye, which probes the blocks, and the meshing, which would
        // otherwise miss the changes.
        shot.Prepare?.Invoke(target);
        if (shot.IsOnFoot)
            eye = Shots.FindEye(target);
        else if (isUnderground)
            (eye, target) = Shots.LookAcross(target);
        Console.WriteLine($"{shot.Name}: heights {terrain} ms, {chunks.Count} chunks {clock.ElapsedMilliseconds} ms, from {eye} to {target}");
        ShaderGlobals.SetFloat("_SunLightIntensity", world.biome.alwaysNight ? 0.35f : 1);
        // Meshes are computed in parallel, but the chunks are shown one by one on the calling
        // thread once all are done.
        Parallel.ForEach(chunks, static chunk =>
        {
            chunk.UpdateInfoSidesToDraw(default, isSetBool: false);
            chunk.RunMesher();
        });
        foreach (var chunk in chunks)
            ChunkGeneration.ShowChunk(chunk);
        camera.Transform.Position = eye;
        camera.Transform.Rotation = Angles.LookRotation(target - eye, Vector3.UnitY);
        // Several frames pass before the capture so that the new chunks and camera position reach
        // the screen.
        for (var i = 0; i < 4; i++)
            App.RunFrame(1 / 30.0);
        var picture = Screen.Capture().ToPng();
        EngineObject.Destroy(world.SceneObject);
        // Lets the engine process the destruction before the next shot creates its world.
        App.RunFrame(1 / 30.0);
        return picture;
    }

    public void Dispose() => App.Stop();

    static List<Chunk> Generate(Vector3 target, int radius, bool isUnderground)
    {
        var chunks = new List<Chunk>();
        // Shifting by 4 turns blocks into chunks of 16: block 256 is in chunk 16.
        var middle = new Vector3Int((int)target.X >> 4, (int)target.Y >> 4, (int)target.Z >> 4);
        for (var x = middle.X - radius; x <= middle.X + radius; x++)
            for (var z = middle.Z - radius; z <= middle.Z + radius; z++)
            {
                if (ChunkUtil.IsOutsideWorldDiv16(new Vector3Int(x, 0, z)))
                    continue;
                // Underground, a cube around the target is enough. Otherwise each column gets only
                // the layers near its surface, which saves generating the rock below.
                var (lowest, highest) = isUnderground ? (middle.Y - radius, middle.Y + radius) : FindSurface(x * 16, z * 16);
                for (var y = Math.Max(lowest, 0); y <= Math.Min(highest, 15); y++)
                    chunks.Add(ChunkProvider.SafeGet(x * 16, y * 16, z * 16)!);
            }
        foreach (var chunk in chunks)
            if (isUnderground)
                chunk.SetFull();
            else
                chunk.SetSimple();
        // Waits for the whole chain, since the caller reads and changes the blocks right away.
        Task.Run(() => WorldGeneration.RunGenerationChain(chunks, isHost: false)).GetAwaiter().GetResult();
        return chunks;
    }

    static (int Lowest, int Highest) FindSurface(int x, int z)
    {
        // Starting highest at the water level includes the water's surface over low ground.
        // Heights from 70 to 90 give layers 60 >> 4 = 3 to 118 >> 4 = 7, as the shift comes after
        // the sum.
        var (lowest, highest) = (255, PerlinNoise.WaterLevel);
        for (var i = 0; i < 256; i++)
        {
            int height = PerlinNoise.GetHeightMap(x + i / 16, z + i % 16);
            (lowest, highest) = (Math.Min(lowest, height), Math.Max(highest, height));
        }
        // Slopes to the next chunks, and trees.
        return (lowest - 10 >> 4, highest + 28 >> 4);
    }

    static void RunUntil(Func<bool> condition)
    {
        // At least one frame runs before the first check, so work that starts only with a frame is
        // not taken for finished.
        do
            App.RunFrame(1 / 30.0);
        while (!condition());
    }
}
