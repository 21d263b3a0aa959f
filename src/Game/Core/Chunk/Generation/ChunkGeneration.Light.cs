namespace Tamberlyn.Game;

/// <summary>Light of whole chunks.</summary>
public static partial class ChunkGeneration
{
    [ThreadStatic] static ChunkFill? fill;
    [ThreadStatic] static List<Chunk>? changedChunks;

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

    /// <summary>
    /// Lights the chunk from its own blocks and the sun heights of its columns. A chunk that has light keeps it,
    /// and it is put right where blocks have changed, also in the chunks that it reached.
    /// </summary>
    public static void CreateIsolatedLight(Chunk chunk)
    {
        if (!chunk.isFilledLightData)
        {
            (fill ??= new()).Run(chunk);
            chunk.sharedLightOffer = 63;
            chunk.isFilledLightData = true;
        }
        else
            Settle(chunk, LightFlood.SettleChunk);
    }

    /// <summary>Lets light pass, in both directions, between the chunk and its lit neighbours, as far as it goes.</summary>
    public static void CreateSharedLight(Chunk chunk)
    {
        chunk.isSurface = true;
        Settle(chunk, LightFlood.SettleBorders);
    }

    /// <summary>Light changes behind the back of those who show chunks: whoever sees one of them next asks for a new mesh.</summary>
    static void Settle(Chunk chunk, Action<Chunk, List<Chunk>> settle)
    {
        var changed = changedChunks ??= [];
        settle(chunk, changed);
        foreach (var other in changed)
            other.isRaycasted = false;
        changed.Clear();
    }
}
