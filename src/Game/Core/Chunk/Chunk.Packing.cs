using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>Compresses the cells of chunks far from all players. They are unpacked on the next access.</summary>
public sealed partial class Chunk
{
    /// <summary>Empty mesh buffers released by packed chunks, for reuse.</summary>
    static readonly ConcurrentQueue<ChunkMesh> spareMeshes = new();

    /// <summary>No cell array is allocated, or none has been accessed since <see cref="Pack"/>.</summary>
    internal bool IsPacked => !blockStore.IsFlat && !lightStore.IsFlat && !_rotations.IsFlat;

    /// <summary>Main thread only, while no other thread writes to the chunk. Does nothing while the chunk is queued or being processed.</summary>
    internal void Pack()
    {
        if (IsInWork)
            return;
        blockStore.Pack();
        lightStore.Pack();
        _rotations.Pack();
        if (mesh is not null)
            spareMeshes.Enqueue(mesh);
        mesh = null;
    }

    internal ChunkMesh TakeMesh() => mesh ??= spareMeshes.TryDequeue(out var spare) ? spare : new();
}
