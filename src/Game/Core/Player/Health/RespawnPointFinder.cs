namespace Tamberlyn.Game;

/// <summary>Searches rings of chunks around a death for dry land without hostile creatures. An instance serves one search.</summary>
sealed class RespawnPointFinder
{
    const int FirstRadius = 4;
    const int MaxRadius = 13;
    const int ChunkSize = 16;
    const int MaxSurfaceAttempts = 32;
    const float MinEscapeDistance = 3;

    /// <summary>Of the 169 columns around a cell.</summary>
    const int MinReachableCells = 60;

    static readonly (int X, int Z)[] DryLandProbes = [(0, 0), (15, 0), (0, 15), (15, 15), (7, 7)];

    /// <summary>Each chunk is judged once.</summary>
    readonly Dictionary<Chunk, bool> isSafeByChunk = [];
    Chunk? firstSafeChunk;

    /// <summary>In blocks. How far from where they died the dead may come back.</summary>
    public static float MaxDistance => MaxRadius * WorldConstants.WorldChunkSizeX + 2 * ChunkSize;

    /// <summary>Tests replace it with a seeded one.</summary>
    internal static Random Generator { get; set; } = Random.Shared;

    public static Vector3? FindToday(Vector3Int origin) => new RespawnPointFinder().Find(origin, LightDayNight.Instance?.daysPassed ?? 0);

    /// <summary>Returns a cell on the surface, or null if no chunk is safe.</summary>
    /// <param name="origin">Where the player has died.</param>
    /// <param name="day">Players who die side by side on the same day come back in the same chunk.</param>
    public Vector3? Find(Vector3Int origin, int day)
    {
        origin -= new Vector3Int(origin.X % WorldConstants.WorldChunkSizeX, 0, origin.Z % WorldConstants.WorldChunkSizeZ);
        foreach (var isWanted in (ReadOnlySpan<Predicate<Vector3Int>>)[IsUntouchedLand, IsHarmlessLand, IsHarmless])
            for (var (min, max) = (0, FirstRadius); max <= MaxRadius; (min, max) = (max, max + 1))
                foreach (var chunk in GetSuitableChunksAround(origin, min, max).OrderBy(chunk => new Random(chunk.id * 31 + day).Next()))
                    if (DrawCell(chunk, isWanted) is { } cell)
                        return cell;
        return firstSafeChunk is null ? null : DrawCell(firstSafeChunk, static _ => true);
    }

    /// <summary>
    /// The nearest cell on open, dry land, a few steps away at least: the player may be stuck where they could stand. From a pit or a cage the way must lead on,
    /// or they would be stuck again. Null if there is none within the radius.
    /// </summary>
    public static Vector3Int? FindOpenLandNear(Vector3Int origin, int radius)
    {
        var cells = CellBox.Around(new(origin.X - radius, 0, origin.Z - radius), new(origin.X + radius, 0, origin.Z + radius))
            .Where(column => !BlockUtil.IsOutsideWorld(column.X, column.Z) && GetDistance(column) >= MinEscapeDistance).OrderBy(GetDistance)
            .Select(static column => FindStandingCell(column.X, column.Z))
            .Where(static cell => BodyPlacement.CanStandIn(cell) && OpenLand.Contains(cell) && !BodyPlacement.IsNearLavaOrFire(cell));
        // A high hall below built-up land looks open, too, but is only better than nothing.
        return cells.Where(static cell => !OpenLand.HasRoof(cell, WorldConstants.WorldBlockSizeY)).Concat(cells)
            .Where(static cell => ArrivalPlacement.FindReachableCells(cell).Count >= MinReachableCells).Cast<Vector3Int?>().FirstOrDefault();

        float GetDistance(Vector3Int column) => Vector2.Distance(new(column.X, column.Z), new(origin.X, origin.Z));
    }

    /// <summary>A random position above dry land within the radius. Over open water it is the last one tried.</summary>
    public static Vector3 GetNearSpawnPos(Vector3 origin, float radius)
    {
        var position = origin;
        for (var attempts = WorldConstants.WorldBlockSizeX * WorldConstants.WorldBlockSizeZ; attempts > 0; attempts--)
        {
            var (sin, cos) = MathF.SinCos(Generator.NextSingle() * MathF.Tau);
            var distance = radius * MathF.Sqrt(Generator.NextSingle());
            position.X = OffsetInsideWorld(origin.X, distance * cos, WorldConstants.WorldBlockSizeX);
            position.Z = OffsetInsideWorld(origin.Z, distance * sin, WorldConstants.WorldBlockSizeZ);
            position.Y = PerlinNoise.GetHeightMap((int)position.X, (int)position.Z) + 2;
            if (position.Y > PerlinNoise.WaterLevel)
                break;
        }
        return position;
    }

    static float OffsetInsideWorld(float origin, float offset, int worldSize)
    {
        return IsInside(origin + offset) ? origin + offset : IsInside(origin - offset) ? origin - offset : origin;

        bool IsInside(float value) => value >= 0 && value < worldSize - ChunkSize;
    }

    List<Chunk> GetSuitableChunksAround(Vector3Int origin, int minRadius, int maxRadius)
    {
        var chunks = new List<Chunk>();
        for (var i = -maxRadius; i <= maxRadius; i++)
            for (var j = -maxRadius; j <= maxRadius; j++)
                if (i * i + j * j is var distance && distance > minRadius * minRadius && distance < maxRadius * maxRadius
                    && GetSurfaceChunkAt(origin, i, j) is { } chunk && IsChunkAndNeighborsSafe(chunk) && IsAboveWater(chunk))
                    chunks.Add(chunk);
        return chunks;
    }

    /// <summary>The length of a step grows with the world: 16, 32 or 64 blocks.</summary>
    static Chunk? GetSurfaceChunkAt(Vector3Int origin, int stepsX, int stepsZ)
    {
        var (x, z) = (origin.X + stepsX * WorldConstants.WorldChunkSizeX, origin.Z + stepsZ * WorldConstants.WorldChunkSizeZ);
        return BlockUtil.IsOutsideWorld(x, z) ? null : ChunkProvider.SafeGet(x, PerlinNoise.GetHeightMap(x, z), z);
    }

    bool IsChunkAndNeighborsSafe(Chunk chunk)
    {
        for (var dx = -1; dx <= 1; dx++)
            for (var dz = -1; dz <= 1; dz++)
                if (GetSurfaceChunkAt(chunk.position, dx, dz) is { } neighbor && !IsChunkSafe(neighbor))
                    return false;
        return true;
    }

    bool IsChunkSafe(Chunk chunk)
    {
        if (isSafeByChunk.TryGetValue(chunk, out var isSafe))
            return isSafe;
        isSafe = isSafeByChunk[chunk] = !HasEnemy(chunk);
        if (isSafe)
            firstSafeChunk ??= chunk;
        return isSafe;
    }

    static bool HasEnemy(Chunk chunk)
    {
        if (!chunk.MayHoldCreatures)
            return false;
        lock (chunk.creatures)
            return chunk.creatures.Exists(static creature => !creature.creatureStats.isTamed && CreatureSystem.AttacksOnSight(creature.CreatureData));
    }

    static bool IsAboveWater(Chunk chunk) =>
        Array.TrueForAll(DryLandProbes, probe => PerlinNoise.GetHeightMap(chunk.position.X + probe.X, chunk.position.Z + probe.Z) > WorldEntity.Instance!.biome.waterLevel);

    /// <summary>A random cell on the surface; null after too many attempts.</summary>
    static Vector3Int? DrawCell(Chunk chunk, Predicate<Vector3Int> isWanted)
    {
        for (var attempts = 0; attempts < MaxSurfaceAttempts; attempts++)
            if (FindStandingCell(chunk.position.X + Generator.Next(ChunkSize), chunk.position.Z + Generator.Next(ChunkSize)) is var cell && isWanted(cell))
                return cell;
        return null;
    }

    static bool IsHarmless(Vector3Int cell) =>
        BlockDataBase.Get(WorldEntity.Instance!.Edits.GetExpectedBlock(cell)) is not { IsLiquidRelated: true } && !BodyPlacement.IsNearLavaOrFire(cell);

    static bool IsHarmlessLand(Vector3Int cell) => OpenLand.Contains(cell) && IsHarmless(cell);

    /// <summary>Open, dry land on which nobody has built. Anybody can compute where the dead of a day come back, and fill the place with lava or traps.</summary>
    static bool IsUntouchedLand(Vector3Int cell) => IsHarmlessLand(cell) && WorldEntity.Instance!.Edits.IsUntouched(cell, new(2, 1, 2));

    /// <summary>The first free cell above the ground. What hangs higher is no place to arrive.</summary>
    static Vector3Int FindStandingCell(int x, int z) => OpenLand.FindStandingCell(new(x, PerlinNoise.GetHeightMap(x, z) + 1, z));
}
