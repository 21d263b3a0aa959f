namespace Tamberlyn.World;

/// <summary>What a world is generated from: equal settings give equal blocks. The game fills them in before it loads a world.</summary>
public sealed class GenerationSettings
{
    public int seed;
    public BiomeData biome = new();

    public bool isGenerateTrees = true;
    public bool isGeneratePlants = true;
    public bool isGenerateAnimals = true;
    public bool isGenerateCharacters = true;
    public bool isGenerateStructures = true;
    public bool isGenerateCaves = true;
    public bool isGenerateOres = true;

    public bool isGenerateLandmarks = true;

    /// <summary>Lakes, rivers and the sea hold water.</summary>
    public bool isGenerateWater = true;

    /// <summary>Null while there is no world.</summary>
    public static GenerationSettings? Current { get; set; }
}
