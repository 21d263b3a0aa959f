using System.Collections.Concurrent;

namespace Tamberlyn.World;

/// <summary>Compresses the cells of chunks far from all players. They are unpacked on the next access.</summary>
public sealed partial class Chunk
{
    /// <summary>Empty mesh buffers released by packed chunks, for reuse.</summary>
    static readonly ConcurrentQueue<ChunkMesh> meshPool = new();

    /// <summary>No cell array is allocated, or none has been accessed since <see cref="Pack"/>.</summary>
    internal bool IsPacked => !blockStore.IsUnpacked && !lightStore.IsUnpacked && !_rotations.IsUnpacked;

    /// <summary>Main thread only, while no other thread writes to the chunk. Does nothing while the chunk is queued or being processed.</summary>
    internal void Pack()
    {
        if (IsBusy)
            return;
        blockStore.Pack();
        lightStore.Pack();
        _rotations.Pack();
        if (mesh is not null)
            meshPool.Enqueue(mesh);
        mesh = null;
    }

    internal ChunkMesh GetOrCreateMesh() => mesh ??= meshPool.TryDequeue(out var pooled) ? pooled : new();
}
