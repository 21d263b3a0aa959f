namespace Tamberlyn.World;

/// <summary>Extends thick trunks and boulders down to the ground when they stand on a slope.</summary>
public static partial class StructureBuilder
{
    /// <summary>Above a deeper drop the structure is left overhanging.</summary>
    internal const int MaxRootLength = 8;

    /// <summary>The block at the structure's pivot if it is wood or stone; otherwise the empty id.</summary>
    static ushort GetRootBlock(StructureData structure)
    {
        var block = structure.dataV2[structure.IndexOf(structure.pivotX, structure.pivotY, structure.pivotZ)];
        return block != BlockDataBase.EmptyID
            && BlockDataBase.Get(block) is { shape: BlockShape.Cube, transparency: BlockTransparency.NotTransparent, material: BlockMaterial.Wood or BlockMaterial.Stone }
                ? block
                : (ushort)BlockDataBase.EmptyID;
    }

    static void BuildRoot(Chunk chunk, StructureData structure, Vector3Int corner, int x, int z, ushort root, bool isUndergroundOnly)
    {
        if (structure.dataV2[structure.IndexOf(x, structure.pivotY, z)] != root)
            return;
        for (var y = 0; y < structure.pivotY; y++)
            if (structure.dataV2[structure.IndexOf(x, y, z)] != BlockDataBase.EmptyID)
                return;
        var (ground, foot) = (GetFlattenedHeight(corner.X + x, corner.Z + z), corner.Y + structure.pivotY);
        if (foot - ground - 1 > MaxRootLength)
            return;
        for (var y = Math.Max(ground + 1, chunk.position.Y); y < Math.Min(foot, chunk.position.Y + 16); y++)
        {
            var cell = new Vector3Int(corner.X + x, y, corner.Z + z);
            if (TryWriteBlock(chunk, cell, root, isUndergroundOnly))
                SetState(chunk, cell, root, 0);
        }
    }
}
