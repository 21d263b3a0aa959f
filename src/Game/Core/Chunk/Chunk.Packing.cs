using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>A chunk that nobody is near takes a fraction of its memory, until somebody asks for its cells.</summary>
public sealed partial class Chunk
{
    /// <summary>Empty mesh buffers of packed chunks, for those that are meshed now.</summary>
    static readonly ConcurrentQueue<ChunkMesh> spareMeshes = new();

    /// <summary>It has no cells yet, or nobody has asked for them since <see cref="Pack"/>.</summary>
    internal bool IsPacked => !blockStore.IsFlat && !lightStore.IsFlat && !_rotations.IsFlat;

    /// <summary>Main thread; no other one may be writing to the chunk. Does nothing while some list holds it.</summary>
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
