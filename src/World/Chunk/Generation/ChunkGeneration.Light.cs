namespace Tamberlyn.World;

/// <summary>The lighting steps of chunk generation.</summary>
public static partial class ChunkGeneration
{
    [ThreadStatic] static IsolatedChunkLighter? lighter;
    [ThreadStatic] static List<Chunk>? changedChunks;

    /// <summary>Lights the chunk the first time, and relights it if its blocks have changed since.</summary>
    public static Task CreateIsolatedLightTask(Chunk chunk)
    {
        if (chunk is { isFilledLightData: true, isModifiedBlockAnySource: false })
            return _EmptyTask;
        chunk.isModifiedBlockAnySource = false;
        return RunStep(chunk, CreateIsolatedLight);
    }

    /// <summary>Propagates light across the chunk's borders.</summary>
    public static Task CreateSharedLightTask(Chunk chunk) => chunk.IsNeighborsOfferLightForUs() ? RunStep(chunk, CreateSharedLight) : _EmptyTask;

    /// <summary>
    /// Lights the chunk from its own blocks and the sun heights of its columns. A chunk that is already lit is
    /// corrected incrementally, together with the neighbors that its light reaches.
    /// </summary>
    public static void CreateIsolatedLight(Chunk chunk)
    {
        if (!chunk.isFilledLightData)
        {
            (lighter ??= new()).Run(chunk);
            chunk.sharedLightOffer = 63;
            chunk.isFilledLightData = true;
        }
        else
            UpdateLightAndInvalidate(chunk, LightFlood.RelightChunk);
    }

    /// <summary>Propagates light in both directions between the chunk and its lit neighbors.</summary>
    public static void CreateSharedLight(Chunk chunk)
    {
        chunk.isSurface = true;
        UpdateLightAndInvalidate(chunk, LightFlood.PropagateAcrossBorders);
    }

    /// <summary>Runs a light update and marks the mesh of every affected chunk as stale.</summary>
    static void UpdateLightAndInvalidate(Chunk chunk, Action<Chunk, List<Chunk>> updateLight)
    {
        var changed = changedChunks ??= [];
        updateLight(chunk, changed);
        foreach (var other in changed)
            other.isRaycasted = false;
        changed.Clear();
    }
}
