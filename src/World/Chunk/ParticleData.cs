namespace Tamberlyn.World;

public enum ParticleType { None, Torch, Bonfire, Rain, Fire, Fuse, AddonFurnace }

/// <summary>A block's looping effect. The position is the cell within its chunk.</summary>
public readonly record struct ParticleData(ParticleType particleType, Vector3Int position);
