namespace Tamberlyn.Game;

/// <summary>
/// A small prebuilt world for inspecting block meshing, lighting and rendering: ./play --scene landscape. Keys 1 to 0 select a viewpoint.
/// </summary>
static class Landscape
{
    public static void Build()
    {
        GenerateWorld();
        ChunkEntityPool.Init();
        if (!App.IsHeadless)
            new SceneObject("Textures").Add<Array2DSpriteManager>();
        Chunk.AutoSetMaterialModule();
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().ToArray();
        Parallel.ForEach(chunks, static chunk => chunk.RunMesher());
        foreach (var chunk in chunks)
            ChunkGeneration.ShowChunk(chunk);
        LandscapeViews.Build();
    }

    /// <summary>Generates and lights the world without meshing it.</summary>
    public static void GenerateWorld()
    {
        StandaloneWorld.CreateBare(widthInChunks: 16, LandscapeTerrain.HeightAt);
        ChunkCustomMesh.InitializeNow();
        var terrain = new LandscapeTerrain();
        terrain.Fill();
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().ToArray();
        Parallel.ForEach(chunks, ChunkGeneration.CreateIsolatedLight);
        foreach (var chunk in chunks)
            ChunkGeneration.CreateSharedLight(chunk);
        foreach (var chunk in chunks)
            chunk.pendingRenderSides = 63;
    }
}
