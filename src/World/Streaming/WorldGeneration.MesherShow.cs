using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics;

namespace Tamberlyn.World;

/// <summary>
/// Chunks that need a new mesh wait in one queue. Workers take them, those nearest to the player first; the main thread then uploads
/// and shows the finished meshes, a few milliseconds' worth in each frame.
/// </summary>
public static partial class WorldGeneration
{
    /// <summary>Added to the sort key of normal-priority chunks. It exceeds any squared view distance, so high-priority chunks always come first.</summary>
    const float NormalPriorityPenalty = 1000 * 1000;

    /// <summary>Time budget per frame for uploading meshes.</summary>
    static readonly TimeSpan mesherShowTimeout = TimeSpan.FromMilliseconds(5);

    /// <summary>The mesh queue; the next chunk is at the end. Lock it for every access.</summary>
    static readonly List<Chunk> chunksInMesher = [];
    static readonly ConcurrentQueue<Chunk> meshedChunks = new();

    /// <summary>Their meshes are finished, but not uploaded yet. Main thread only.</summary>
    static readonly List<Chunk> chunksToShow = [];

    /// <summary>Shown chunks whose mesh has become stale.</summary>
    static readonly ConcurrentQueue<Chunk> staleChunks = new();
    static readonly int mesherTaskCount = Math.Clamp(Environment.ProcessorCount, 2, 32);

    /// <summary>The vertices of <see cref="chunksToShow"/> after the last frame.</summary>
    internal static int WaitingVertexCount { get; private set; }

    static bool _IsRequireSorting;
    static int runningMeshers;

    [ModuleInitializer]
    internal static void ResetMesherOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        lock (chunksInMesher)
            chunksInMesher.Clear();
        meshedChunks.Clear();
        chunksToShow.Clear();
        staleChunks.Clear();
        _IsRequireSorting = false;
        WaitingVertexCount = 0;
        // Tasks that had not started when the world was unloaded never decrement the counter.
        runningMeshers = 0;
    };

    /// <summary>Starts the meshing loop, which runs until the owner is destroyed.</summary>
    public static void StartUpdateChunk(Component owner)
    {
        ChunkEntityPool.Init();
        Chunk.AutoSetMaterialModule();
        owner.StartRoutine(MesherShow());
    }

    /// <summary>Queues a remesh. A chunk that is already queued is not added twice; one that is being meshed is queued again afterwards.</summary>
    public static void AddToMesherShow(Chunk chunk)
    {
        chunk.isShouldRenderNewSides = false;
        lock (chunksInMesher)
        {
            _IsRequireSorting |= chunk.isHighPrio;
            if (chunk.isAddedToMesherList)
            {
                chunk.isShouldRemeshAgain = !chunk.isWaitForProcessing;
                return;
            }
            chunk.isAddedToMesherList = chunk.isWaitForProcessing = true;
            if (WorldHost.Peer.IsHeadless)
                return;
            chunksInMesher.Add(chunk);
            _IsRequireSorting = true;
        }
    }

    static IEnumerator MesherShow()
    {
        while (true)
        {
            ShowMeshedChunks();
            RemeshStaleChunks();
            MesherShowLoop();
            yield return null;
        }
    }

    internal static void EnqueueStaleChunk(Chunk chunk) => staleChunks.Enqueue(chunk);

    /// <summary>Queues stale chunks for meshing, but not during a streaming pass, which changes the same chunks several times.</summary>
    static void RemeshStaleChunks()
    {
        while (!CoroutineQueue.QueueInWork && staleChunks.TryDequeue(out var chunk))
        {
            if (chunk is not { isSpawned: true, entity: not null, isRaycasted: false })
                continue;
            chunk.isRaycasted = true;
            AddToMesherShow(chunk);
        }
    }

    /// <summary>Sorts the queue and starts workers for the waiting chunks.</summary>
    static void MesherShowLoop()
    {
        int waiting;
        lock (chunksInMesher)
        {
            SortByPriority();
            waiting = Math.Min(CountMeshableChunks(), mesherTaskCount - Volatile.Read(ref runningMeshers));
        }
        for (; waiting > 0; waiting--)
        {
            Interlocked.Increment(ref runningMeshers);
            WorldWork.Current.Run(MesherShowTask).Forget();
        }
    }

    static int CountMeshableChunks()
    {
        var count = 0;
        foreach (var chunk in chunksInMesher)
            count += chunk.isTaskProcessingSyncPoint1 ? 0 : 1;
        return count;
    }

    static void SortByPriority()
    {
        if (!_IsRequireSorting || WorldHost.View.ViewPosition is not { } playerPosition)
            return;
        _IsRequireSorting = false;
        foreach (var chunk in chunksInMesher)
            chunk.meshSortKey = Vector3.DistanceSquared(chunk.position + new Vector3Int(8, 8, 8), playerPosition) + (chunk.isHighPrio ? 0 : NormalPriorityPenalty);
        chunksInMesher.Sort(static (a, b) => b.meshSortKey.CompareTo(a.meshSortKey));
    }

    /// <summary>Worker loop: meshes chunks until no available one is left in the queue.</summary>
    static void MesherShowTask()
    {
        try
        {
            while (!WorldWork.Current.IsCancelled && DequeueChunkToMesh() is { } chunk)
            {
                try
                {
                    chunk.RunMesher();
                }
                catch (Exception error)
                {
                    Log.Exception(error);
                }
                chunk.isMesherProcessingSyncPoint2 = false;
                meshedChunks.Enqueue(chunk);
            }
        }
        finally
        {
            Interlocked.Decrement(ref runningMeshers);
        }
    }

    static Chunk? DequeueChunkToMesh()
    {
        lock (chunksInMesher)
        {
            for (var i = chunksInMesher.Count - 1; i >= 0; i--)
            {
                var chunk = chunksInMesher[i];
                // A streaming pass is modifying the chunk; leave it queued until the pass ends.
                if (chunk.isTaskProcessingSyncPoint1)
                    continue;
                chunksInMesher.RemoveAt(i);
                chunk.isWaitForProcessing = false;
                if (!chunk.isAbortRender && chunk.isFilledLightData)
                {
                    chunk.isMesherProcessingSyncPoint2 = true;
                    return chunk;
                }
                chunk.isAddedToMesherList = false;
            }
        }
        return null;
    }

    static void ShowMeshedChunks()
    {
        while (meshedChunks.TryDequeue(out var chunk))
            chunksToShow.Add(chunk);
        var start = Stopwatch.GetTimestamp();
        var waitingVertexCount = 0;
        for (var i = 0; i < chunksToShow.Count; i++)
        {
            var chunk = chunksToShow[i];
            var isLate = Stopwatch.GetElapsedTime(start) > mesherShowTimeout && WorldData.Instance is not { isIgnoreShowTimeouts: true };
            if (chunk.isTouchedByEdit ? IsWaitingForNeighbor(chunk) : isLate)
            {
                waitingVertexCount += chunk.mesh?.vertices.Count ?? 0;
                continue;
            }
            chunksToShow.RemoveAt(i--);
            ShowMeshedChunk(chunk);
        }
        WaitingVertexCount = waitingVertexCount;
    }

    /// <summary>Whether the same edit has touched a neighbor whose new mesh isn't finished. The sky would show through the hole until that one has its new faces.</summary>
    static bool IsWaitingForNeighbor(Chunk chunk)
    {
        for (var index = 0; index < 27 && !chunk.isShouldRemeshAgain; index++)
            if (index != Chunk.NeighborhoodCenter && chunk.GetNeighborhoodChunk(index) is { isTouchedByEdit: true, isAddedToMesherList: true } neighbor
                && (neighbor.isShouldRemeshAgain || !chunksToShow.Contains(neighbor)))
                return true;
        return false;
    }

    static void ShowMeshedChunk(Chunk chunk)
    {
        if (chunk.isAbortRender)
            ChunkGeneration.ClearMeshBuffers(chunk);
        else
            ChunkGeneration.ShowChunk(chunk);
        bool isChanged;
        // Only now may a worker write into the mesh buffers again.
        lock (chunksInMesher)
        {
            chunk.isAddedToMesherList = false;
            isChanged = chunk.isShouldRemeshAgain;
            chunk.isShouldRemeshAgain = false;
            chunk.isHighPrio &= isChanged;
            chunk.isTouchedByEdit &= isChanged;
        }
        if (isChanged && !chunk.isAbortRender)
            AddToMesherShow(chunk);
    }

    /// <summary>Many chunks still wait for a mesh.</summary>
    internal static bool HasMesherBacklog
    {
        get
        {
            lock (chunksInMesher)
                return chunksInMesher.Count >= 10;
        }
    }

    /// <summary>Chunks are queued or being meshed.</summary>
    internal static bool IsMesherWorking
    {
        get
        {
            lock (chunksInMesher)
                return chunksInMesher.Count > 0 || Volatile.Read(ref runningMeshers) > 0;
        }
    }

    /// <summary>No chunk is waiting to be meshed or uploaded.</summary>
    internal static bool IsMesherIdle => !IsMesherWorking && meshedChunks.IsEmpty && chunksToShow.Count == 0 && staleChunks.IsEmpty;
}
