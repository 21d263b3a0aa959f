namespace Tamberlyn.Game;

/// <summary>The ground below structures that need it level: raised to its highest point, with a slope around.</summary>
public static partial class StructureBuilder
{
    /// <summary>Ground that rises more than this below a structure is too steep to be levelled.</summary>
    const int MostDifference = 5;

    internal static int GetSmoothRadius(StructureData structure) => Math.Max(structure.sizeX, structure.sizeZ);

    /// <summary>How much the ground below a structure rises in all, and how far above the anchor's.</summary>
    static int AnalizeTerrain(Vector3Int position, StructureData structure, out int maxHeight)
    {
        int own = PerlinNoise.GetHeightMap(position.X, position.Z), lowest = 0;
        maxHeight = 0;
        for (var i = 0; i < structure.sizeX; i++)
            for (var j = 0; j < structure.sizeZ; j++)
            {
                var (x, z) = (position.X + i - structure.pivotX, position.Z + j - structure.pivotZ);
                if (BlockUtil.IsOutsideWorld(x, z))
                    continue;
                var relative = PerlinNoise.GetHeightMap(x, z) - own;
                lowest = Math.Min(lowest, relative);
                maxHeight = Math.Max(maxHeight, relative);
            }
        return maxHeight - lowest;
    }

    static void RaiseAndSmoothGround(Chunk chunk, PlacedStructure placed, bool isUndergroundOnly)
    {
        for (var x = chunk.position.X; x < chunk.position.X + 16; x++)
            for (var z = chunk.position.Z; z < chunk.position.Z + 16; z++)
                Shape(chunk, x, z, PerlinNoise.GetHeightMap(x, z), FindLevel(placed, x, z), isUndergroundOnly);
    }

    /// <summary>The height of a column in the chunk that is being built, after all levelling. The height map doesn't know of that.</summary>
    static int FindGround(int x, int z)
    {
        int height = PerlinNoise.GetHeightMap(x, z);
        for (var i = touching!.Count - 1; i >= 0; i--)
            if (touching[i].Raise >= 0 && FindLevel(touching[i], x, z) is var level && level != height)
                return level;
        return height;
    }

    /// <summary>The height that a structure which needs level ground gives to a column.</summary>
    static int FindLevel(PlacedStructure placed, int x, int z)
    {
        var (structure, anchor) = (placed.Data, placed.Anchor);
        var level = anchor.Y - 1 + placed.Raise;
        var (i, j) = (x - anchor.X + structure.pivotX, z - anchor.Z + structure.pivotZ);
        if (i >= 0 && i < structure.sizeX && j >= 0 && j < structure.sizeZ)
            return level;
        var (awayX, awayZ, radius) = (structure.sizeX / 2 - i, structure.sizeZ / 2 - j, GetSmoothRadius(structure));
        var part = Math.Min((float)(awayX * awayX + awayZ * awayZ) / (radius * radius), 1);
        return (int)MathF.Round((1 - part) * level + part * PerlinNoise.GetHeightMap(x, z));
    }

    /// <summary>Moves the surface of a column up or down, with the ground that lay on it.</summary>
    static void Shape(Chunk chunk, int x, int z, int height, int target, bool isUndergroundOnly)
    {
        if (target == height)
            return;
        var surface = BlockProvider.GenerateGround(height, height, x, z);
        var below = BlockProvider.GenerateGround(height - 1, height, x, z);
        // A plant on ground that is lowered goes with it.
        var (first, last) = (Math.Max(Math.Min(height, target), chunk.position.Y), Math.Min(Math.Max(height + 1, target), chunk.position.Y + 15));
        for (var y = first; y <= last; y++)
            Write(chunk, new Vector3Int(x, y, z), y == target ? surface : y < target ? below : (ushort)BlockDataBase.AirID, isUndergroundOnly);
    }
}
