namespace Tamberlyn.Game;

/// <summary>Looks for a place where one likes to begin: dry, even ground in the open, with a view.</summary>
static class StartPlace
{
    /// <summary>From the edge of the world.</summary>
    const int Margin = 64;
    const int Tries = 300;

    /// <summary>How even the ground is so many blocks around.</summary>
    const int Clearing = 3;

    /// <returns>Where the feet are, and the direction with the best view in degrees.</returns>
    public static (Vector3 Place, float Yaw) Find()
    {
        // The same for everybody who begins in this world.
        var random = new Random(WorldEntity.Instance!.seed);
        var (best, place, yaw) = (float.MinValue, Vector3.Zero, 0f);
        for (var i = 0; i < Tries; i++)
        {
            var x = random.Next(Margin, WorldConstants.WorldBlockSizeX - Margin);
            var z = random.Next(Margin, WorldConstants.WorldBlockSizeZ - Margin);
            int height = PerlinNoise.GetHeightMap(x, z);
            var ground = Rate(x, height, z);
            if (ground <= best - 40)
                continue;
            for (var turn = 0; turn < 360; turn += 45)
                if (ground + RateView(x, height, z, turn) is var score && score > best && (score < ground || IsFree(new Vector3Int(x, height + 1, z))))
                    (best, place, yaw) = (score, new Vector3(x, height + 0.5f, z), turn);
        }
        return (place, yaw);
    }

    static float Rate(int x, int height, int z)
    {
        if (height <= PerlinNoise.WaterLevel)
            return -1000 + height;
        var steps = 0;
        for (var dx = -Clearing; dx <= Clearing; dx++)
            for (var dz = -Clearing; dz <= Clearing; dz++)
                steps += Math.Abs(PerlinNoise.GetHeightMap(x + dx, z + dz) - height);
        return -steps;
    }

    /// <summary>Land that falls gently away shows most of itself.</summary>
    static float RateView(int x, int height, int z, int yaw)
    {
        var (sin, cos) = MathF.SinCos(yaw * Angles.ToRadians);
        var score = 0f;
        for (var distance = 8; distance <= 56; distance += 8)
        {
            var fall = height - PerlinNoise.GetHeightMap(x + (int)(sin * distance), z + (int)(cos * distance));
            score += fall is >= 0 and < 12 ? 4 : fall < 0 ? Math.Max(2 * fall, -8) : 0;
        }
        return score;
    }

    /// <summary>No tree and no wall stands there.</summary>
    static bool IsFree(Vector3Int cell)
    {
        var body = new BoxShapeStruct();
        body.FromStructure(cell, new(5, 4, 5), 2, 0, 2);
        if (VillageSystemStandard.IsIntersectsAnyVillageStructure(body))
            return false;
        for (var x = -16; x <= 16; x += 16)
            for (var z = -16; z <= 16; z += 16)
                for (var y = -16; y <= 16; y += 16)
                    if (ChunkProvider.SafeGet(cell.X + x, cell.Y + y, cell.Z + z) is { } chunk)
                        foreach (var (data, anchor, _, _) in StructureBuilder.GetPlaced(chunk))
                        {
                            var corner = anchor - data.PivotXYZ;
                            if (cell.X >= corner.X - 4 && cell.X < corner.X + data.sizeX + 4 && cell.Z >= corner.Z - 4 && cell.Z < corner.Z + data.sizeZ + 4)
                                return false;
                        }
        return true;
    }
}
