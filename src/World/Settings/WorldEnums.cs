namespace Tamberlyn.World;

/// <summary>256, 512 or 1024 blocks across.</summary>
public enum WorldSize { Small, Medium, Large }

public enum WorldType { Default, Flat, Mountains, Empty }


public enum WorldDifficulty { Easy, Medium, Hard }

/// <summary>In the order of <see cref="WorldData.biomeList"/>.</summary>
public enum WorldBiome
{
    MixedForest, Steppe, Taiga, ForestTundra, Tundra, Desert, Savannah, Jungle, SubtropicalForest, TropicalForest, Ocean, Hell,
}
