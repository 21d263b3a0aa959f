namespace Tamberlyn.Game;

/// <summary>The steps that light a chunk.</summary>
public static partial class ChunkGeneration
{
    /// <summary>The chunk's own light: built once, later put right where blocks have changed.</summary>
    public static Task CreateIsolatedLightTask(Chunk chunk)
    {
        if (chunk is { isFilledLightData: true, isModifiedBlockAnySource: false })
            return _EmptyTask;
        chunk.isModifiedBlockAnySource = false;
        return RunStep(chunk, CreateIsolatedLight);
    }

    /// <summary>Light goes over the faces that the chunk shares with others.</summary>
    public static Task CreateSharedLightTask(Chunk chunk) => chunk.IsNeighborsOfferLightForUs() ? RunStep(chunk, CreateSharedLight) : _EmptyTask;
}
