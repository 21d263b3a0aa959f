namespace Tamberlyn.Game;

/// <summary>What generation has decided about the chunk. Neighbours ask for it too, in any order, so it is made once and never changes.</summary>
public sealed partial class Chunk
{
    /// <summary>Ores that begin here.</summary>
    internal volatile OreVeins? oreVeins;

    /// <summary>Trees and constructions that stand here.</summary>
    internal volatile PlacedStructure[]? placedStructures;

    /// <summary>Plants on the chunk's surface, with their place in it; on its top layer they stand in the chunk above. Complete once <see cref="placedStructures"/> is there.</summary>
    internal List<(Vector3Int Place, ushort Block)>? plants;

    /// <summary>Whether the chunk lies deep enough for caves: 1 yes, -1 no, 0 not known yet.</summary>
    internal volatile sbyte deepness;
}
