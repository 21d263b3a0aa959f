namespace Tamberlyn.World;

/// <summary>The chunk's looping block effects, managed by <see cref="ParticleManager"/>. Most chunks have none, so each collection starts as null.</summary>
public sealed partial class Chunk
{
    /// <summary>Registered by workers and not yet shown. Guarded by a lock on the list.</summary>
    public List<ParticleData>? pendingParticles;

    /// <summary>By cell. They are kept while the chunk is hidden.</summary>
    public Dictionary<Vector3Int, ParticleData>? activeParticles;

    /// <summary>The objects of <see cref="activeParticles"/> while the chunk is shown.</summary>
    public Dictionary<Vector3Int, Transform>? activeParticleGOs;
}
