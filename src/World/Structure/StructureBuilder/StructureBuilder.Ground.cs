namespace Tamberlyn.World;

/// <summary>Flattens the terrain under structures that require it: raises it to its highest point and adds a slope around it.</summary>
public static partial class StructureBuilder
{
    /// <summary>Terrain with a larger height range under the structure is too steep to flatten.</summary>
    const int MaxHeightDifference = 5;

    internal static int GetSmoothRadius(StructureData structure) => Math.Max(structure.sizeX, structure.sizeZ);

    /// <summary>Returns the terrain's height range under the structure; <paramref name="maxHeight"/> is its highest point relative to the anchor.</summary>
    static int AnalizeTerrain(Vector3Int position, StructureData structure, out int maxHeight)
    {
        int anchorHeight = PerlinNoise.GetHeightMap(position.X, position.Z), lowest = 0;
        maxHeight = 0;
        for (var i = 0; i < structure.sizeX; i++)
            for (var j = 0; j < structure.sizeZ; j++)
            {
                var (x, z) = (position.X + i - structure.pivotX, position.Z + j - structure.pivotZ);
                if (BlockUtil.IsOutsideWorld(x, z))
                    continue;
                var relative = PerlinNoise.GetHeightMap(x, z) - anchorHeight;
                lowest = Math.Min(lowest, relative);
                maxHeight = Math.Max(maxHeight, relative);
            }
        return maxHeight - lowest;
    }

    static void RaiseAndSmoothGround(Chunk chunk, PlacedStructure placed, bool isUndergroundOnly)
    {
        for (var x = chunk.position.X; x < chunk.position.X + 16; x++)
            for (var z = chunk.position.Z; z < chunk.position.Z + 16; z++)
                SetColumnHeight(chunk, x, z, PerlinNoise.GetHeightMap(x, z), GetTargetHeight(placed, x, z), isUndergroundOnly);
    }

    /// <summary>The height of a column in the current chunk after flattening, which the height map does not include.</summary>
    static int GetFlattenedHeight(int x, int z)
    {
        int height = PerlinNoise.GetHeightMap(x, z);
        for (var i = overlappingStructures!.Count - 1; i >= 0; i--)
            if (overlappingStructures[i].GroundRaise >= 0 && GetTargetHeight(overlappingStructures[i], x, z) is var level && level != height)
                return level;
        return height;
    }

    /// <summary>The height of a column after flattening for one structure.</summary>
    static int GetTargetHeight(PlacedStructure placed, int x, int z)
    {
        var (structure, anchor) = (placed.Data, placed.Anchor);
        var level = anchor.Y - 1 + placed.GroundRaise;
        var (i, j) = (x - anchor.X + structure.pivotX, z - anchor.Z + structure.pivotZ);
        if (i >= 0 && i < structure.sizeX && j >= 0 && j < structure.sizeZ)
            return level;
        var (offsetX, offsetZ, radius) = (structure.sizeX / 2 - i, structure.sizeZ / 2 - j, GetSmoothRadius(structure));
        var blend = Math.Min((float)(offsetX * offsetX + offsetZ * offsetZ) / (radius * radius), 1);
        return (int)MathF.Round((1 - blend) * level + blend * PerlinNoise.GetHeightMap(x, z));
    }

    /// <summary>Raises or lowers a column's surface, keeping its surface and subsurface blocks.</summary>
    static void SetColumnHeight(Chunk chunk, int x, int z, int height, int target, bool isUndergroundOnly)
    {
        if (target == height)
            return;
        var surface = BlockProvider.GenerateGround(height, height, x, z);
        var below = BlockProvider.GenerateGround(height - 1, height, x, z);
        // Include the cell above the old surface, to remove its plant when the ground is lowered.
        var (first, last) = (Math.Max(Math.Min(height, target), chunk.position.Y), Math.Min(Math.Max(height + 1, target), chunk.position.Y + 15));
        for (var y = first; y <= last; y++)
            TryWriteBlock(chunk, new Vector3Int(x, y, z), y == target ? surface : y < target ? below : (ushort)BlockDataBase.AirID, isUndergroundOnly);
    }
}
