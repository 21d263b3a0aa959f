using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// Estimates how long a player needs to get one of each item in survival without buying it: by breaking blocks of generated land, hunting,
/// farming and crafting. The constants are rough, so compare items with each other rather than with a stopwatch.
/// </summary>
sealed class GatheringTimes
{
    /// <summary>The material of the tools that the player works with.</summary>
    const string ToolMaterial = "Copper";

    /// <summary>Columns of land that a walking player searches per second.</summary>
    const float SearchedColumns = 60;

    /// <summary>The cells that each block dug out of a tunnel uncovers.</summary>
    const float UncoveredCells = 4;

    /// <summary>Ores are brought up in loads of this size.</summary>
    const int OreLoad = 16;

    const float SecondsToReachBlock = 1.5f, SecondsBetweenAnimals = 12, SecondsPerCraft = 2, SecondsPerPlant = 8;

    /// <summary>The width of the sampled land, in chunks.</summary>
    const int SampleWidth = 6;

    readonly Dictionary<BaseData, float> seconds = [];
    readonly CraftData[] recipes = [.. from path in Directory.EnumerateFiles(Path.Combine(Assets.Root, "DataBase/Recipes"), "*.yaml")
                                       let name = Path.GetFileNameWithoutExtension(path)
                                       where name != "Groups"
                                       from recipe in RecipeFile.Load(name)
                                       select recipe];

    /// <summary>Null if the item can't be had without trading.</summary>
    public float? GetMinutes(BaseData data) => seconds.TryGetValue(data, out var value) ? value / 60 : null;

    /// <summary>Seconds to break a block, and the blocks that the item in hand breaks until it is worn out.</summary>
    public static (float Seconds, int Blocks) GetMining(ItemToolsData? tool, BlockData block)
    {
        const float handDelay = 0.3f;
        var damage = (tool, block.material) switch
        {
            ({ }, BlockMaterial.Dirt) => tool.dirtDamage,
            ({ }, BlockMaterial.Wood) => tool.woodDamage,
            ({ }, BlockMaterial.Stone) => tool.stoneDamage,
            ({ }, BlockMaterial.Metal) => tool.metalDamage,
            _ => 1,
        };
        var hits = Math.Max((int)MathF.Ceiling((float)block.durability / damage), 1);
        return (hits * Math.Min(tool?.hitDelay ?? handDelay, handDelay), tool is null ? 0 : tool.maxDurability / hits);
    }

    /// <summary>Adds what the landscape offers. What an earlier landscape offered keeps its value, because the player stays at home.</summary>
    public void AddLandscape(WorldBiome kind)
    {
        StandaloneWorld.Create(kind, seed: 7);
        var biome = GenerationSettings.Current!.biome;
        var found = new Dictionary<BaseData, float>();
        AddBlocks(found);
        var total = biome.creatures.Sum(static creature => creature.probability);
        foreach (var entry in biome.creatures)
            if (entry.obj is CreatureData animal)
                AddDrops(found, animal.drops, SecondsBetweenAnimals * total / entry.probability + animal.health * 0.15f);
        foreach (var (data, value) in found)
            seconds.TryAdd(data, value);
        while (AddProducts())
        {
        }
        WorldLifetime.End();
    }

    static void AddBlocks(Dictionary<BaseData, float> found)
    {
        var counts = new Dictionary<(ushort Block, int Layer), int>();
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().Where(static chunk => chunk.position.X / 16 is >= 5 and < 5 + SampleWidth && chunk.position.Z / 16 is >= 5 and < 5 + SampleWidth).ToList();
        foreach (var chunk in chunks)
            chunk.SetFull();
        Task.Run(() => WorldGeneration.RunGenerationChain(chunks, isHost: false)).GetAwaiter().GetResult();
        foreach (var chunk in chunks)
            for (var cell = 0; cell < 4096 && chunk.blocks is { } blocks; cell++)
            {
                var (x, y, z) = chunk.position + ChunkCells.LocalPositionOf(cell);
                // Layer -1 is the surface.
                var key = (blocks[cell], y >= PerlinNoise.GetHeightMap(x, z) - 1 ? -1 : y / 16);
                counts[key] = counts.GetValueOrDefault(key) + 1;
            }
        const float columns = SampleWidth * SampleWidth * 256;
        var stone = GetMining(GetTool(BlockMaterial.Stone), BlockDataBase.Instance.stone).Seconds;
        var surface = PerlinNoise.WaterLevel;
        foreach (var ((id, layer), count) in counts)
        {
            // Nobody takes a village apart.
            if (BlockDataBase.Get(id) is not { category: InventoryCategory.Natural } block || BlockUtil.IsAir(id))
                continue;
            var search = layer < 0 ? columns / count / SearchedColumns + SecondsToReachBlock
                : stone / (UncoveredCells * count / (columns * 16)) + Math.Max(surface - layer * 16, 0) * 2 * stone / OreLoad;
            AddDrops(found, block.drops, search + GetMining(GetTool(block.material), block).Seconds);
        }
    }

    static ItemToolsData? GetTool(BlockMaterial material)
    {
        var kind = material switch { BlockMaterial.Dirt => "shovel", BlockMaterial.Wood => "axe", BlockMaterial.Stone => "pick", BlockMaterial.Metal => "hammer", _ => null };
        return kind is null ? null : (ItemToolsData)BalanceReport.Find(kind + ToolMaterial);
    }

    static void AddDrops(Dictionary<BaseData, float> found, DropData[] drops, float cost)
    {
        foreach (var drop in drops)
            if (drop is { baseData: { } data, dropProbability: > 0 })
                Improve(found, data, cost / (drop.dropProbability * (drop.dropRange.X + drop.dropRange.Y) / 2));
    }

    static bool Improve(Dictionary<BaseData, float> table, BaseData data, float value)
    {
        if (table.TryGetValue(data, out var known) && known <= value * 1.0001f)
            return false;
        table[data] = value;
        return true;
    }

    bool AddProducts()
    {
        var hasChanged = false;
        foreach (var recipe in recipes)
            foreach (var set in recipe.inputs)
                if (set.Ingredients.All(entry => seconds.ContainsKey(entry.Data)))
                    hasChanged |= Improve(seconds, recipe.outputItem!, (set.Ingredients.Sum(entry => seconds[entry.Data] * entry.Count) + SecondsPerCraft) / recipe.outputCount);
        foreach (var (data, cost) in seconds.ToArray())
            switch (data)
            {
                case ItemSeedData { plantData: { Length: > 0 } plants }:
                    foreach (var drop in plants.SelectMany(static plant => plant.drops))
                        if (drop is { baseData: { } crop, dropProbability: > 0 })
                            hasChanged |= Improve(seconds, crop, (cost + SecondsPerPlant) / (drop.dropProbability * (drop.dropRange.X + drop.dropRange.Y) / 2));
                    break;
                case ItemData { itemEmptyData: { } container }:
                    foreach (var variant in container.filled)
                        hasChanged |= Improve(seconds, variant.outputFilledItem!, cost + SecondsPerPlant);
                    break;
            }
        return hasChanged;
    }
}
