namespace Tamberlyn.Game;

/// <summary>Root component of the world scene: the current world's settings and player edits.</summary>
public sealed partial class WorldEntity : Component
{
    public static bool isDebug;

    static WorldEntity? instance;

    public static WorldEntity? Instance { get => instance.OrNull(); set => instance = value; }

    public int seed;
    public BiomeData biome = new();

    public WorldSize size;
    public WorldType type;
    public bool blockRiversGeneration;

    // What generation puts into the world.
    public bool isGenerateTrees = true;
    public bool isGeneratePlants = true;
    public bool isGenerateAnimals = true;
    public bool isGenerateCharacters = true;
    public bool isGenerateStructures = true;
    public bool isGenerateCaves = true;
    public bool isGenerateOres = true;

    /// <summary>Lakes, rivers and the sea hold water.</summary>
    public bool isGenerateWater = true;
}
