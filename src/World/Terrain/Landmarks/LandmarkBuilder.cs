namespace Tamberlyn.World;

/// <summary>
/// The last step of the height map, after rivers and villages: raises the biome's landmarks where they bury neither, and lets bare rock
/// show on their steep flanks.
/// </summary>
static class LandmarkBuilder
{
    /// <summary>Distance in blocks to what must not be buried, up to which a landmark does not rise, and from which it has its full height.</summary>
    const int FreeDistance = 5, FullDistance = 30;

    /// <summary>Sites are tried on a grid of this width.</summary>
    const int SiteStep = 8;

    /// <summary>A column is part of a cliff if the ground falls by this much to the next column, or within the distance.</summary>
    const int CliffStep = 3, CliffFall = 6, CliffDistance = 3;

    public static void Build(LandmarkData data, int seed, IReadOnlyList<Village> villages)
    {
        var distances = MeasureDistances(villages);
        foreach (var landmark in PlanSites(data, distances, new SeededRandom(seed ^ 0x1a4d3)))
            Raise(landmark, distances);
        Smooth(distances);
        PerlinNoise.cliffBuffer = FindCliffs();
    }

    /// <summary>Chooses the sites with the most room, each at the required distance from the others.</summary>
    static List<Landmark> PlanSites(LandmarkData data, byte[] distances, SeededRandom random)
    {
        var (size, margin) = (WorldConstants.WorldBlockSizeX, data.radius.X);
        var sites = new List<(int Score, int X, int Z)>();
        for (var x = margin; x < size - margin; x += SiteStep)
            for (var z = margin; z < size - margin; z += SiteStep)
            {
                var room = Math.Min((int)distances[LightGeneration.GetColumnIndex(x, z)], data.radius.Y);
                var ground = PerlinNoise.GetHeightMap(x, z) - PerlinNoise.WaterLevel;
                sites.Add((room + (data.standsInWater ? 0 : Math.Clamp(ground * 2, -40, 12)) + random.Next(40), x, z));
            }
        sites.Sort(static (a, b) => b.CompareTo(a));
        var landmarks = new List<Landmark>();
        foreach (var (_, x, z) in sites)
        {
            var room = distances[LightGeneration.GetColumnIndex(x, z)];
            if (landmarks.Exists(other => IsNear(other, x, z)) || landmarks.Count > 0 && room < data.radius.X * 2 / 3)
                continue;
            landmarks.Add(Create(data, new Vector2Int(x, z), room, random));
        }
        return landmarks;

        bool IsNear(Landmark other, int x, int z) =>
            (other.Center.X - x) * (other.Center.X - x) + (other.Center.Y - z) * (other.Center.Y - z) < data.spacing * data.spacing;
    }

    static Landmark Create(LandmarkData data, Vector2Int center, int room, SeededRandom random)
    {
        // A landmark in a narrow place is smaller.
        var share = Math.Clamp((room + 16f - data.radius.X) / Math.Max(data.radius.Y - data.radius.X, 1), 0, 1);
        var radius = data.radius.X + (data.radius.Y - data.radius.X) * share;
        var height = data.height.X + (data.height.Y - data.height.X) * (0.6f * share + 0.4f * (float)random.NextDouble());
        return data.kind switch
        {
            LandmarkKind.Massif => new Massif(center, radius, height, random),
            LandmarkKind.Volcano => new Volcano(center, radius, height, random, data),
            LandmarkKind.TableMountain => new TableMountain(center, radius, height, random),
            LandmarkKind.Monolith => new Monolith(center, radius, height, random),
            LandmarkKind.Towers => new Towers(center, radius, height, random, data),
            _ => new Escarpment(center, radius, height, random),
        };
    }

    static void Raise(Landmark landmark, byte[] distances)
    {
        var (firstX, lastX) = Range(landmark.Center.X);
        var (firstZ, lastZ) = Range(landmark.Center.Y);
        Parallel.For(firstX, lastX + 1, x =>
        {
            for (var z = firstZ; z <= lastZ; z++)
            {
                int ground = PerlinNoise.GetHeightMap(x, z);
                var share = Math.Clamp((distances[LightGeneration.GetColumnIndex(x, z)] - FreeDistance) / (float)(FullDistance - FreeDistance), 0, 1);
                if (share <= 0)
                    continue;
                var shaped = PerlinNoise.WaterLevel + landmark.Shape(x, z, ground - PerlinNoise.WaterLevel);
                var height = Math.Clamp((int)MathF.Floor(ground + (shaped - ground) * share * share * (3 - 2 * share) + 0.5f), 1, 250);
                PerlinNoise.OverrideHeightMap(x, z, (byte)height);
            }
        });

        (int First, int Last) Range(int center) => (Math.Max(center - landmark.Reach, 0), Math.Min(center + landmark.Reach, WorldConstants.WorldBlockSizeX - 1));
    }

    /// <summary>Removes what looks like litter and trips walkers: single columns that stand out, holes, and steps of two blocks on gentle slopes.</summary>
    static void Smooth(byte[] distances)
    {
        for (var pass = 0; pass < 2; pass++)
            for (var x = 1; x < WorldConstants.WorldBlockSizeX - 1; x++)
                for (var z = 1; z < WorldConstants.WorldBlockSizeZ - 1; z++)
                {
                    int height = PerlinNoise.GetHeightMap(x, z);
                    if (height <= PerlinNoise.WaterLevel || distances[LightGeneration.GetColumnIndex(x, z)] < FreeDistance)
                        continue;
                    int a = PerlinNoise.GetHeightMap(x - 1, z), b = PerlinNoise.GetHeightMap(x + 1, z), c = PerlinNoise.GetHeightMap(x, z - 1), d = PerlinNoise.GetHeightMap(x, z + 1);
                    var (lowest, highest) = (Math.Min(Math.Min(a, b), Math.Min(c, d)), Math.Max(Math.Max(a, b), Math.Max(c, d)));
                    var smooth = Math.Clamp(height, lowest, highest);
                    if (smooth == lowest + 2)
                        smooth--;
                    if (smooth != height)
                        PerlinNoise.OverrideHeightMap(x, z, (byte)smooth);
                }
    }

    static bool[] FindCliffs()
    {
        var size = WorldConstants.WorldBlockSizeX;
        var cliffs = new bool[size * size];
        Parallel.For(0, size, x =>
        {
            for (var z = 0; z < size; z++)
                cliffs[LightGeneration.GetColumnIndex(x, z)] = IsCliff(x, z);
        });
        return cliffs;
    }

    static bool IsCliff(int x, int z) => GetFall(x, z, 1) >= CliffStep || GetFall(x, z, CliffDistance) >= CliffFall;

    /// <summary>How far the ground falls to the lowest of the four columns at a distance, or to the water.</summary>
    internal static int GetFall(int x, int z, int distance) => PerlinNoise.GetHeightMap(x, z) - Math.Max(PerlinNoise.WaterLevel - 1, Math.Min(
        Math.Min(VillageSystem.GetSurface(x - distance, z), VillageSystem.GetSurface(x + distance, z)),
        Math.Min(VillageSystem.GetSurface(x, z - distance), VillageSystem.GetSurface(x, z + distance))));

    /// <summary>The distance of each column from the next village or river, in blocks.</summary>
    static byte[] MeasureDistances(IReadOnlyList<Village> villages)
    {
        var size = WorldConstants.WorldBlockSizeX;
        var distances = new byte[size * size];
        // Where the noise alone would have left dry land, water belongs to a river.
        Parallel.For(0, size, x =>
        {
            for (var z = 0; z < size; z++)
                distances[LightGeneration.GetColumnIndex(x, z)] =
                    PerlinNoise.GetHeightMap(x, z) < PerlinNoise.WaterLevel && PerlinNoise.GetHeightMapSlow(x, z) >= PerlinNoise.WaterLevel ? (byte)0 : byte.MaxValue;
        });
        foreach (var village in villages)
        {
            var (corner, end) = (village.cornerBlock, village.cornerBlock + Vector3Int.Round(village.occupiedTerritory.fullSize));
            for (var x = Math.Max(corner.X, 0); x < Math.Min(end.X, size); x++)
                for (var z = Math.Max(corner.Z, 0); z < Math.Min(end.Z, size); z++)
                    distances[LightGeneration.GetColumnIndex(x, z)] = 0;
        }
        DistanceMap.Spread(distances, size);
        return distances;
    }
}
