namespace Tamberlyn.World;

/// <summary>What a world is generated from: equal settings give equal blocks. The game fills them in before it loads a world.</summary>
public sealed class GenerationSettings
{
    /// <summary>What this build generates for new worlds. assets/Data/README.md says when to raise it. Only tests set it.</summary>
    public static int LatestVersion { get; internal set; } = 1;

    /// <summary>
    /// The <see cref="LatestVersion"/> when the world was created. Saves hold only what players have changed, so an old world must be generated
    /// as it was, or its houses would be buried by new hills.
    /// </summary>
    public int version = LatestVersion;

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
