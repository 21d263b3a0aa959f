namespace Tamberlyn.World;

/// <summary>Finds a good initial spawn point: dry, flat, open ground with a view of the biome's trees and structures.</summary>
static class SpawnPointFinder
{
    /// <summary>Distances from the world border, in blocks: of the samples, and of a start if there is land that far from it.</summary>
    const int MinBorderDistance = 8;
    const int PreferredBorderDistance = 64;

    /// <summary>Enough for some land in an ocean, but not enough for players to start at the same best position.</summary>
    const int RandomCandidateCount = 40;

    /// <summary>Candidates are scored by their ground, and the best of them also by their view. In an ocean, most samples are rejected as water.</summary>
    const int CandidateCount = 1200;
    const int FinalistCount = 200;
    const int MaxSamples = 20000;

    /// <summary>Radius within which flatness is measured, in blocks.</summary>
    const int FlatRadius = 3;

    /// <summary>View directions to choose from, in degrees.</summary>
    static readonly float[] yaws = [.. Enumerable.Range(0, 16).Select(static i => i * 22.5f)];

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

    /// <summary>A position of its own for one player. Worlds in which players fight each other would otherwise put newcomers in front of an armed one.</summary>
    public static (Vector3 Position, float Yaw) FindRandom(int seed)
    {
        var candidates = SampleDryGround(new Random(seed), RandomCandidateCount);
        if (candidates.Length == 0)
            return Find();
        var ground = candidates.MaxBy(ScoreGround);
        return (ground + new Vector3(0, 0.5f, 0), FindYaw(ground));
    }

    /// <summary>The yaw with the best view from a cell of the ground, in degrees.</summary>
    public static float FindYaw(Vector3Int ground)
    {
        var surroundings = new SpawnSurroundings(ground);
        return yaws.MaxBy(yaw => ScoreView(ground, surroundings, yaw));
    }

    static (Vector3 Position, float Yaw) Search()
    {
        var middle = WorldConstants.WorldBlockSizeX / 2;
        // Fallback for a world without land: the water surface at the center.
        var (best, position, yaw) = (float.MinValue, new Vector3(middle, PerlinNoise.WaterLevel + 0.5f, middle), 0f);
        // Seeded by the world, so every player gets the same samples.
        foreach (var ground in SampleDryGround(new Random(GenerationSettings.Current!.seed), CandidateCount).OrderByDescending(ScoreTerrain).Take(FinalistCount))
        {
            var (surroundings, groundScore) = (new SpawnSurroundings(ground), ScoreGround(ground));
            foreach (var direction in yaws)
            {
                var score = groundScore + ScoreView(ground, surroundings, direction);
                if (score > best)
                    (best, position, yaw) = (score, ground + new Vector3(0, 0.5f, 0), direction);
            }
        }
        return (position, yaw);
    }

    /// <summary>Random columns of land, without those near the border if there are others.</summary>
    static Vector3Int[] SampleDryGround(Random random, int count)
    {
        var samples = Sample().Take(count).ToArray();
        return Array.Exists(samples, IsInside) ? Array.FindAll(samples, IsInside) : samples;

        IEnumerable<Vector3Int> Sample()
        {
            for (var i = 0; i < MaxSamples; i++)
            {
                var x = random.Next(MinBorderDistance, WorldConstants.WorldBlockSizeX - MinBorderDistance);
                var z = random.Next(MinBorderDistance, WorldConstants.WorldBlockSizeZ - MinBorderDistance);
                if (PerlinNoise.GetHeightMap(x, z) >= PerlinNoise.WaterLevel)
                    yield return new(x, PerlinNoise.GetHeightMap(x, z), z);
            }
        }

        static bool IsInside(Vector3Int ground) => GetBorderDistance(ground) >= PreferredBorderDistance;
    }

    static int GetBorderDistance(Vector3Int ground) =>
        Math.Min(Math.Min(ground.X, WorldConstants.WorldBlockSizeX - ground.X), Math.Min(ground.Z, WorldConstants.WorldBlockSizeZ - ground.Z));

    static float ScoreView(Vector3Int ground, SpawnSurroundings surroundings, float yaw) =>
        SpawnView.ScoreLandscape(ground, yaw) + surroundings.Score(SpawnView.ToDirection(yaw));

    static float ScoreTerrain(Vector3Int ground) => ScoreGround(ground) + yaws.Max(yaw => SpawnView.ScoreLandscape(ground, yaw));

    static float ScoreGround(Vector3Int ground)
    {
        var steps = 0;
        for (var dx = -FlatRadius; dx <= FlatRadius; dx++)
            for (var dz = -FlatRadius; dz <= FlatRadius; dz++)
                steps += Math.Abs(PerlinNoise.GetHeightMap(ground.X + dx, ground.Z + dz) - ground.Y);
        // Villages have the flattest ground, but their walls block the view.
        var house = IsNearHouse(ground, 2) ? 1000 : IsNearHouse(ground, SpawnSurroundings.MinViewDistance) ? 100 : 0;
        // Prefer the biome's own surface block to bare rock or sand.
        var isBare = !SpawnView.IsUsualGround(ground.X, ground.Z);
        return -steps / 2f - Math.Max(PreferredBorderDistance - GetBorderDistance(ground), 0) - house - (isBare ? 100 : 0);
    }

    internal static bool IsNearHouse(Vector3Int ground, int distance)
    {
        var around = new BoxShapeStruct();
        around.Set(ground, new Vector3(2 * distance));
        return VillageSystemStandard.IsIntersectsAnyVillageStructure(around);
    }
}
