using System.Collections;
using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>
/// Keeps the chunks around the player there. A pass generates one ring more than the one before; when the player enters another chunk,
/// the next pass begins at the middle again. Positions are counted in chunks.
/// </summary>
public static partial class WorldGeneration
{
    const float EntityRadius = 4;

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

    /// <summary>Chunks that another chain holds have to be looked at again.</summary>
    static bool isAnyLeftOut;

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

    /// <summary>Selects what is missing within the current radius, nearest first, and what lies out of range.</summary>
    static void CheckChunkDistance(Vector3Int position, List<Chunk> show, List<Chunk> hide)
    {
        show.Clear();
        hide.Clear();
        chunksToActivate.Clear();
        chunksToFixTree.Clear();
        isAnyLeftOut = false;
        for (var i = spawnedChunks.Count - 1; i >= 0; i--)
        {
            var chunk = spawnedChunks[i];
            if ((Div16(chunk.position) - position).LengthSquared <= WorldConstants.RadiusDrawChunkSqr)
                continue;
            hide.Add(chunk);
            spawnedChunks[i] = spawnedChunks[^1];
            spawnedChunks.RemoveAt(spawnedChunks.Count - 1);
        }
        foreach (var (step, length) in ChunkSphere.Within(CurrentRadiusDrawn))
        {
            var place = position + step;
            if (ChunkUtil.IsOutsideWorldDiv16(place))
                continue;
            var chunk = ChunkProvider.GetById(place.X << WorldConstants.WorldChunkShiftX | place.Y << WorldConstants.WorldChunkShiftY | place.Z)!;
            Select(chunk, length, show);
            if (show.Count >= WorldConstants.ChunkGenerationSpeed)
                return;
        }
    }

    static void Select(Chunk chunk, float distance, List<Chunk> show)
    {
        if (IsFixDue(chunk))
            chunksToFixTree.Add(chunk);
        chunk.SetFull();
        if (distance <= EntityRadius)
            chunk.SetCanGenerateEntities();
        var isChanging = !chunk.isFilledBlockData || chunk.isModifiedBlockAnySource || IsStepDue(chunk);
        if (!chunk.isSpawned || isChanging || IsEntityStepDue(chunk))
            Take(chunk, isChanging, show);
        else if (chunk.isShouldRenderNewSides && !chunk.isWaitForProcessing)
            AddToMesherShow(chunk);
        else if (chunk.isCharacterActivateQueued || chunk.isCreatureActivateQueued)
            chunksToActivate.Add(chunk);
    }

    static void Take(Chunk chunk, bool isChanging, List<Chunk> show)
    {
        if (chunk.isVirtualProcessingSyncPoint3)
        {
            isAnyLeftOut = true;
            return;
        }
        chunk.isJustGenerated = isChanging;
        chunk.isAbortRender = false;
        chunk.isTaskProcessingSyncPoint1 = true;
        if (isChanging)
            chunk.isRaycasted = false;
        show.Add(chunk);
    }

    /// <summary>The chunk was made for others, who need less of it.</summary>
    static bool IsStepDue(Chunk chunk) =>
        chunk.targetOres > chunk.currentOres
        || chunk.targetCaves == Chunk.GenerationType.Full && chunk.currentCaves != Chunk.GenerationType.Full && WorldEntity.Instance is { isGenerateCaves: true };

    /// <summary>Somebody sees the chunk, but nobody lives there yet.</summary>
    static bool IsEntityStepDue(Chunk chunk) => NetworkManager.IsMasterClient
        && (chunk.isCreatureActivateQueued && !chunk.IsCreatureDataReady && chunk.targetCreatureGeneration > chunk.currentCreatureGeneration
            || chunk.isCharacterActivateQueued && !chunk.IsCharacterDataReady && chunk.targetCharacterGeneration > chunk.currentCharacterGeneration);

    /// <summary>Saved changes are written again once all chunks around are generated, so that trees which grew over the border don't cover them.</summary>
    static bool IsFixDue(Chunk chunk)
    {
        if (!chunk.IsHasLoadedBlocks)
            return false;
        for (var place = 0; place < 27; place++)
            if (place != Chunk.Center && chunk.GetAround(place) is { isFilledBlockData: false })
                return false;
        return true;
    }

    /// <summary>A chunk beside this one is about to be generated, so a mesh made now would soon be out of date.</summary>
    internal static bool IsNeighborComing(Chunk chunk)
    {
        var reach = Math.Min(WorldConstants.RadiusDrawChunk, ChunkSphere.LargestRadius);
        for (var place = 0; place < 27; place++)
            if (chunk.GetAround(place) is { isSpawned: false } neighbor && (Div16(neighbor.position) - requestedPosition).LengthSquared <= reach * reach)
                return true;
        return false;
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
