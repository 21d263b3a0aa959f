namespace Tamberlyn.World;

/// <summary>The houses, trees, ruins and plants around a possible spawn point, which enrich a view or block it.</summary>
sealed class SpawnSurroundings
{
    /// <summary>Nearer structures block the view; those beyond <see cref="MaxViewDistance"/> are in the fog. In blocks.</summary>
    public const int MinViewDistance = 11;
    const int MaxViewDistance = 48;

    /// <summary>Flowers are counted up to this distance.</summary>
    const int MaxFlowerDistance = 8;

    /// <summary>Plants that are nearer than this fill much of the view.</summary>
    const float MinPlantDistance = 1.7f, MinBushDistance = 4;

    readonly Vector3Int ground;
    readonly List<Vector2> structures = [];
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
                structures.Add(GetNearestOffset(placed));
        foreach (var (cell, plant) in chunk.plants ?? [])
            AddPlant(chunk.position + cell, plant);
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

    /// <summary>Favours trees and ruins that are in view but not too close.</summary>
    float ScoreStructures(Vector2 direction)
    {
        var (visibleCount, obstructionPenalty) = (0, 0);
        foreach (var offset in structures)
        {
            var distance = offset.Length();
            var ahead = Vector2.Dot(offset, direction);
            if (distance < 2)
                obstructionPenalty += 1000;
            else if (ahead > 0.6f * distance && distance < MinViewDistance)
                obstructionPenalty += distance < MinViewDistance / 2 ? 250 : 60;
            // The middle of the view stays free for longer.
            else if (ahead > 0.93f * distance && distance < 2 * MinViewDistance)
                obstructionPenalty += 20;
            else if (ahead > 0.7f * distance && distance < MaxViewDistance)
                visibleCount++;
        }
        return 3 * Math.Min(visibleCount, 12) - obstructionPenalty;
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
