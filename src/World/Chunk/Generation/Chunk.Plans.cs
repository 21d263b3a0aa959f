namespace Tamberlyn.World;

/// <summary>Cached generation results. Neighbors read them in any order, so each is computed once and never changes.</summary>
public sealed partial class Chunk
{
    /// <summary>Ore veins that start in this chunk.</summary>
    internal volatile OreVeins? oreVeins;

    /// <summary>Trees and constructions anchored in this chunk.</summary>
    internal volatile PlacedStructure[]? placedStructures;

    /// <summary>Surface plants with chunk-local positions; those on the top layer belong to the chunk above. Complete once <see cref="placedStructures"/> is set.</summary>
    internal List<(Vector3Int Position, ushort Block)>? plants;

    /// <summary>Whether the chunk lies deep enough for caves: 1 yes, -1 no, 0 not known yet.</summary>
    internal volatile sbyte caveDepthState;
}
