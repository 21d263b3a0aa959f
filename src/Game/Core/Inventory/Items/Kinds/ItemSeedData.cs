namespace Tamberlyn.Game;

/// <summary>How fast a seed grows in a kind of landscape.</summary>
public sealed class BiomeGrowthModifier
{
    public BiomeData? biomeData;
    public float modifier;
}

/// <summary>How fast a seed grows on a kind of ground.</summary>
public sealed class SoilGrowthModifier
{
    public BlockData? soilData;
    public float modifier;
}

/// <summary>Grows into a tree or a plant. Where neither landscape nor soil is listed nothing grows.</summary>
public sealed class ItemSeedData : ItemData
{
    public SeedType seedType;
    public StructureData[] treeData = [];
    public BlockData[] plantData = [];

    /// <summary>Hours of game time.</summary>
    public byte growthTime;

    /// <summary>What stands there at once.</summary>
    public BlockData? plantedBlock;
    public List<BiomeGrowthModifier> biomeGrowthModifiers = [];
    public List<SoilGrowthModifier> soilGrowthModifiers = [];

    public float GetBiomeGrowthModifier(BiomeData biomeData) => biomeGrowthModifiers.Find(entry => entry.biomeData == biomeData)?.modifier ?? 0;

    public float GetSoilGrowthModifier(BlockData blockData) => soilGrowthModifiers.Find(entry => entry.soilData == blockData)?.modifier ?? 0;
}
