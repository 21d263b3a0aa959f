namespace Tamberlyn.Tools.TemplateMaker;

/// <summary>
/// A ready-made world under construction: generated terrain, and the cells that replace parts of it. Coordinates are relative to
/// <see cref="Origin"/>, so the ground is normally the layer y = -1. Players spawn facing +z.
/// </summary>
sealed class WorldTemplate
{
    public const int WorldWidth = 256, WorldHeight = 256;

    /// <param name="originY">The world height of the layer y = 0; by default, just above flat ground.</param>
    public WorldTemplate(string fileName, string title, WorldMode mode, Terrain terrain, int? originY = null)
    {
        (Blocks, Terrain, Origin) = (new Model(fileName), terrain, new Vector3Int(WorldWidth / 2, originY ?? terrain.GetHeight(0, 0) + 1, WorldWidth / 2));
        Info = new WorldInfoSave
        {
            name = title, seed = terrain.Seed, playerCount = 1, size = (byte)WorldSize.Small, mode = (byte)mode, biome = (byte)terrain.Biome, type = (byte)terrain.Type,
            blockRiversGeneration = true, generatePlants = true, generateOres = true, generateWater = true,
            generationVersion = GenerationSettings.LatestVersion,
        };
    }

    public Model Blocks { get; }

    public Terrain Terrain { get; }

    public Vector3Int Origin { get; }

    public WorldInfoSave Info { get; }

    /// <summary>Written as a downloadable archive instead of loose files.</summary>
    public bool IsPack { get; init; }

    /// <summary>Stacks such as "bread 3" by chest cell. Other chests get a random part of <see cref="DefaultLoot"/>.</summary>
    public Dictionary<Vector3Int, string[]> Chests { get; } = [];

    public string[] DefaultLoot { get; init; } = ["bread 3", "appleRed 4", "torch 6", "book 1", "stick 8", "smallHealthPotion 1"];

    public List<(string Kind, Vector3Int Cell)> Creatures { get; } = [];

    /// <summary>Villagers by the cell of their feet. They face -z.</summary>
    public List<(string Kind, Vector3Int Cell)> Villagers { get; } = [];

    /// <summary>Villagers stay within this distance from the center.</summary>
    public int VillagerRange { get; init; }

    /// <summary>The layer of the topmost generated ground block.</summary>
    public int GetGroundY(int x, int z) => Terrain.GetHeight(Origin.X + x, Origin.Z + z) - Origin.Y;

    /// <summary>The layer of the topmost generated water block.</summary>
    public int SeaY => Terrain.WaterLevel - 1 - Origin.Y;

    public void SetStart(int x, int y, int z, float hour) =>
        (Info.spawnX, Info.spawnY, Info.spawnZ, Info.dayTime) = (Origin.X + x, Origin.Y + y, Origin.Z + z, (int)(hour / 24 * byte.MaxValue));

    public void AddChest(int x, int y, int z, string facing, params string[] stacks)
    {
        Blocks[x, y, z] = "chest " + facing;
        Chests[new Vector3Int(x, y, z)] = stacks;
    }

    public void AddCreatures(string kind, int count, int x, int y, int z)
    {
        for (var i = 0; i < count; i++)
            Creatures.Add((kind, new Vector3Int(x + i % 2 * 2, y, z + i / 2 * 2)));
    }
}
