/*
 * Lists the pictures to take and finds a viewpoint for each. Studio.Take calls Find once the
 * world's heights exist, generates chunks around the target it returns and then runs Prepare. For
 * shots on foot it afterwards replaces the eye through FindEye, and for underground ones both eye
 * and target through LookAcross. Those two and PutTorches measure free space with FindWay, which
 * reads blocks and so needs generated chunks, while the surface searches work on heights alone.
 */
namespace Tamberlyn.Tools.WorldPictures;

/// <summary>A picture to take.</summary>
/// <param name="Find">Where the eye is and what it looks at, how many chunks around that are needed, and whether they lie underground.</param>
/// <param name="Prepare">Changes before the picture is taken, such as a torch.</param>
/// <param name="IsOnFoot">Whether to look for a place to stand with a free view.</param>
sealed record Shot(string Name, WorldBiome Biome, Func<(Vector3 Eye, Vector3 Target, int Radius, bool IsUnderground)> Find, Action<Vector3>? Prepare = null, bool IsOnFoot = false);

static class Shots
{
    /// <summary>
    /// Built anew on each read. Structures are grouped by folder and split into sheets of 24, so a
    /// folder of 30 gives sheet 1 with 24 and sheet 2 with 6.
    /// </summary>
    public static IEnumerable<Shot> All =>
    [
        .. Enum.GetValues<WorldBiome>().Select(static biome => new Shot($"{biome}-aerial", biome, FromAbove)),
        .. Enum.GetValues<WorldBiome>().Select(static biome => new Shot($"{biome}-walk", biome, OnFoot, IsOnFoot: true)),
        .. Enum.GetValues<WorldBiome>().Where(static biome => biome != WorldBiome.Hell).Select(static biome => new Shot($"village-{biome}", biome, AtVillage)),
        new("river-mouth", WorldBiome.Savannah, AtRiverMouth),
        new("river-mouth-forest", WorldBiome.MixedForest, AtRiverMouth),
        new("cave-hall", WorldBiome.MixedForest, static () => InCave(16, 32), PutTorches),
        new("ocean-floor", WorldBiome.Ocean, UnderWater),
        .. StructureLibrary.All.GroupBy(static structure => FolderOf(structure)).SelectMany(static group => group.Chunk(24).Select((structures, sheet) => Showroom.Of($"structures-{group.Key}-{sheet + 1}", structures))),
    ];

    /// <summary>
    /// Searches the asset tree for the structure's file and takes the name of the folder directly
    /// around it. First throws if there is no such file.
    /// </summary>
    static string FolderOf(StructureData structure) =>
        Path.GetFileName(Path.GetDirectoryName(Directory.EnumerateFiles(Path.Combine(Assets.Root, StructureLibrary.Folder), structure.Name + ".yaml", SearchOption.AllDirectories).First()))!;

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
        // The eye is left at default because FindEye can choose it only after the blocks around
        // the target exist.
        return (default, Ground(x, z), 8, false);
    }

    /// <summary>The place around the target from which a person sees the most of it.</summary>
    public static Vector3 FindEye(Vector3 target)
    {
        // The starting eye stays in use if every candidate is skipped for being too low.
        var (best, eye) = (float.MinValue, target + new Vector3(-30, 20, -30));
        // Tries 24 directions, 15 degrees apart, on rings 16 to 56 blocks from the target.
        for (var distance = 16; distance <= 56; distance += 5)
            for (var side = 0; side < 24; side++)
            {
                var from = Ground((int)(target.X + MathF.Cos(side * MathF.PI / 12) * distance), (int)(target.Z + MathF.Sin(side * MathF.PI / 12) * distance)) + new Vector3(0, 3, 0);
                if (from.Y < PerlinNoise.WaterLevel + 2)
                    continue;
                // Seven rays fan out to 0.6 radians on either side of the target, each counting at
                // most 60 blocks, so a fully open view scores 420.
                var free = 0f;
                for (var ray = -3; ray <= 3; ray++)
                    free += Math.Min(FindWay(from, target + new Vector3(0, 2, 0) - from, ray * 0.2f), 60);
                // One block of height is worth three blocks of free view, which favours looking
                // down on the target.
                var score = free + (from.Y - target.Y) * 3;
                if (score > best)
                    (best, eye) = (score, from);
            }
        return eye;
    }

    /// <summary>
    /// Length of the free way in blocks, after turning the direction about the vertical axis. It
    /// advances by half blocks until a cell is not passable and gives 60 if none is met. Cells
    /// without block data count as free.
    /// </summary>
    static float FindWay(Vector3 from, Vector3 way, float turn)
    {
        way = Vector3.Normalize(Vector3.Transform(way, Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn)));
        for (var step = 0f; step < 60; step += 0.5f)
        {
            var cell = Vector3Int.CellOf(from + way * step);
            if (BlockProvider.GetData(cell.X, cell.Y, cell.Z) is { passability: BlockPassability.NotPassable })
                return step;
        }
        return 60;
    }

    static (Vector3, Vector3, int, bool) AtVillage()
    {
        // MaxBy gives null when there are no villages, and the aerial view then stands in.
        var village = VillageSystemStandard.Instance!.villageSystem.villages.MaxBy(static village => village.structures.Count);
        if (village is null)
            return FromAbove();
        var center = village.occupiedTerritory.posCenter;
        var target = Ground((int)center.X, (int)center.Z);
        return (target + new Vector3(-34, 34, -52), target, 8, false);
    }

    static (Vector3, Vector3, int, bool) AtRiverMouth()
    {
        // Where narrow water meets wide water.
        var (best, place) = (0, new Vector2Int(256, 256));
        for (var x = 60; x < 450; x += 8)
            for (var z = 60; z < 450; z += 8)
            {
                // Counts wet samples in a square of 64 blocks. The lesser of twice the narrow and
                // the wide count decides, so both kinds must be there: 30 narrow and 50 wide score
                // 50, while 10 and 100 score only 20.
                var (narrow, wide) = (0, 0);
                for (var i = -32; i < 32; i += 4)
                    for (var j = -32; j < 32; j += 4)
                        if (IsWet(x + i, z + j))
                            _ = IsNarrow(x + i, z + j) ? narrow++ : wide++;
                if (Math.Min(narrow * 2, wide) > best)
                    (best, place) = (Math.Min(narrow * 2, wide), new Vector2Int(x, z));
            }
        var target = new Vector3(place.X, PerlinNoise.WaterLevel, place.Y);
        return (target + new Vector3(-52, 48, -52), target, 9, false);

        static bool IsWet(int x, int z) => VillageSystem.GetSurface(x, z) < PerlinNoise.WaterLevel - 1;

        // Narrow water has dry ground 8 blocks away on both sides, along x or along z.
        static bool IsNarrow(int x, int z) => !IsWet(x - 8, z) && !IsWet(x + 8, z) || !IsWet(x, z - 8) && !IsWet(x, z + 8);
    }

    static (Vector3, Vector3, int, bool) InCave(int lowest, int highest)
    {
        Chunk? best = null;
        foreach (var chunk in ChunkProvider.Chunks!)
        {
            // Keeps to chunks away from the world's edge whose surface, in every one of the 256
            // columns, is at least 42 blocks above the chunk's base, so that the hall does not
            // break through to daylight.
            if (chunk!.position.Y < lowest || chunk.position.Y > highest || chunk.position.X is < 64 or > 400 || chunk.position.Z is < 64 or > 400
                || Enumerable.Range(0, 256).Any(column => PerlinNoise.GetHeightMap(chunk.position.X + column / 16, chunk.position.Z + column % 16) < chunk.position.Y + 42))
                continue;
            // The carver is read right after this call, which has to come first. The chunk with
            // the widest round room wins.
            chunk.GenerateOwnCarvers();
            if (chunk.caveCarver is TruncatedRoundCaveCarver room && room.Radius > ((best?.caveCarver as TruncatedRoundCaveCarver)?.Radius ?? 0))
                best = chunk;
        }
        var node = (Vector3)(best!.position + best.nodePosition);
        // The node serves as both eye and target; LookAcross later spreads them to opposite walls.
        return (node, node, 2, true);
    }

    /// <summary>Lights the hall at a few places of its floor.</summary>
    static void PutTorches(Vector3 target)
    {
        for (var side = 0; side < 5; side++)
        {
            var way = new Vector3(MathF.Cos(side * 1.26f), 0, MathF.Sin(side * 1.26f));
            // Stops 1.5 blocks short of the wall but at least 1 from the middle, then drops
            // through air to the floor. A step of 1.26 radians is about a fifth of a circle.
            var cell = Vector3Int.CellOf(target + way * Math.Max(FindWay(target, way, 0) - 1.5f, 1));
            while (BlockProvider.Get(cell + Vector3Int.Down) == BlockDataBase.AirID)
                cell += Vector3Int.Down;
            var chunk = ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)!;
            // SetBlock takes coordinates within the chunk: world x 40 becomes 40 & 15 = 8.
            chunk.SetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15, BlockDataBase.TorchID, false);
            ChunkGeneration.CreateIsolatedLight(chunk);
        }
    }

    /// <summary>From the wall that is farthest from the one across.</summary>
    public static (Vector3 Eye, Vector3 Target) LookAcross(Vector3 middle)
    {
        var (best, eye, target) = (0f, middle, middle + Vector3.UnitX);
        for (var side = 0; side < 32; side++)
        {
            var way = new Vector3(MathF.Cos(side * MathF.PI / 16), 0, MathF.Sin(side * MathF.PI / 16));
            var (ahead, behind) = (FindWay(middle, way, 0), FindWay(middle, -way, 0));
            // The narrower of two views 0.4 radians to either side. Adding it to the score keeps a
            // long but tight passage from beating an open hall.
            var open = Math.Min(FindWay(middle, way, 0.4f), FindWay(middle, way, -0.4f));
            // The eye stays one block off the wall behind it: 12 free blocks behind put it 11
            // back.
            if (ahead + behind + open > best)
                (best, eye, target) = (ahead + behind + open, middle - way * Math.Max(behind - 1, 0), middle + way * ahead);
        }
        return (eye, target);
    }

    static (Vector3, Vector3, int, bool) UnderWater()
    {
        var (x, z) = FindVariety(100);
        // If the spot is less than 16 blocks deep, tries up to 200 others scattered by remainders,
        // such as (137, 191) for i = 1. The sequence is fixed, so a seed gives the same picture
        // each time.
        for (var i = 0; i < 200 && PerlinNoise.GetHeightMap(x, z) > PerlinNoise.WaterLevel - 16; i++)
            (x, z) = (100 + i * 37 % 300, 100 + i * 91 % 300);
        var target = Ground(x, z);
        return (target + new Vector3(-14, 7, -14), target, 5, false);
    }

    /// <summary>
    /// The height is limited to 20 below the water, so a target over deep sea does not sink out of
    /// view.
    /// </summary>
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
                // Standard deviation of the heights. Rounding can make the variance of flat land
                // slightly negative, which the Max keeps from becoming NaN.
                var spread = MathF.Sqrt(Math.Max(squares / count - sum / count * (sum / count), 0));
                // A quarter of water is ideal; half water costs 0.25 * 25 = 6.25, as much as that
                // many blocks of spread.
                var score = spread - MathF.Abs((float)wet / count - 0.25f) * 25;
                if (score > best)
                    (best, place) = (score, (x, z));
            }
        return place;
    }
}
