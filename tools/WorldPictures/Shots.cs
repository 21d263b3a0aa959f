namespace Tamberlyn.Tools.WorldPictures;

/// <summary>A picture to take.</summary>
/// <param name="Find">Where the eye is and what it looks at, how many chunks around that are needed, and whether they lie underground.</param>
/// <param name="Prepare">Changes before the picture is taken, such as a torch.</param>
sealed record Shot(string Name, WorldBiome Biome, Func<(Vector3 Eye, Vector3 Target, int Radius, bool IsUnderground)> Find, Action<Vector3>? Prepare = null);

static class Shots
{
    public static IEnumerable<Shot> All =>
    [
        .. Enum.GetValues<WorldBiome>().Select(static biome => new Shot($"{biome}-aerial", biome, FromAbove)),
        .. Enum.GetValues<WorldBiome>().Select(static biome => new Shot($"{biome}-walk", biome, OnFoot)),
        .. Enum.GetValues<WorldBiome>().Where(static biome => biome != WorldBiome.Hell).Select(static biome => new Shot($"village-{biome}", biome, AtVillage)),
        new("river-mouth", WorldBiome.MixedForest, AtRiverMouth),
        new("river-mouth-steppe", WorldBiome.Steppe, AtRiverMouth),
        new("cave-hall", WorldBiome.MixedForest, InCave, PutTorches),
        new("ocean-floor", WorldBiome.Ocean, UnderWater),
    ];

    /// <summary>Over the place with the most to see.</summary>
    static (Vector3, Vector3, int, bool) FromAbove()
    {
        var (x, z) = FindVariety(160);
        var target = Ground(x, z);
        return (target + new Vector3(-95, 75, -95), target, 11, false);
    }

    static (Vector3, Vector3, int, bool) OnFoot()
    {
        var (x, z) = FindVariety(60);
        var (best, eye, target) = (float.MinValue, Vector3.Zero, Vector3.Zero);
        for (var side = 0; side < 16; side++)
        {
            var way = new Vector3(MathF.Cos(side * MathF.PI / 8), 0, MathF.Sin(side * MathF.PI / 8));
            var from = Ground((int)(x - way.X * 30), (int)(z - way.Z * 30));
            // A high place on land with a wide view down.
            var score = from.Y - Ground(x, z).Y - (from.Y <= PerlinNoise.WaterLevel ? 100 : 0);
            if (score > best)
                (best, eye, target) = (score, from + new Vector3(0, 3.2f, 0), Ground(x, z) + way * 30 + new Vector3(0, 4, 0));
        }
        return (eye, target, 9, false);
    }

    static (Vector3, Vector3, int, bool) AtVillage()
    {
        var village = VillageSystemStandard.Instance!.villageSystem.villages.MaxBy(static village => village.structures.Count);
        if (village is null)
            return FromAbove();
        var center = village.occupiedTerritory.posCenter;
        var target = Ground((int)center.X, (int)center.Z);
        return (target + new Vector3(-34, 34, -52), target, 8, false);
    }

    static (Vector3, Vector3, int, bool) AtRiverMouth()
    {
        // Where the most water lies beside the most land, at the edge of the world.
        var (best, place) = (0, 0);
        for (var z = 60; z < WorldConstants.WorldBlockSizeZ - 60; z += 4)
        {
            var wet = Enumerable.Range(0, 40).Count(depth => PerlinNoise.GetHeightMap(depth, z) < PerlinNoise.WaterLevel);
            var dry = Enumerable.Range(0, 20).Count(depth => PerlinNoise.GetHeightMap(depth, z + 26) > PerlinNoise.WaterLevel && PerlinNoise.GetHeightMap(depth, z - 26) > PerlinNoise.WaterLevel);
            if (Math.Min(wet, dry * 2) > best)
                (best, place) = (Math.Min(wet, dry * 2), z);
        }
        var target = new Vector3(45, PerlinNoise.WaterLevel, place);
        return (target + new Vector3(-75, 45, -25), target, 9, false);
    }

    static (Vector3, Vector3, int, bool) InCave()
    {
        Chunk? best = null;
        foreach (var chunk in ChunkProvider.Chunks!)
        {
            if (chunk!.position.Y is < 16 or > 32 || chunk.position.X is < 64 or > 400 || chunk.position.Z is < 64 or > 400)
                continue;
            chunk.GenerateOwnCarvers();
            if (chunk.caveCarver is TruncatedRoundCaveCarver room && room.Radius > ((best?.caveCarver as TruncatedRoundCaveCarver)?.Radius ?? 0))
                best = chunk;
        }
        var node = (Vector3)(best!.position + best.nodePosition);
        return (node + new Vector3(-5.5f, 1.2f, -2), node + new Vector3(2, 0.6f, 1), 2, true);
    }

    static void PutTorches(Vector3 target)
    {
        var place = new Vector3Int((int)target.X, (int)target.Y, (int)target.Z);
        while (BlockProvider.Get(place) == BlockDataBase.AirID)
            place += Vector3Int.Down;
        foreach (var way in new[] { new Vector3Int(0, 1, 0), new Vector3Int(-3, 1, 3), new Vector3Int(2, 1, -3) })
        {
            var cell = place + way;
            ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)!.SetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15, BlockDataBase.TorchID, false);
            ChunkGeneration.CreateIsolatedLight(ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)!);
        }
    }

    static (Vector3, Vector3, int, bool) UnderWater()
    {
        var (x, z) = FindVariety(100);
        for (var i = 0; i < 200 && PerlinNoise.GetHeightMap(x, z) > PerlinNoise.WaterLevel - 16; i++)
            (x, z) = (100 + i * 37 % 300, 100 + i * 91 % 300);
        var target = Ground(x, z);
        return (target + new Vector3(-14, 7, -14), target, 5, false);
    }

    static Vector3 Ground(int x, int z) => new(x, Math.Max(VillageSystem.GetSurface(x, z), PerlinNoise.WaterLevel - 20), z);

    /// <summary>The middle of the square where land, water and heights are mixed best.</summary>
    static (int X, int Z) FindVariety(int size)
    {
        var (best, place) = (float.MinValue, (256, 256));
        for (var x = 130; x <= 380; x += 25)
            for (var z = 130; z <= 380; z += 25)
            {
                var (wet, sum, squares, count) = (0, 0f, 0f, 0);
                for (var i = -size / 2; i < size / 2; i += 8)
                    for (var j = -size / 2; j < size / 2; j += 8)
                    {
                        float height = VillageSystem.GetSurface(x + i, z + j);
                        wet += height < PerlinNoise.WaterLevel ? 1 : 0;
                        (sum, squares, count) = (sum + height, squares + height * height, count + 1);
                    }
                var spread = MathF.Sqrt(Math.Max(squares / count - sum / count * (sum / count), 0));
                var score = spread - MathF.Abs((float)wet / count - 0.25f) * 25;
                if (score > best)
                    (best, place) = (score, (x, z));
            }
        return place;
    }
}
