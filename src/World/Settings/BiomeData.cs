namespace Tamberlyn.World;

/// <summary>Terrain, vegetation, creatures and weather of one biome. Loaded from assets/Data/World/Biomes.</summary>
public sealed partial class BiomeData : EngineObject
{
    // Height map noise.
    public int octaves;
    public float lacunarity;
    public float persistence;
    public float scale;
    public int height;
    public int plato;

    /// <summary>Surface cells below the water level plus this are shore.</summary>
    public int shore;
    public int waterLevel;

    /// <summary>The cell under the surface is surface block too.</summary>
    public bool isDoubleSurfaceDepth;

    /// <summary>Cells of sand under the sea floor for each cell of water above it.</summary>
    public float underwaterSandWidth = 1;

    public BlockData? surfaceBlock;
    public BlockData? groundBlock;
    public BlockData? shoreBlock;
    public BlockData? waterBlock;

    public float treeDensity;
    public float treeChunkLimit;
    public List<ProbabilityObject<StructureData>> trees = [];

    public float plantsDensity;
    public float plantsChunkLimit;
    public List<ProbabilityObject<BlockData>> plants = [];
    public List<ProbabilityObject<BlockData>> waterPlants = [];

    /// <summary>What grows in patches on the banks of still and flowing water.</summary>
    public List<ProbabilityObject<BlockData>> shorePlants = [];

    /// <summary>What floats on shallow water near the banks.</summary>
    public List<ProbabilityObject<BlockData>> floatingPlants = [];

    public float constructionsDensity;
    public float constructionsChunkLimit;
    public int maxSpawnHeight = 256;
    public int minSpawnHeight;
    public List<ProbabilityObject<StructureData>> constructions = [];
    public float minimumDepth;
    public List<ProbabilityObject<StructureData>> underwaterConstructions = [];

    public float creaturesDensity;
    public List<ProbabilityObject<InhabitantData>> creatures = [];
    public List<ProbabilityObject<InhabitantData>> characters = [];
    public VillageData? villageData;

    /// <summary>The small structure around each portal; null if the biome has none.</summary>
    public StructureData? portal;

    public WeatherData[] generalWeather = [];
    public WeatherData[] mountainWeather = [];

    /// <summary>What is heard in dry weather, at all hours. Null for the birds of the day and the crickets of the night.</summary>
    public AudioClip? ambience;
    public bool enableCloud;
    public bool enableStar;
    public bool enableMoon;
    public bool enableSun;
    public bool alwaysDay;
    public bool alwaysNight;

    /// <summary>Null if the sky follows the time of day.</summary>
    public GlowData? glow;

    /// <summary>Null if the biome has no snow or rock.</summary>
    public MountainData? mountainData;

    /// <summary>Null if the biome has no rivers.</summary>
    public RiverData? riverData;

    /// <summary>Null if the biome has no landmarks.</summary>
    public LandmarkData? landmarkData;
}
