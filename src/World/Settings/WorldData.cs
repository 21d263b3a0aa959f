namespace Tamberlyn.World;

/// <summary>Settings shared by all worlds: feature switches, day cycle, clouds, biomes, underground layers and caves. Loaded from assets/Data/World.</summary>
public sealed partial class WorldData : EngineObject
{
    /// <summary>How the surface of a liquid is drawn where a block lies above it.</summary>
    public enum RenderFaceOption
    {
        IsRenderWaterUnderBlock,
        DontRenderWaterUnderBlock,
        TopAirOnlyOrAllNeighborsWithTopDrawFace,
        TopAirOnlyOrAnyNeighborWithTopDrawFace,
        TopAirOnlyOrAnyNeighborWithTopDrawFaceWaterLevelCheck,
    }

    public static WorldData? Instance;

    public bool hasCave = true;
    public bool hasCreatures = true;
    public bool hasCharacters = true;

    // Disable respawning.
    public bool isDieForeverCreature;
    public bool isDieForeverCharacter;

    /// <summary>Skip faces that point away from the player.</summary>
    public bool isUseRenderSides;

    /// <summary>Select the whole draw radius at once instead of ring by ring.</summary>
    public bool isUseOldChunkDrawPrio;

    /// <summary>Show all finished chunks in one frame, however long it takes.</summary>
    public bool isIgnoreShowTimeouts;

    /// <summary>Cast visibility rays only through the center of the view.</summary>
    public bool isDoRaycastCenterOnly;

    /// <summary>Draw a stored chunk instead of the real ones.</summary>
    public bool isUseChunkStorageToDraw;

    /// <summary>The per-block stage of the flat-lit presets draws custom models only.</summary>
    public bool isUseCreateDecorOnlyMesher;

    /// <summary>False skips the per-block stage of the flat-lit presets.</summary>
    public bool isUseNormalMesher = true;

    /// <summary>Structures write the colours of their corners in the order of <see cref="colorPlaces"/>.</summary>
    public bool isUseCoolGraphic;
    public int[] colorPlaces = [0, 1, 2, 3];
    public Material? lobbyChunkMaterial;
    public RenderFaceOption isRenderWaterUnderBlocks = RenderFaceOption.TopAirOnlyOrAnyNeighborWithTopDrawFaceWaterLevelCheck;

    /// <summary>Spawn at <see cref="observerPoint"/> instead of the normal spawn position.</summary>
    public bool isSpawnAtObserverPoint;
    public Vector3 observerPoint;
    public Vector2 observerRotation;

    /// <summary>Length of one game day, in real seconds.</summary>
    public int realtimeDuration = 1200;

    // The hours at which the parts of the day begin.
    public int dayTime = 8;
    public int sunsetTime = 19;
    public int nightTime = 21;
    public int sunriseTime = 6;

    public int cloudLevel = 190;

    /// <summary>Min and max cloud speed.</summary>
    public Vector2 cloudSpeed = new(0.5f, 1.5f);
    public float cloudCount = 40;
    public StructureData[] cloudList = [];

    public LightData? lightData = new() { sideLight_Top = 0, sideLight_Left = 0.14f, sideLight_Right = 0.14f, sideLight_Back = 0.2f, sideLight_Forward = 0.2f, sideLight_Bottom = 0.38f };
    public List<BiomeData> biomeList = [];
    public List<LayerData> layerList = [];
    public CaveData? caveData;
    public SpawnLogicData? spawnLogicData;

    // Accepted in data files but unused.
    public bool isCreatureSpawnLogic;
    public bool hasOresEverywhere;
    public bool isUseBloom;
    public bool isGradientCloud;
    public bool isCreateFastMesh;
    public string? officialServerMap1;
    public List<CaveData> caveList = [];

    /// <summary>Loads the settings. This also fills the biomes and structures that other content references by name.</summary>
    public static void Initialize() => Instance = Assets.Load<WorldData>("Data/World/WorldData");
}
