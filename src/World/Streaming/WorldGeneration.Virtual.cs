using System.Collections;

namespace Tamberlyn.World;

/// <summary>
/// Virtual chunks. The master client simulates all creatures and villagers, including those near other players only.
/// For the chunks that those players report, it generates blocks and inhabitants but no light or mesh.
/// </summary>
public static partial class WorldGeneration
{
    const int IdlePackIntervalFrames = 10;

    static readonly List<Chunk> _ToVirtualChunkList = [];
    static readonly List<Chunk> virtualBatch = [];

    /// <summary>The number of requested chunks that wait for the next batch.</summary>
    public static int VirtualQueueLength => _ToVirtualChunkList.Count;

    [ModuleInitializer]
    internal static void ResetVirtualChunksOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        _ToVirtualChunkList.Clear();
        virtualBatch.Clear();
    };

    /// <summary>Queues a chunk that another player has generated.</summary>
    public static void CreateVirtualChunk(int id)
    {
        if (ChunkProvider.SafeGetById(id) is not { } chunk)
        {
            Log.Error($"Cant take id:{id}, chunk shifts:{WorldConstants.WorldChunkShiftX}/{WorldConstants.WorldChunkShiftY}/size: {WorldConstants.WorldChunkSizeX} there is no such chunk");
            return;
        }
        if (!chunk.isVirtual)
            QueueVirtualChunk(chunk);
    }

    /// <summary>
    /// Queues a chunk within <see cref="EntityRadius"/> of another player if it still lacks creatures and villagers: streaming populates only
    /// the chunks near the local player. Call it after the player has been counted as an observer.
    /// </summary>
    internal static void PopulateForGuest(Chunk chunk)
    {
        chunk.SetCanGenerateEntities();
        if (NeedsInhabitants(chunk))
            QueueVirtualChunk(chunk);
    }

    static bool NeedsInhabitants(Chunk chunk) => NeedsEntityGeneration(chunk) || WorldHost.Peer.IsMaster && ChunkGeneration.NeedsAggressiveCreatures(chunk);

    /// <summary>Tells a new master about the chunks that this peer requested from the old one.</summary>
    internal static void RequestSpawnedChunksFromMaster() => WorldHost.Peer.RequestVirtualChunks([.. spawnedChunks.Select(static chunk => chunk.id)]);

    /// <summary>Processes requests until the owner is destroyed. A guest waits, in case it becomes the master client.</summary>
    public static void StartVirtualChunking(Component owner) => owner.StartRoutine(CreateVirtualChunkCoroutine());

    static IEnumerator CreateVirtualChunkCoroutine()
    {
        while (!WorldHost.Peer.IsMaster)
            yield return null;
        for (var nextPackFrame = Time.Frame; ;)
        {
            yield return Wait.EndOfFrame;
            // Streaming packs only while the local player moves, but other players leave chunks behind too.
            if (!CoroutineQueue.QueueInWork && Time.Frame >= nextPackFrame)
            {
                PackFarChunks();
                nextPackFrame = Time.Frame + IdlePackIntervalFrames;
            }
            if (!TryTakeVirtualBatch())
                continue;
            yield return WorldWork.Current.Run(static () => CreateVirtualChunksData(virtualBatch));
            foreach (var chunk in virtualBatch)
            {
                chunk.isVirtualProcessingSyncPoint3 = false;
                RetryActivation(chunk);
            }
            virtualBatch.Clear();
        }
    }

    static void QueueVirtualChunk(Chunk chunk)
    {
        if (chunk.isAddedToVirtualCreate)
            return;
        chunk.isAddedToVirtualCreate = true;
        _ToVirtualChunkList.Add(chunk);
    }

    /// <summary>Moves all queued chunks that are not being processed into the batch. Drops those that streaming has generated meanwhile.</summary>
    static bool TryTakeVirtualBatch()
    {
        for (var i = 0; i < _ToVirtualChunkList.Count; i++)
        {
            var chunk = _ToVirtualChunkList[i];
            var isDone = chunk.isVirtual && !NeedsInhabitants(chunk);
            if (!isDone && (chunk.isTaskProcessingSyncPoint1 || chunk.isMesherProcessingSyncPoint2))
                continue;
            _ToVirtualChunkList.RemoveAt(i--);
            chunk.isAddedToVirtualCreate = false;
            if (isDone)
                continue;
            // The master spawns the drops and moves the liquids here, so its blocks must be the same as the other player's.
            chunk.SetFull();
            if (WorldHost.Peer.IsServer)
                chunk.targetCreatureGeneration = chunk.targetCharacterGeneration = Chunk.GenerationType.Full;
            chunk.isVirtualProcessingSyncPoint3 = true;
            virtualBatch.Add(chunk);
        }
        return virtualBatch.Count > 0;
    }

    static async Task CreateVirtualChunksData(List<Chunk> batch)
    {
        await CreateBlocks(batch);
        await RunStepForAll(batch, ChunkGeneration.CreateOrLoadCreatureDataTask);
        await RunStepForAll(batch, ChunkGeneration.CreateCreatureDataAgressiveTask);
        await RunStepForAll(batch, ChunkGeneration.CreateOrLoadCharacterDataTask);
        await RunStepForAll(batch, ChunkGeneration.LoadAllBlocksTask);
    }
}
