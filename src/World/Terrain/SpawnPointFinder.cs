namespace Tamberlyn.World;

/// <summary>Finds a good initial spawn point: dry, flat, open ground with a view of the biome's trees and structures.</summary>
static class SpawnPointFinder
{
    /// <summary>Required and preferred distance from the world border, in blocks.</summary>
    const int MinBorderDistance = 8;
    const int PreferredBorderDistance = 64;

    /// <summary>Candidates are scored by their ground, and the best of them also by their view. In an ocean, most samples are rejected as water.</summary>
    const int CandidateCount = 400;
    const int FinalistCount = 48;
    const int MaxSamples = 20000;

    /// <summary>Radius within which flatness is measured, in blocks.</summary>
    const int FlatRadius = 3;

    /// <summary>Nearer structures block the view; those beyond <see cref="MaxViewDistance"/> are in the fog. In blocks.</summary>
    const int MinViewDistance = 11;
    const int MaxViewDistance = 48;

    /// <summary>Yaws in degrees, and the view direction of each.</summary>
    static readonly (int Yaw, Vector2 Direction)[] directions =
        [.. Enumerable.Range(0, 8).Select(static i => (i * 45, new Vector2(MathF.Sin(i * 45 * Angles.ToRadians), MathF.Cos(i * 45 * Angles.ToRadians))))];

    static readonly Lock search = new();
    static (Vector3 Position, float Yaw)? found;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => found = null;

    /// <summary>The same for every player of the world. Thread-safe.</summary>
    /// <returns>The position of the feet, and the yaw with the best view in degrees.</returns>
    public static (Vector3 Position, float Yaw) Find()
    {
        lock (search)
            return found ??= Search();
    }

    static (Vector3 Position, float Yaw) Search()
    {
        var middle = WorldConstants.WorldBlockSizeX / 2;
        // Fallback for a world without land: the water surface at the center.
        var (best, position, yaw) = (float.MinValue, new Vector3(middle, PerlinNoise.WaterLevel + 0.5f, middle), 0);
        foreach (var ground in SampleDryGround().Take(CandidateCount).OrderByDescending(ScoreTerrain).Take(FinalistCount))
        {
            var (offsets, groundScore) = (FindStructureOffsets(ground), ScoreGround(ground));
            foreach (var (angle, direction) in directions)
            {
                var score = groundScore + ScoreTerrainView(ground, direction) + ScoreMountainView(ground, direction) + ScoreStructureView(offsets, direction);
                if (score > best)
                    (best, position, yaw) = (score, ground + new Vector3(0, 0.5f, 0), angle);
            }
        }
        return (position, yaw);
    }

    /// <summary>Seeded by the world, so every player gets the same samples.</summary>
    static IEnumerable<Vector3Int> SampleDryGround()
    {
        var random = new Random(GenerationSettings.Current!.seed);
        for (var i = 0; i < MaxSamples; i++)
        {
            var x = random.Next(MinBorderDistance, WorldConstants.WorldBlockSizeX - MinBorderDistance);
            var z = random.Next(MinBorderDistance, WorldConstants.WorldBlockSizeZ - MinBorderDistance);
            if (PerlinNoise.GetHeightMap(x, z) >= PerlinNoise.WaterLevel)
                yield return new(x, PerlinNoise.GetHeightMap(x, z), z);
        }
    }

    static float ScoreTerrain(Vector3Int ground) => ScoreGround(ground) + directions.Max(view => ScoreMountainView(ground, view.Direction));

    static float ScoreGround(Vector3Int ground)
    {
        var steps = 0;
        for (var dx = -FlatRadius; dx <= FlatRadius; dx++)
            for (var dz = -FlatRadius; dz <= FlatRadius; dz++)
                steps += Math.Abs(PerlinNoise.GetHeightMap(ground.X + dx, ground.Z + dz) - ground.Y);
        var toEdge = Math.Min(Math.Min(ground.X, WorldConstants.WorldBlockSizeX - ground.X), Math.Min(ground.Z, WorldConstants.WorldBlockSizeZ - ground.Z));
        // Villages have the flattest ground, but their walls block the view.
        var house = IsNearHouse(ground, 2) ? 1000 : IsNearHouse(ground, MinViewDistance) ? 100 : 0;
        // Prefer the biome's own surface block to bare rock or sand.
        var isBare = BlockProvider.GenerateGround(ground.Y, ground.Y, ground.X, ground.Z) != GenerationSettings.Current!.biome.surfaceBlock?.id;
        return -steps / 2f - Math.Max(PreferredBorderDistance - toEdge, 0) - house - (isBare ? 20 : 0);
    }

    static bool IsNearHouse(Vector3Int ground, int distance)
    {
        var around = new BoxShapeStruct();
        around.Set(ground, new Vector3(2 * distance));
        return VillageSystemStandard.IsIntersectsAnyVillageStructure(around);
    }

    /// <summary>Favours terrain that slopes gently down in the view direction.</summary>
    static float ScoreTerrainView(Vector3Int ground, Vector2 direction)
    {
        var score = 0f;
        for (var distance = 8; distance <= 56; distance += 8)
        {
            var (x, z) = (ground.X + (int)(direction.X * distance), ground.Z + (int)(direction.Y * distance));
            var fall = ground.Y - Math.Max(VillageSystem.GetSurface(x, z), PerlinNoise.WaterLevel);
            score += BlockUtil.IsOutsideWorld(x, z) ? -8 : fall < 0 ? Math.Max(fall * 16f / distance, -8) : fall < 12 ? 3 : 0;
        }
        return score;
    }

    /// <summary>Favours a mountain that rises above the land and the trees in the foreground.</summary>
    static float ScoreMountainView(Vector3Int ground, Vector2 direction)
    {
        const int MinDistance = 40, MaxDistance = 104;
        const float TreeSlope = 0.2f;
        var (foreground, mountain) = (TreeSlope, 0f);
        for (var distance = 16; distance <= MaxDistance; distance += 8)
        {
            var rise = (VillageSystem.GetSurface(ground.X + (int)(direction.X * distance), ground.Z + (int)(direction.Y * distance)) - ground.Y) / (float)distance;
            if (distance < MinDistance)
                foreground = Math.Max(foreground, rise);
            else
                mountain = Math.Max(mountain, rise);
        }
        return 240 * Math.Clamp(mountain - foreground, 0, 0.35f);
    }

    /// <summary>Favours trees and ruins that are in view but not too close.</summary>
    static float ScoreStructureView(List<Vector2> offsets, Vector2 direction)
    {
        var (visibleCount, obstructionPenalty) = (0, 0);
        foreach (var offset in offsets)
        {
            var distance = offset.Length();
            var isAhead = Vector2.Dot(offset, direction) > 0.7f * distance;
            if (distance < 2)
                obstructionPenalty += 1000;
            else if (isAhead && distance < MinViewDistance)
                obstructionPenalty += 60;
            else if (isAhead && distance < MaxViewDistance)
                visibleCount++;
        }
        return 3 * Math.Min(visibleCount, 12) - obstructionPenalty;
    }

    /// <summary>Horizontal offsets to the nearest cell of each nearby structure.</summary>
    static List<Vector2> FindStructureOffsets(Vector3Int ground)
    {
        var (offsets, here) = (new List<Vector2>(), new Vector2(ground.X, ground.Z));
        for (var x = -MaxViewDistance; x <= MaxViewDistance; x += 16)
            for (var z = -MaxViewDistance; z <= MaxViewDistance; z += 16)
                for (var y = -16; y <= 16; y += 16)
                    if (ChunkProvider.SafeGet(ground.X + x, ground.Y + y, ground.Z + z) is { } chunk)
                        offsets.AddRange(StructureBuilder.GetPlacedStructures(chunk).Where(static placed => placed.Anchor.Y > PerlinNoise.WaterLevel).Select(OffsetTo));
        return offsets;

        Vector2 OffsetTo(PlacedStructure placed)
        {
            var (first, size) = (placed.Anchor - placed.Data.PivotXYZ, placed.Data.SizeXYZ);
            // Terrain levelled around a structure no longer matches the height map, so count it as part of the structure.
            var slope = placed.GroundRaise < 0 ? 0 : StructureBuilder.GetSmoothRadius(placed.Data) / 2;
            return Vector2.Clamp(here, new(first.X - slope, first.Z - slope), new(first.X + size.X - 1 + slope, first.Z + size.Z - 1 + slope)) - here;
        }
    }
}
