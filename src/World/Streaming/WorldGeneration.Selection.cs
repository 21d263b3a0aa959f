namespace Tamberlyn.World;

/// <summary>Which chunks a streaming pass has to work on.</summary>
public static partial class WorldGeneration
{
    /// <summary>Max distance from the player at which creatures and villagers are generated, in chunks.</summary>
    internal const int EntityRadius = 4;

    /// <summary>The pass skipped chunks held by a virtual batch, so another pass is needed.</summary>
    static bool hasSkippedChunks;

    [ModuleInitializer]
    internal static void ResetSelectionOnWorldEnd() => WorldLifetime.Ended += static () => hasSkippedChunks = false;

    /// <summary>Collects the chunks to generate within the current radius, nearest first, and the out-of-range chunks to hide.</summary>
    static void CheckChunkDistance(Vector3Int position, List<Chunk> show, List<Chunk> hide)
    {
        show.Clear();
        hide.Clear();
        chunksToActivate.Clear();
        chunksToFixTree.Clear();
        hasSkippedChunks = false;
        for (var i = spawnedChunks.Count - 1; i >= 0; i--)
        {
            var chunk = spawnedChunks[i];
            if ((ToChunkCoordinates(chunk.position) - position).LengthSquared <= WorldConstants.RadiusDrawChunkSqr)
                continue;
            hide.Add(chunk);
            spawnedChunks[i] = spawnedChunks[^1];
            spawnedChunks.RemoveAt(spawnedChunks.Count - 1);
        }
        foreach (var (offset, length) in ChunkSphere.Within(CurrentRadiusDrawn))
        {
            var chunkPosition = position + offset;
            if (ChunkUtil.IsOutsideWorldDiv16(chunkPosition))
                continue;
            var chunk = ChunkProvider.GetById(chunkPosition.X << WorldConstants.WorldChunkShiftX | chunkPosition.Y << WorldConstants.WorldChunkShiftY | chunkPosition.Z)!;
            SelectChunk(chunk, length, show);
            if (show.Count >= WorldConstants.ChunkGenerationSpeed)
                return;
        }
    }

    static void SelectChunk(Chunk chunk, float distance, List<Chunk> show)
    {
        TryAddFixTree(chunk);
        chunk.SetFull();
        if (distance <= EntityRadius)
            chunk.SetCanGenerateEntities();
        var isChanging = !chunk.isFilledBlockData || chunk.isModifiedBlockAnySource || NeedsOresOrCaves(chunk);
        if (!chunk.isSpawned || isChanging || NeedsEntityGeneration(chunk))
            ShowCcd(chunk, isChanging, show);
        else if (chunk.isShouldRenderNewSides && !chunk.isWaitForProcessing)
            AddToMesherShow(chunk);
        else if (chunk.isCharacterActivateQueued || chunk.isCreatureActivateQueued)
            chunksToActivate.Add(chunk);
    }

    static void ShowCcd(Chunk chunk, bool isChanging, List<Chunk> show)
    {
        if (chunk.isVirtualProcessingSyncPoint3)
        {
            hasSkippedChunks = true;
            return;
        }
        chunk.isJustGenerated = isChanging;
        chunk.isAbortRender = false;
        chunk.isTaskProcessingSyncPoint1 = true;
        if (isChanging)
            chunk.isRaycasted = false;
        show.Add(chunk);
    }

    /// <summary>Ores or caves are below their target level, as in a chunk that was generated as a virtual chunk.</summary>
    static bool NeedsOresOrCaves(Chunk chunk) =>
        chunk.targetOres > chunk.currentOres
        || chunk.targetCaves == Chunk.GenerationType.Full && chunk.currentCaves != Chunk.GenerationType.Full && GenerationSettings.Current is { isGenerateCaves: true };

    /// <summary>The chunk's creatures or villagers have not been generated yet, or not been restored from the save.</summary>
    static bool NeedsEntityGeneration(Chunk chunk) => WorldHost.Peer.IsMaster
        && (chunk.targetCreatureGeneration > chunk.currentCreatureGeneration && (chunk.HasUnloadedCreatures || chunk.isCreatureActivateQueued && !chunk.IsCreatureDataReady)
            || chunk.targetCharacterGeneration > chunk.currentCharacterGeneration && (chunk.HasUnloadedCharacters || chunk.isCharacterActivateQueued && !chunk.IsCharacterDataReady));

    /// <summary>Saved changes are written again once all chunks around are generated, so that trees which grew over the border don't cover them.</summary>
    static void TryAddFixTree(Chunk chunk)
    {
        if (!chunk.IsHasLoadedBlocks)
            return;
        for (var index = 0; index < 27; index++)
            if (index != Chunk.NeighborhoodCenter && chunk.GetNeighborhoodChunk(index) is { isFilledBlockData: false })
                return;
        chunksToFixTree.Add(chunk);
    }

    /// <summary>Whether a neighbor is about to be streamed in, which would make a mesh built now stale.</summary>
    internal static bool HasPendingNeighbor(Chunk chunk)
    {
        var radius = Math.Min(WorldConstants.RadiusDrawChunk, ChunkSphere.MaxRadius);
        for (var index = 0; index < 27; index++)
            if (chunk.GetNeighborhoodChunk(index) is { isSpawned: false } neighbor && (ToChunkCoordinates(neighbor.position) - requestedPosition).LengthSquared <= radius * radius)
                return true;
        return false;
    }
}
