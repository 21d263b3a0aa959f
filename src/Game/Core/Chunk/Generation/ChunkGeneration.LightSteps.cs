namespace Tamberlyn.Game;

/// <summary>The steps that light a chunk.</summary>
public static partial class ChunkGeneration
{
    /// <summary>The chunk's own light: built once, later put right where blocks have changed.</summary>
    public static Task CreateIsolatedLightTask(Chunk chunk)
    {
        var isFirst = chunk.currentIsolatedLight != Chunk.GenerationType.Full;
        if (!isFirst && !chunk.isModifiedBlockAnySource && !chunk.IsShouldDoIsolatedLightSide)
            return _EmptyTask;
        chunk.isModifiedBlockAnySource = false;
        chunk.sharedLightUpdated = 0;
        chunk.currentIsolatedLight = Chunk.GenerationType.Full;
        return RunStep(chunk, CreateIsolatedLight);
    }

    /// <summary>Light goes over the faces that the chunk shares with others.</summary>
    public static Task CreateSharedLightTask(Chunk chunk) => !chunk.IsNeighborsOfferLightForUs() ? _EmptyTask : RunStep(chunk, static chunk =>
    {
        chunk.currentSharedLight = Chunk.GenerationType.Full;
        CreateSharedLight(chunk);
    });
}
