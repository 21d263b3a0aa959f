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
                if (IsColumnOutside(x, z))
                    continue;
                var relative = PerlinNoise.GetHeightMap(x, z) - own;
                lowest = Math.Min(lowest, relative);
                maxHeight = Math.Max(maxHeight, relative);
            }
        return maxHeight - lowest;
    }

    static void RaiseAndSmoothGround(Chunk chunk, PlacedStructure placed, bool isUndergroundOnly)
    {
        var (structure, anchor) = (placed.Data, placed.Anchor);
        var level = anchor.Y - 1 + placed.Raise;
        var radius = GetSmoothRadius(structure);
        var (centerX, centerZ) = (structure.sizeX / 2, structure.sizeZ / 2);
        var (firstX, firstZ) = (anchor.X - structure.pivotX - chunk.position.X, anchor.Z - structure.pivotZ - chunk.position.Z);
        for (var i = Math.Max(centerX - radius, -firstX); i < centerX + radius && firstX + i < 16; i++)
            for (var j = Math.Max(centerZ - radius, -firstZ); j < centerZ + radius && firstZ + j < 16; j++)
            {
                var (x, z) = (chunk.position.X + firstX + i, chunk.position.Z + firstZ + j);
                int height = PerlinNoise.GetHeightMap(x, z);
                var distance = (centerX - i) * (centerX - i) + (centerZ - j) * (centerZ - j);
                if (i >= 0 && i < structure.sizeX && j >= 0 && j < structure.sizeZ)
                    Shape(chunk, x, z, height, level, isUndergroundOnly);
                else if (distance < radius * radius)
                {
                    var part = (float)distance / (radius * radius);
                    Shape(chunk, x, z, height, (int)MathF.Round((1 - part) * level + part * height), isUndergroundOnly);
                }
            }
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
