/*
 * Holds the current world's settings and owns the objects that work on it: edits, portals,
 * inhabitants and saver. The generation options are stored in one GenerationSettings object, and
 * the properties here only forward to it. Assigning Instance also publishes that object and the
 * edits through statics, so code that reads those follows the current world without a reference to
 * this component.
 */
namespace Tamberlyn.Game;

/// <summary>Root component of the world scene: the current world's settings, loading and saving.</summary>
public sealed partial class WorldEntity : Component
{
    public static bool isDebug;

    static WorldEntity? instance;

    public static WorldEntity? Instance
    {
        get => instance.OrNull();
        set
        {
            // The three statics change together. Null leaves no generation settings, but
            // WorldHost.Edits gets an empty WorldEdits instead of null.
            instance = value;
            GenerationSettings.Current = value?.generation;
            WorldHost.Edits = value?.Edits ?? new WorldEdits();
        }
    }

    public WorldEntity()
    {
        // Edits comes first because Portals takes it. Field initializers run before this body, so
        // the generation settings already exist when Edits and Saver receive this object.
        Edits = new(this);
        Portals = new(Edits);
        Saver = new(this);
    }

    public BlockEdits Edits { get; }
    public WorldPortals Portals { get; }
    public SavedInhabitants SavedInhabitants { get; } = new();
    public WorldSaver Saver { get; }

    /// <summary>What the blocks are generated from.</summary>
    internal readonly GenerationSettings generation = new();

    public int seed { get => generation.seed; set => generation.seed = value; }
    public BiomeData biome { get => generation.biome; set => generation.biome = value; }

    /// <summary>
    /// Unlike the forwarded options, size and type are plain fields: changing them has no effect on
    /// the terrain settings until ApplyWorldProperties reads them.
    /// </summary>
    public WorldSize size;
    public WorldType type;
    public bool blockRiversGeneration;

    // What generation puts into the world.
    public bool isGenerateTrees { get => generation.isGenerateTrees; set => generation.isGenerateTrees = value; }
    public bool isGeneratePlants { get => generation.isGeneratePlants; set => generation.isGeneratePlants = value; }
    public bool isGenerateAnimals { get => generation.isGenerateAnimals; set => generation.isGenerateAnimals = value; }
    public bool isGenerateCharacters { get => generation.isGenerateCharacters; set => generation.isGenerateCharacters = value; }
    public bool isGenerateStructures { get => generation.isGenerateStructures; set => generation.isGenerateStructures = value; }
    public bool isGenerateCaves { get => generation.isGenerateCaves; set => generation.isGenerateCaves = value; }
    public bool isGenerateOres { get => generation.isGenerateOres; set => generation.isGenerateOres = value; }

    /// <summary>Lakes, rivers and the sea hold water.</summary>
    public bool isGenerateWater { get => generation.isGenerateWater; set => generation.isGenerateWater = value; }
}
