namespace Tamberlyn.Game;

/// <summary>Finds a good initial spawn point: dry, flat, open ground with a view of the biome's trees and structures.</summary>
static class StartPlace
{
    /// <summary>Required and preferred distance from the world border, in blocks.</summary>
    const int LeastMargin = 8;
    const int Margin = 64;

    /// <summary>Candidates are scored by their ground, and the best of them also by their view. In an ocean, most samples are rejected as water.</summary>
    const int Places = 400;
    const int Finalists = 48;
    const int MostDraws = 20000;

    /// <summary>Radius within which flatness is measured, in blocks.</summary>
    const int Clearing = 3;

    /// <summary>Nearer structures block the view; those beyond <see cref="Far"/> are in the fog. In blocks.</summary>
    const int Near = 11;
    const int Far = 48;

    /// <returns>The position of the feet, and the yaw with the best view in degrees.</returns>
    public static (Vector3 Position, float Yaw) Find()
    {
        var middle = WorldConstants.WorldBlockSizeX / 2;
        // Fallback for a world without land: the water surface at the centre.
        var (best, place, yaw) = (float.MinValue, new Vector3(middle, PerlinNoise.WaterLevel + 0.5f, middle), 0);
        foreach (var ground in DrawDryGround().Take(Places).OrderByDescending(RateGround).Take(Finalists))
        {
            var (ways, rating) = (FindStructures(ground), RateGround(ground));
            for (var turn = 0; turn < 360; turn += 45)
            {
                var (sin, cos) = MathF.SinCos(turn * Angles.ToRadians);
                var score = rating + RateLand(ground, new(sin, cos)) + RateStructures(ways, new(sin, cos));
                if (score > best)
                    (best, place, yaw) = (score, ground + new Vector3(0, 0.5f, 0), turn);
            }
        }
        return (place, yaw);
    }

    /// <summary>Seeded by the world, so every player gets the same samples.</summary>
    static IEnumerable<Vector3Int> DrawDryGround()
    {
        var random = new Random(WorldEntity.Instance!.seed);
        for (var i = 0; i < MostDraws; i++)
        {
            var x = random.Next(LeastMargin, WorldConstants.WorldBlockSizeX - LeastMargin);
            var z = random.Next(LeastMargin, WorldConstants.WorldBlockSizeZ - LeastMargin);
            if (PerlinNoise.GetHeightMap(x, z) >= PerlinNoise.WaterLevel)
                yield return new(x, PerlinNoise.GetHeightMap(x, z), z);
        }
    }

    static float RateGround(Vector3Int ground)
    {
        var steps = 0;
        for (var dx = -Clearing; dx <= Clearing; dx++)
            for (var dz = -Clearing; dz <= Clearing; dz++)
                steps += Math.Abs(PerlinNoise.GetHeightMap(ground.X + dx, ground.Z + dz) - ground.Y);
        var toEdge = Math.Min(Math.Min(ground.X, WorldConstants.WorldBlockSizeX - ground.X), Math.Min(ground.Z, WorldConstants.WorldBlockSizeZ - ground.Z));
        // Villages have the flattest ground, but their walls block the view.
        var house = IsAtHouse(ground, 2) ? 1000 : IsAtHouse(ground, Near) ? 100 : 0;
        // Prefer the biome's own surface block to bare rock or sand.
        var isBare = BlockProvider.GenerateGround(ground.Y, ground.Y, ground.X, ground.Z) != WorldEntity.Instance!.biome.surfaceBlock?.id;
        return -steps / 2f - Math.Max(Margin - toEdge, 0) - house - (isBare ? 20 : 0);
    }

    static bool IsAtHouse(Vector3Int ground, int distance)
    {
        var around = new BoxShapeStruct();
        around.Set(ground, new Vector3(2 * distance));
        return VillageSystemStandard.IsIntersectsAnyVillageStructure(around);
    }

    /// <summary>Favours terrain that slopes gently down in the view direction.</summary>
    static float RateLand(Vector3Int ground, Vector2 look)
    {
        var score = 0f;
        for (var distance = 8; distance <= 56; distance += 8)
        {
            var (x, z) = (ground.X + (int)(look.X * distance), ground.Z + (int)(look.Y * distance));
            var fall = ground.Y - Math.Max(VillageSystem.GetSurface(x, z), PerlinNoise.WaterLevel);
            score += BlockUtil.IsOutsideWorld(x, z) ? -8 : fall < 0 ? Math.Max(fall * 16f / distance, -8) : fall < 12 ? 3 : 0;
        }
        return score;
    }

    /// <summary>Favours trees and ruins that are in view but not too close.</summary>
    static float RateStructures(List<Vector2> ways, Vector2 look)
    {
        var (seen, inTheWay) = (0, 0);
        foreach (var way in ways)
        {
            var distance = way.Length();
            var isAhead = Vector2.Dot(way, look) > 0.7f * distance;
            if (distance < 2)
                inTheWay += 1000;
            else if (isAhead && distance < Near)
                inTheWay += 20;
            else if (isAhead && distance < Far)
                seen++;
        }
        return 3 * Math.Min(seen, 12) - inTheWay;
    }

    /// <summary>Horizontal offsets to the nearest cell of each nearby structure.</summary>
    static List<Vector2> FindStructures(Vector3Int ground)
    {
        var (ways, here) = (new List<Vector2>(), new Vector2(ground.X, ground.Z));
        for (var x = -Far; x <= Far; x += 16)
            for (var z = -Far; z <= Far; z += 16)
                for (var y = -16; y <= 16; y += 16)
                    if (ChunkProvider.SafeGet(ground.X + x, ground.Y + y, ground.Z + z) is { } chunk)
                        ways.AddRange(StructureBuilder.GetPlaced(chunk).Where(static placed => placed.Anchor.Y > PerlinNoise.WaterLevel).Select(WayTo));
        return ways;

        Vector2 WayTo(PlacedStructure placed)
        {
            var (first, size) = (placed.Anchor - placed.Data.PivotXYZ, placed.Data.SizeXYZ);
            // Terrain levelled around a structure no longer matches the height map, so count it as part of the structure.
            var slope = placed.Raise < 0 ? 0 : StructureBuilder.GetSmoothRadius(placed.Data) / 2;
            return Vector2.Clamp(here, new(first.X - slope, first.Z - slope), new(first.X + size.X - 1 + slope, first.Z + size.Z - 1 + slope)) - here;
        }
    }
}
