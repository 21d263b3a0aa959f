namespace Tamberlyn.Game;

/// <summary>The world scene's heart: the settings of the world that is being played and what players changed in it.</summary>
public sealed partial class WorldEntity : Component
{
    public static WorldEntity? Instance;

    public int seed;
    public BiomeData biome = new();

    /// <summary>Lakes, rivers and the sea hold water.</summary>
    public bool isGenerateWater = true;
    public bool isGenerateAnimals;
    public bool isGenerateCaves;
    public bool isGenerateCharacters;
}
