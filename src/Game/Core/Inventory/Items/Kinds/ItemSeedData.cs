namespace Tamberlyn.Game;

/// <summary>A seed's growth rate in one biome.</summary>
public sealed class BiomeGrowthModifier
{
    public BiomeData? biomeData;
    public float modifier;
}

/// <summary>A seed's growth rate on one soil block.</summary>
public sealed class SoilGrowthModifier
{
    public BlockData? soilData;
    public float modifier;
}

/// <summary>Grows into a tree or a plant. A biome or soil that is not listed has a growth modifier of 0.</summary>
public sealed class ItemSeedData : ItemData
{
    public SeedType seedType;
    public StructureData[] treeData = [];
    public BlockData[] plantData = [];

    /// <summary>Hours of game time.</summary>
    public byte growthTime;

    /// <summary>The block that is placed on planting.</summary>
    public BlockData? plantedBlock;
    public List<BiomeGrowthModifier> biomeGrowthModifiers = [];
    public List<SoilGrowthModifier> soilGrowthModifiers = [];

    public bool GrowsInto(int plantId) => Array.Exists(plantData, plant => plant.id == plantId);

    public float GetBiomeGrowthModifier(BiomeData biomeData) => biomeGrowthModifiers.Find(entry => entry.biomeData == biomeData)?.modifier ?? 0;

    public float GetSoilGrowthModifier(BlockData blockData) => soilGrowthModifiers.Find(entry => entry.soilData == blockData)?.modifier ?? 0;
}
