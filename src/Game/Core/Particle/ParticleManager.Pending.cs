namespace Tamberlyn.Game;

/// <summary>Effects requested by worker threads; the main thread creates and removes them later.</summary>
public static partial class ParticleManager
{
    public enum ParticleType { Torch = 1, Bonfire = 2 }

    public static void AddPendingParticle(Chunk chunk, Vector3Int localPos, ParticleType type) { }

    public static void DefferedRemoveParticle(int x, int y, int z, Chunk chunk) { }

    /// <summary>Whether the block has a continuous particle effect.</summary>
    public static bool IsHasParticle(ushort id) => BlockDataBase.Get(id) is { isHasParticles: true };
}
