using System.Collections;
using System.Diagnostics;

namespace Tamberlyn.World;

/// <summary>
/// Streams chunks in and out around the player. Each pass extends the radius by one chunk; when the player enters another chunk,
/// the radius restarts from the center. Positions are in chunk coordinates.
/// </summary>
public static partial class WorldGeneration
{
    /// <summary>Time budget per frame for hiding chunks.</summary>
    static readonly TimeSpan hideTimeout = TimeSpan.FromMilliseconds(2);

    static readonly List<Chunk> _ChunksToShow = [];
    static readonly List<Chunk> _ChunksToHide = [];
    static readonly List<Chunk> chunksToActivate = [];
    static readonly List<Chunk> postUpdateChunks = [];

    /// <summary>All chunks with <see cref="Chunk.isSpawned"/> set, except those that the current pass is about to hide.</summary>
    static readonly List<Chunk> spawnedChunks = [];

    static Vector3Int requestedPosition;
    static int startedRequests;

    /// <summary>Radius of the current pass, in chunks.</summary>
    public static int CurrentRadiusDrawn { get; private set; }

    [ModuleInitializer]
    internal static void ResetStreamingOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        _ChunksToShow.Clear();
        _ChunksToHide.Clear();
        chunksToActivate.Clear();
        postUpdateChunks.Clear();
        spawnedChunks.Clear();
        requestedPosition = default;
        startedRequests = CurrentRadiusDrawn = 0;
        CoroutineQueue.Instance.Clear();
    };

    /// <summary>Queues streaming around a chunk position. It starts when the current pass has finished.</summary>
    public static void RequestChunksAround(Vector3Int playerPosDiv16)
    {
        requestedPosition = playerPosDiv16;
        CoroutineQueue.Instance.Add(UpdateChunkAroundPositionRoutine(playerPosDiv16));
    }

    public static IEnumerator UpdateChunkAroundPositionRoutine(Vector3Int playerPosDiv16)
    {
        // Skip requests that a newer position has superseded.
        if (CoroutineQueue.QueueInWork || playerPosDiv16 != requestedPosition)
            yield break;
        CoroutineQueue.QueueInWork = true;
        UpdateChunkAroundPositionAsync(playerPosDiv16).Forget();
    }

    /// <summary>Runs passes of growing radius until the draw radius is complete, a new request starts or the world is unloaded.</summary>
    static async Task UpdateChunkAroundPositionAsync(Vector3Int position)
    {
        var work = WorldWork.Current;
        var request = ++startedRequests;
        CurrentRadiusDrawn = WorldData.Instance is { isUseOldChunkDrawPrio: true } ? WorldConstants.RadiusDrawChunk - 1 : 0;
        while (WorldHost.View.ViewPosition is not null && WorldHost.Peer.HasSession)
        {
            CoroutineQueue.QueueInWork = true;
            CurrentRadiusDrawn = Math.Min(CurrentRadiusDrawn + 1, WorldConstants.RadiusDrawChunk);
            try
            {
                await RunPass(position, work);
            }
            catch (Exception error)
            {
                Log.Exception(error);
                ReleaseBatch();
            }
            // The static state now belongs to the next world.
            if (work.IsCancelled)
                return;
            CoroutineQueue.QueueInWork = false;
            if (CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !hasSkippedChunks)
                return;
            // Give a queued request for a new position the chance to take over.
            await Task.Delay(20);
            if (work.IsCancelled || request != startedRequests)
                return;
        }
        CoroutineQueue.QueueInWork = false;
    }

    static async Task RunPass(Vector3Int position, WorldWork work)
    {
        CheckChunkDistance(position, _ChunksToShow, _ChunksToHide);
        if (_ChunksToShow.Count > 0)
        {
            var isHost = WorldHost.Peer.IsMaster;
            await work.Run(() => RunGenerationChain(_ChunksToShow, isHost));
            if (work.IsCancelled)
                return;
            if (!WorldHost.Peer.IsHeadless)
                await UpdateNeighbors(work);
            if (work.IsCancelled)
                return;
            if (!isHost)
                SendGeneratedChunkIds();
            foreach (var chunk in _ChunksToShow)
                MarkSpawned(chunk);
        }
        if (WorldHost.Peer.IsMaster)
        {
            chunksToActivate.AddRange(_ChunksToShow);
            foreach (var chunk in chunksToActivate)
                RetryActivation(chunk);
        }
        await HideChunkList(work);
        if (work.IsCancelled)
            return;
        packingCenter = position;
        PackFarChunks();
    }

    /// <summary>Marks existing neighbors of newly generated chunks for a remesh, and relights those that generation wrote into.</summary>
    static async Task UpdateNeighbors(WorldWork work)
    {
        postUpdateChunks.Clear();
        foreach (var chunk in _ChunksToShow)
        {
            chunk.isWasPreviouslyHidden = false;
            if (chunk.isJustGenerated)
                AddNeighbors(chunk);
        }
        for (var i = 0; i < postUpdateChunks.Count; i++)
            if (postUpdateChunks[i].isModifiedBlockAnySource)
                AddNeighbors(postUpdateChunks[i]);
        await work.Run(() => RunPostUpdateLight(postUpdateChunks));
        foreach (var chunk in postUpdateChunks)
            chunk.isAddedToPostUpdate = chunk.isRaycasted = false;
    }

    /// <summary>Hides all chunks, and the next passes show them again. Those in the running pass stay and are only remeshed.</summary>
    internal static void HideAll() => spawnedChunks.RemoveAll(static chunk =>
    {
        if (chunk.isTaskProcessingSyncPoint1)
        {
            chunk.isRaycasted = false;
            return false;
        }
        ChunkGeneration.HideChunk(chunk);
        return true;
    });

    static void AddNeighbors(Chunk chunk)
    {
        for (var index = 0; index < 27; index++)
        {
            if (chunk.GetNeighborhoodChunk(index) is not { isFilledBlockData: true, isTaskProcessingSyncPoint1: false, isAddedToPostUpdate: false } neighbor)
                continue;
            neighbor.isAddedToPostUpdate = true;
            postUpdateChunks.Add(neighbor);
        }
    }

    static void MarkSpawned(Chunk chunk)
    {
        chunk.isJustGenerated = false;
        chunk.isTaskProcessingSyncPoint1 = false;
        if (chunk.isSpawned)
            return;
        chunk.isSpawned = true;
        chunk.isRaycasted = false;
        spawnedChunks.Add(chunk);
    }

    /// <summary>Removes a reset chunk from the spawned list, so that the next pass can add it again.</summary>
    internal static void RemoveFromSpawnedChunks(Chunk chunk) => spawnedChunks.Remove(chunk);

    /// <summary>Releases the chunks of a failed pass, which would otherwise stay locked.</summary>
    static void ReleaseBatch()
    {
        foreach (var chunk in _ChunksToShow)
            chunk.isTaskProcessingSyncPoint1 = false;
        foreach (var chunk in postUpdateChunks)
            chunk.isAddedToPostUpdate = false;
    }

    /// <summary>Asks the master client to generate these chunks too, so that it can simulate their creatures and villagers.</summary>
    static void SendGeneratedChunkIds()
    {
        var ids = new int[_ChunksToShow.Count + postUpdateChunks.Count];
        for (var i = 0; i < ids.Length; i++)
            ids[i] = (i < _ChunksToShow.Count ? _ChunksToShow[i] : postUpdateChunks[i - _ChunksToShow.Count]).id;
        WorldHost.Peer.RequestVirtualChunks(ids);
    }

    static void RetryActivation(Chunk chunk)
    {
        if (chunk.isCreatureActivateQueued)
        {
            if (chunk.observersCount < 1)
                WorldHost.Inhabitants.SetCreaturesActive(chunk, false);
            else
                WorldHost.Inhabitants.SetCreaturesActive(chunk, true);
        }
        if (chunk.isCharacterActivateQueued)
        {
            if (chunk.observersCount < 1)
                WorldHost.Inhabitants.SetCharactersActive(chunk, false);
            else
                WorldHost.Inhabitants.SetCharactersActive(chunk, true);
        }
    }

    static async Task HideChunkList(WorldWork work)
    {
        var start = Stopwatch.GetTimestamp();
        foreach (var chunk in _ChunksToHide)
        {
            ChunkGeneration.HideChunk(chunk);
            if (Stopwatch.GetElapsedTime(start) < hideTimeout)
                continue;
            await Task.Yield();
            if (work.IsCancelled)
                return;
            start = Stopwatch.GetTimestamp();
        }
    }

    static Vector3Int ToChunkCoordinates(Vector3Int position) => new(position.X >> 4, position.Y >> 4, position.Z >> 4);
}
