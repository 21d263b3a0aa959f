namespace Tamberlyn.Game;

/// <summary>Flames, smoke and sparks of blocks.</summary>
public static partial class ParticleManager
{
    /// <summary>The chunk is shown: its effects begin.</summary>
    public static void ConvertPendingToActiveParticles(Chunk chunk) { }

    /// <summary>The chunk is hidden: its effects go back to their pools.</summary>
    public static void HideChunkActiveParticles(Chunk chunk) { }

    /// <summary>The lasting effect of a block that has one.</summary>
    public static void AddInstantParticle(ushort blockId, byte rotation, Chunk chunk, Vector3Int localPos) { }

    public static void TryRemoveParticle(Chunk chunk, Vector3Int localPos) { }
}
