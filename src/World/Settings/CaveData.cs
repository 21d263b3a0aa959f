namespace Tamberlyn.World;

/// <summary>Cave generation settings. Each minimum must not exceed its maximum; blocks placed in caves must have ids up to 255.</summary>
public sealed class CaveData : EngineObject
{
    /// <summary>Extra distance between caves and the surface, in blocks.</summary>
    public int offsetSurface;

    /// <summary>Carved cells at or below this height fill with lava.</summary>
    public int lavaLevel;

    /// <summary>Frequency of the cave noise.</summary>
    public float scale;

    /// <summary>The chance that a cave has a creature, 0 to 1.</summary>
    public float creatureProbability;
    public List<ProbabilityObject<InhabitantData>> creatures = [];

    public float constructionsDensity;
    public List<ProbabilityObject<StructureData>> caveConstructions = [];
    public int caveConstructionsMinY = 20;
    public int caveConstructionsMaxY = 100;

    /// <summary>1 puts the node in the middle of its chunk.</summary>
    public float nodePlacementDampening;

    /// <summary>1 lets tunnels leave the chunk at the height of its node.</summary>
    public float tunnelPointsDampening;

    // Caves are where the noise is at most this.
    public float nodeTreshold = 0.5f;
    public float verticalTunnelTreshold = 0.5f;
    public float horyzontalTunnelTreshold = 0.5f;

    /// <summary>The chance, in percent, of an extra block where one may be.</summary>
    public float generalDensity;
    public CaveExtraBlock[] spawnInWalls = [];
    public CaveExtraBlock[] spawnInFloor = [];
    public CaveExtraBlock[] spawnOnFloor = [];
    public CaveExtraBlock[] spawnOnCeiling = [];
    public float tunnelDensityModifier;
    public CaveExtraBlock[] spawnOnTunnelFloor = [];
    public CaveExtraBlock[] spawnOnTunnelWalls = [];

    /// <summary>How far the width of a tunnel follows the noise, 0 to 1.</summary>
    public float noiseRadiusFactor;
    public int tunnelsCurvature;
    public TunnelWeight[] tunnelWeights = [];
    public int minTunnelRadius;
    public int maxTunnelRadius;

    /// <summary>The chance of a node to be a room, 0 to 1.</summary>
    public float caveProbability;
    public int minCaveRadius;
    public int maxCaveRadius;
    public int minCaveHeight;
    public int maxCaveHeight;

    public int stalactiteCountMin;
    public int stalactiteCountMax;
    public int stalagmiteCountMin;
    public int stalagmiteCountMax;
    public int stalactiteMaxHeight;
    public int stalactiteMinHeight;
    public int stalagmiteMaxHeight;
    public int stalagmiteMinHeight;
    public BlockData? pillarMaterial;

    public sealed class CaveExtraBlock
    {
        public BlockData? data;
        public float weight;
    }

    /// <summary>Relative frequency of a tunnel type: Straight, Rounded, Harmonic or Noised.</summary>
    public sealed class TunnelWeight
    {
        public string name = "";
        public float weight;
    }
}
