namespace Tamberlyn.Game;

/// <summary>Flames, smoke and sparks of blocks.</summary>
public static partial class ParticleManager
{
    /// <summary>Starts a chunk's effects when it becomes visible.</summary>
    public static void ConvertPendingToActiveParticles(Chunk chunk) { }

    /// <summary>Returns a hidden chunk's effects to their pools.</summary>
    public static void HideChunkActiveParticles(Chunk chunk) { }

    /// <summary>Starts the block's continuous effect, if it has one.</summary>
    public static void AddInstantParticle(ushort blockId, byte rotation, Chunk chunk, Vector3Int localPos) { }

    public static void TryRemoveParticle(Chunk chunk, Vector3Int localPos) { }
}
