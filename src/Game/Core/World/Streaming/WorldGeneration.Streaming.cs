using System.Collections;
using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>
/// Keeps the chunks around the player there. A pass generates one ring more than the one before; when the player enters another chunk,
/// the next pass begins at the middle again. Positions are counted in chunks.
/// </summary>
public static partial class WorldGeneration
{
    /// <summary>For hiding chunks in one frame.</summary>
    static readonly TimeSpan hideTimeout = TimeSpan.FromMilliseconds(2);

    static readonly List<Chunk> _ChunksToShow = [];
    static readonly List<Chunk> _ChunksToHide = [];
    static readonly List<Chunk> chunksToActivate = [];
    static readonly List<Chunk> postUpdateChunks = [];

    /// <summary>Every chunk that a pass has brought up and none has hidden since.</summary>
    static readonly List<Chunk> spawnedChunks = [];

    static Vector3Int requestedPosition;
    static int startedRequests;

    /// <summary>How far the passes for the current position have come.</summary>
    public static int CurrentRadiusDrawn { get; private set; }

    /// <summary>Asks for a pass around a chunk, on the routine queue; it begins when the one that runs has finished its ring.</summary>
    public static void RequestChunksAround(Vector3Int playerPosDiv16)
    {
        requestedPosition = playerPosDiv16;
        CoroutineQueue.Instance.Add(UpdateChunkAroundPositionRoutine(playerPosDiv16));
    }

    public static IEnumerator UpdateChunkAroundPositionRoutine(Vector3Int playerPosDiv16)
    {
        // Fast players leave requests behind that are out of date before their turn comes.
        if (CoroutineQueue.QueueInWork || playerPosDiv16 != requestedPosition)
            yield break;
        CoroutineQueue.QueueInWork = true;
        UpdateChunkAroundPositionAsync(playerPosDiv16).Forget();
    }

    /// <summary>Passes with growing radius until all is there, another position is asked for or the world is left.</summary>
    static async Task UpdateChunkAroundPositionAsync(Vector3Int position)
    {
        var work = WorldWork.Current;
        var request = ++startedRequests;
        CurrentRadiusDrawn = WorldData.Instance is { isUseOldChunkDrawPrio: true } ? WorldConstants.RadiusDrawChunk - 1 : 0;
        while (PlayerEntity.Instance.Exists() && NetworkManager.Instance.Exists())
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
            // What follows belongs to the next world.
            if (work.IsOver)
                return;
            CoroutineQueue.QueueInWork = false;
            if (CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !isAnyLeftOut)
                return;
            // Room for a new position, which has precedence over what is missing around this one.
            await Task.Delay(20);
            if (work.IsOver || request != startedRequests)
                return;
        }
        CoroutineQueue.QueueInWork = false;
    }

    static async Task RunPass(Vector3Int position, WorldWork work)
    {
        CheckChunkDistance(position, _ChunksToShow, _ChunksToHide);
        if (_ChunksToShow.Count > 0)
        {
            var isHost = NetworkManager.IsMasterClient;
            await work.Run(() => RunGenerationChain(_ChunksToShow, isHost));
            if (work.IsOver)
                return;
            if (!ServerScene.IsHeadLessServer)
                await UpdateNeighbors(work);
            if (work.IsOver)
                return;
            if (!isHost)
                SendGenerated();
            foreach (var chunk in _ChunksToShow)
                MarkSpawned(chunk);
        }
        if (NetworkManager.IsMasterClient)
        {
            chunksToActivate.AddRange(_ChunksToShow);
            foreach (var chunk in chunksToActivate)
                RetryActivation(chunk);
        }
        await HideChunks(work);
        if (!work.IsOver)
            PackFarChunks(position);
    }

    /// <summary>Finished chunks beside new ones get a new mesh, since what touches them has changed, and new light where something grew into them.</summary>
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

    /// <summary>Takes all chunks out of the scene; the next pass brings them back. Those that the running pass holds stay.</summary>
    internal static void HideAll() => spawnedChunks.RemoveAll(static chunk =>
    {
        if (chunk.isTaskProcessingSyncPoint1)
            return false;
        ChunkGeneration.HideChunk(chunk);
        return true;
    });

    static void AddNeighbors(Chunk chunk)
    {
        for (var place = 0; place < 27; place++)
        {
            if (chunk.GetAround(place) is not { isFilledBlockData: true, isTaskProcessingSyncPoint1: false, isAddedToPostUpdate: false } neighbor)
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

    /// <summary>A pass that comes by will take the chunk for a new one.</summary>
    internal static void ForgetSpawned(Chunk chunk) => spawnedChunks.Remove(chunk);

    /// <summary>A pass that failed must not keep its chunks from everybody else.</summary>
    static void ReleaseBatch()
    {
        foreach (var chunk in _ChunksToShow)
            chunk.isTaskProcessingSyncPoint1 = false;
        foreach (var chunk in postUpdateChunks)
            chunk.isAddedToPostUpdate = false;
    }

    /// <summary>The master needs the inhabitants of chunks that only this player has seen.</summary>
    static void SendGenerated()
    {
        var ids = new int[_ChunksToShow.Count + postUpdateChunks.Count];
        for (var i = 0; i < ids.Length; i++)
            ids[i] = (i < _ChunksToShow.Count ? _ChunksToShow[i] : postUpdateChunks[i - _ChunksToShow.Count]).id;
        NetworkManager.SendVirtualChunkRequest(ids);
    }

    static void RetryActivation(Chunk chunk)
    {
        if (chunk.isCreatureActivateQueued)
        {
            if (chunk.observersCount < 1)
                chunk.DeactivateCreatures();
            else
                chunk.ActivateCreatures();
        }
        if (chunk.isCharacterActivateQueued)
        {
            if (chunk.observersCount < 1)
                chunk.DeactivateCharacters();
            else
                chunk.ActivateCharacters();
        }
    }

    static async Task HideChunks(WorldWork work)
    {
        var start = Stopwatch.GetTimestamp();
        foreach (var chunk in _ChunksToHide)
        {
            ChunkGeneration.HideChunk(chunk);
            if (Stopwatch.GetElapsedTime(start) < hideTimeout)
                continue;
            await Task.Yield();
            if (work.IsOver)
                return;
            start = Stopwatch.GetTimestamp();
        }
    }

    /// <summary>Nothing of the last world is left in the lists.</summary>
    static void ResetStreaming()
    {
        _ChunksToShow.Clear();
        _ChunksToHide.Clear();
        chunksToActivate.Clear();
        chunksToFixTree.Clear();
        postUpdateChunks.Clear();
        spawnedChunks.Clear();
        _ToVirtualChunkList.Clear();
        virtualBatch.Clear();
        bulkUpdateBlocksInstant.Clear();
        CoroutineQueue.QueueInWork = false;
    }

    static Vector3Int Div16(Vector3Int position) => new(position.X >> 4, position.Y >> 4, position.Z >> 4);
}
