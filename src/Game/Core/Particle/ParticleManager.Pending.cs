using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>Effects requested by worker threads; the main thread creates and removes them when it shows a chunk.</summary>
public static partial class ParticleManager
{
    static readonly ConcurrentQueue<(Vector3Int Cell, Chunk Chunk)> defferedParticles = new();

    [ModuleInitializer]
    internal static void ResetDeferredOnWorldEnd() => WorldLifetime.Ended += defferedParticles.Clear;

    /// <summary>Whether the block has a looping effect.</summary>
    public static bool IsHasParticle(ushort id) => BlockDataBase.Get(id) is { isHasParticles: true };

    public static ParticleType GetParticleType(ushort blockId) => blockId switch
    {
        BlockDataBase.TorchID => ParticleType.Torch,
        _ when blockId == BlockDataBase.Instance.bonfire.id => ParticleType.Bonfire,
        BlockDataBase.FireID => ParticleType.Fire,
        BlockDataBase.AddonFurnaceID => ParticleType.AddonFurnace,
        _ when blockId == BlockDataBase.Instance.dynamiteTriggered.id => ParticleType.Fuse,
        _ => ParticleType.None,
    };

    public static void AddPendingParticle(Chunk chunk, Vector3Int localPos, ParticleType type)
    {
        var pending = LazyInitializer.EnsureInitialized(ref chunk.pendingParticles, static () => []);
        lock (pending)
            pending.Add(new ParticleData(type, localPos));
    }

    public static void DefferedRemoveParticle(int x, int y, int z, Chunk chunk)
    {
        if (chunk.pendingParticles is not null || chunk.activeParticles is not null)
            defferedParticles.Enqueue((new Vector3Int(x, y, z), chunk));
    }

    /// <summary>Applies the removals of all chunks, and starts this chunk's pending effects. Main thread only.</summary>
    public static void ConvertPendingToActiveParticles(Chunk chunk)
    {
        // The block decides in both loops, because the cell may have changed again since a worker made its request.
        while (defferedParticles.TryDequeue(out var removal))
            if (!IsHasParticle(GetBlock(removal.Chunk, removal.Cell)))
                TryRemoveParticle(removal.Chunk, removal.Cell);
        if (chunk.pendingParticles is not { } pending)
            return;
        lock (pending)
        {
            foreach (var record in pending)
                if (GetParticleType(GetBlock(chunk, record.position)) == record.particleType)
                    CreatePersistentParticleGO(chunk, record, GetState(chunk, record.position));
            pending.Clear();
        }
    }

    static void RemovePending(Chunk chunk, Vector3Int localPos)
    {
        if (chunk.pendingParticles is not { } pending)
            return;
        lock (pending)
            for (var i = pending.Count - 1; i >= 0; i--)
                if (pending[i].position == localPos)
                    pending.RemoveAt(i);
    }

    static ushort GetBlock(Chunk chunk, Vector3Int cell) => chunk.GetBlock(cell.X, cell.Y, cell.Z);

    static byte GetState(Chunk chunk, Vector3Int cell) => chunk.GetRotationWXYZ(cell.X, cell.Y, cell.Z);
}
