namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>Searches the generated world for places worth a screenshot. The sun rises at -z and sets at +z.</summary>
static class ViewpointFinder
{
    const int Margin = 130;
    const float MaxSightDistance = 60;

    public static Vector3 Ground(float x, float z) => new(x, VillageSystem.GetSurface((int)x, (int)z), z);

    /// <summary>The ground, or the water above it.</summary>
    public static Vector3 Surface(float x, float z) => new(x, Math.Max(Ground(x, z).Y, PerlinNoise.WaterLevel), z);

    /// <summary>The ground position with the highest score, away from the edge of the world.</summary>
    public static Vector3 FindBest(Func<Vector3, float> score) =>
        (from x in Steps(Margin, WorldConstants.WorldBlockSizeX - Margin, 4) from z in Steps(Margin, WorldConstants.WorldBlockSizeZ - Margin, 4) select Ground(x, z)).MaxBy(score);

    /// <summary>A low viewpoint that looks along the direction over some water to hills.</summary>
    public static Vector3 FindVista(Vector3 direction, float waterShare = 0.3f)
    {
        var right = Vector3.Cross(Vector3.UnitY, direction);
        var best = FindBest(position =>
        {
            var near = Sample(position, 0, 24).ToArray();
            var middle = Sample(position, 24, 64).ToArray();
            var eyeHeight = Math.Max(position.Y, PerlinNoise.WaterLevel);
            var wet = middle.Count(static height => height < PerlinNoise.WaterLevel) / (float)middle.Length;
            var hills = Math.Min(Sample(position, 64, 104).Average() - eyeHeight, 7);
            return hills - MathF.Abs(wet - waterShare) * 50 - Math.Max(near.Max() - eyeHeight, 0) * 2 - Math.Max(PerlinNoise.WaterLevel - position.Y, 0);
        });
        return Surface(best.X, best.Z);

        IEnumerable<float> Sample(Vector3 eye, int start, int end) =>
            from ahead in Steps(start, end, 8) from side in Steps(-2, 2, 1) let point = eye + direction * ahead + right * (side * ahead * 0.25f) select Ground(point.X, point.Z).Y;
    }

    /// <summary>Level land just above the sea, with open water towards the sunset.</summary>
    public static Vector3 FindShore() => FindBest(static position =>
        Steps(12, 108, 8).Sum(ahead => Steps(-1, 1, 1).Count(side => Ground(position.X + 2 + ahead * (0.25f + side * 0.2f), position.Z + ahead).Y < PerlinNoise.WaterLevel - 1))
        - Steps(-16, 0, 4).Sum(behind => MathF.Abs(Ground(position.X, position.Z + behind).Y - PerlinNoise.WaterLevel - 1)) * 1.5f);

    public static Vector3 FindLevelGround() => FindBest(static position => position.Y < PerlinNoise.WaterLevel + 2 ? float.MinValue
        : -Steps(-24, 24, 6).Sum(x => Steps(-24, 24, 6).Sum(z => MathF.Abs(Ground(position.X + x, position.Z + z).Y - position.Y))));

    public static Vector3 FindVillage()
    {
        var center = VillageSystemStandard.Instance!.villageSystem.villages.MaxBy(static village => village.structures.Count)?.occupiedTerritory.posCenter;
        return center is { } position ? Ground(position.X, position.Z) : FindLevelGround();
    }

    /// <summary>The centre of the largest cave room that lies deep under the surface.</summary>
    public static Vector3 FindCaveRoom()
    {
        var candidates = ChunkProvider.Chunks!.Cast<Chunk>().Where(static chunk => chunk.position is { X: >= 64 and <= 400, Y: >= 16 and <= 32, Z: >= 64 and <= 400 }
            && Ground(chunk.position.X + 8, chunk.position.Z + 8).Y > chunk.position.Y + 46).ToArray();
        foreach (var chunk in candidates)
            chunk.GenerateOwnCarvers();
        var best = candidates.MaxBy(static chunk => (chunk.caveCarver as TruncatedRoundCaveCarver)?.Radius ?? 0)!;
        return (Vector3)(best.position + best.nodePosition);
    }

    /// <summary>Raises a viewpoint until no tree or hill is right in front of it. The chunks around it must be loaded.</summary>
    public static Vector3 RiseAboveObstacles(Vector3 eye, params Vector3[] directions)
    {
        const int MaxRise = 30;
        const float MinSightDistance = 20;
        for (var rise = 0; rise < MaxRise && directions.Any(IsBlocked); rise++)
            eye.Y++;
        return eye;

        bool IsBlocked(Vector3 direction) => Steps(-7, 7, 1).Any(side => Steps(-2, 2, 1).Any(up =>
            SightDistance(eye, Turn(direction, side * 0.12f) with { Y = up * 0.15f }) < (Math.Abs(side) < 5 && up > -2 ? MinSightDistance : MinSightDistance / 2)));
    }

    public static Vector3 Turn(Vector3 direction, float radians) => Vector3.Transform(direction, Quaternion.CreateFromAxisAngle(Vector3.UnitY, radians));

    /// <summary>The distance to the first solid block.</summary>
    public static float SightDistance(Vector3 from, Vector3 direction)
    {
        for (var distance = 0f; distance < MaxSightDistance; distance += 0.5f)
            if (Vector3Int.CellOf(from + direction * distance) is var cell && BlockProvider.GetData(cell.X, cell.Y, cell.Z) is { passability: BlockPassability.NotPassable })
                return distance;
        return MaxSightDistance;
    }

    /// <summary>Both ends are included.</summary>
    public static IEnumerable<int> Steps(int first, int last, int step) => Enumerable.Range(0, (last - first) / step + 1).Select(i => first + i * step);
}
