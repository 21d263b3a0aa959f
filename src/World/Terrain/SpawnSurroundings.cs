namespace Tamberlyn.World;

/// <summary>The houses, trees, ruins and plants around a possible spawn point, which enrich a view or block it.</summary>
sealed class SpawnSurroundings
{
    /// <summary>Nearer structures block the view; those beyond <see cref="MaxViewDistance"/> are in the fog. In blocks.</summary>
    public const int MinViewDistance = 11;
    const int MaxViewDistance = 48;

    /// <summary>Obstacles up to this distance count; the land behind them is hidden.</summary>
    const int ObstacleRadius = 22;

    /// <summary>Flowers are counted up to this distance.</summary>
    const int MaxFlowerDistance = 8;

    /// <summary>Plants that are nearer than this fill much of the view.</summary>
    const float MinPlantDistance = 1.7f, MinBushDistance = 4;

    /// <summary>Heights above the ground: trunks and bushes up to the first hide the land, crowns up to the second hide the sky.</summary>
    const int EyeLevel = 3, CrownLevel = 6;

    readonly Vector3Int ground;
    readonly List<Vector2> structures = [];

    /// <summary>For each column within the radius, how much of the view its parts of structures block, 0 to 2.</summary>
    readonly byte[,] obstacles = new byte[2 * ObstacleRadius + 1, 2 * ObstacleRadius + 1];

    readonly List<(Vector2 Offset, string Name)> plants = [];

    public SpawnSurroundings(Vector3Int ground)
    {
        this.ground = ground;
        for (var x = -MaxViewDistance; x <= MaxViewDistance; x += 16)
            for (var z = -MaxViewDistance; z <= MaxViewDistance; z += 16)
                for (var y = -16; y <= 16; y += 16)
                    if (ChunkProvider.SafeGet(ground.X + x, ground.Y + y, ground.Z + z) is { } chunk)
                        Add(chunk);
    }

    public float Score(Vector2 direction) => ScoreStructures(direction) + ScorePlants(direction) - (IsHouseAhead(direction) ? 100 : 0);

    void Add(Chunk chunk)
    {
        foreach (var placed in StructureBuilder.GetPlacedStructures(chunk))
            if (placed.IsMeadow && placed.Data.sizeY == 1)
                AddFlowers(placed);
            else if (placed.Anchor.Y > PerlinNoise.WaterLevel)
            {
                structures.Add(GetNearestOffset(placed));
                AddObstacles(placed);
            }
        foreach (var (cell, plant) in chunk.plants ?? [])
            AddPlant(chunk.position + cell, plant);
    }

    void AddObstacles(PlacedStructure placed)
    {
        var (structure, corner) = (placed.Data, placed.Position - placed.Data.PivotXYZ - ground);
        for (var x = Math.Max(corner.X, -ObstacleRadius); x <= Math.Min(corner.X + structure.sizeX - 1, ObstacleRadius); x++)
            for (var z = Math.Max(corner.Z, -ObstacleRadius); z <= Math.Min(corner.Z + structure.sizeZ - 1, ObstacleRadius); z++)
                for (var y = Math.Max(corner.Y, 1); y <= Math.Min(corner.Y + structure.sizeY - 1, CrownLevel); y++)
                    if (structure.dataV2[structure.IndexOf(x - corner.X, y - corner.Y, z - corner.Z)] is not (BlockDataBase.EmptyID or BlockDataBase.AirID) and var block
                        && BlockDataBase.Get(block) is { shape: not BlockShape.Plant })
                        obstacles[x + ObstacleRadius, z + ObstacleRadius] = Math.Max(obstacles[x + ObstacleRadius, z + ObstacleRadius], (byte)(y <= EyeLevel ? 2 : 1));
    }

    void AddFlowers(PlacedStructure meadow)
    {
        var corner = meadow.Anchor - meadow.Data.PivotXYZ;
        for (var x = 0; x < meadow.Data.sizeX; x++)
            for (var z = 0; z < meadow.Data.sizeZ; z++)
                AddPlant(new(corner.X + x, ground.Y + 1, corner.Z + z), meadow.Data.dataV2[meadow.Data.IndexOf(x, 0, z)]);
    }

    void AddPlant(Vector3Int cell, ushort id)
    {
        var offset = new Vector2(cell.X - ground.X, cell.Z - ground.Z);
        if (offset.Length() <= MaxFlowerDistance && Math.Abs(cell.Y - ground.Y - 1) <= 2 && BlockDataBase.Get(id) is { shape: BlockShape.Plant } plant)
            plants.Add((offset, plant.Name));
    }

    /// <summary>The horizontal offset to the nearest cell of a structure.</summary>
    Vector2 GetNearestOffset(PlacedStructure placed)
    {
        var here = new Vector2(ground.X, ground.Z);
        var (first, size) = (placed.Anchor - placed.Data.PivotXYZ, placed.Data.SizeXYZ);
        // Terrain levelled around a structure no longer matches the height map, so count it as part of the structure.
        var slope = placed.GroundRaise < 0 ? 0 : StructureBuilder.GetSmoothRadius(placed.Data) / 2;
        return Vector2.Clamp(here, new(first.X - slope, first.Z - slope), new(first.X + size.X - 1 + slope, first.Z + size.Z - 1 + slope)) - here;
    }

    /// <summary>Favours trees and ruins that are in view but don't block it.</summary>
    float ScoreStructures(Vector2 direction)
    {
        var (visibleCount, isInside) = (0, false);
        foreach (var offset in structures)
        {
            var distance = offset.Length();
            isInside |= distance < 2;
            if (distance is >= MinViewDistance and < MaxViewDistance && Vector2.Dot(offset, direction) > 0.7f * distance)
                visibleCount++;
        }
        return 3 * Math.Min(visibleCount, 12) - MeasureObstruction(direction) - (isInside ? 1000 : 0);
    }

    /// <summary>Looks for the first obstacle in several directions. Something at the edge of the view frames it, and counts less.</summary>
    float MeasureObstruction(Vector2 direction)
    {
        var (obstruction, right) = (0f, new Vector2(direction.Y, -direction.X));
        for (var side = -5; side <= 5; side++)
        {
            var ray = Vector2.Normalize(direction + right * (side * 0.22f));
            for (float distance = 1, blocked = 0; distance <= ObstacleRadius && blocked < 2; distance += 0.5f)
            {
                var obstacle = obstacles[(int)MathF.Round(ray.X * distance) + ObstacleRadius, (int)MathF.Round(ray.Y * distance) + ObstacleRadius];
                if (obstacle <= blocked)
                    continue;
                obstruction += (obstacle - blocked) * (ObstacleRadius + 2 - distance) * (Math.Abs(side) < 3 ? 1.25f : 0.79f);
                blocked = obstacle;
            }
        }
        return obstruction;
    }

    /// <summary>Favours flowers at the player's feet, and no bush in front of their eyes.</summary>
    float ScorePlants(Vector2 direction)
    {
        var (flowers, obstructionPenalty) = (0, 0);
        foreach (var (offset, name) in plants)
        {
            var distance = offset.Length();
            if (Vector2.Dot(offset, direction) < 0.65f * distance)
                continue;
            if (distance < (name.StartsWith("bush", StringComparison.Ordinal) ? MinBushDistance : MinPlantDistance))
                obstructionPenalty += 40;
            else if (name.StartsWith("flower", StringComparison.Ordinal))
                flowers++;
        }
        return 10 * Math.Min(flowers, 5) - obstructionPenalty;
    }

    /// <summary>A wall that fills the view. From further away, a village is a fine sight.</summary>
    bool IsHouseAhead(Vector2 direction) =>
        SpawnPointFinder.IsNearHouse(new(ground.X + (int)(direction.X * 20), ground.Y, ground.Z + (int)(direction.Y * 20)), 14);
}
