namespace Tamberlyn.Game;

/// <summary>The landscape behind the lobby, from Data/Lobby.yaml, which explains the fields.</summary>
public sealed class LobbyStageData : EngineObject
{
    public const string AssetPath = "Data/Lobby";

    public int seed;
    public int waterLevel;
    public int snowLevel;
    public Hill[] hills = [];
    public Placement[] structures = [];
    public Box[] boxes = [];
    public int treeCount;
    public float clearingRadius;
    public List<ProbabilityObject<StructureData>> trees = [];
    public float plantChance;
    public List<ProbabilityObject<BlockData>> plants = [];

    public Vector3 cameraPosition;
    public Vector3 cameraRotation;
    public float fieldOfView = 45;
    public Vector3 characterPosition;
    public Vector3 chestPosition;
    public Vector3 showcasePosition;
    public float showcaseYaw;
    public StructureData[] showcase = [];
    public LightData showcaseLight = new();

    public Vector3 sunDirection = Vector3.UnitY;
    public Color sunColor;
    public float sunIntensity = 1;
    public Color ambientColor;
    public Color skyColor;
    public Color horizonColor;

    public static LobbyStageData Load()
    {
        // The file refers to blocks and structures.
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        if (StructureLibrary.All.Count == 0)
            WorldData.Initialize();
        return DatabaseFile.Load<LobbyStageData>(AssetPath) ?? new();
    }

    /// <summary>Sets the sun, the sky and the fog.</summary>
    public void ApplyLighting()
    {
        RenderSettings.ResetEnvironment();
        RenderSettings.SunDirection = Vector3.Normalize(sunDirection);
        (RenderSettings.SunColor, RenderSettings.AmbientColor) = (sunColor * sunIntensity, ambientColor);
        (RenderSettings.SkyColor, RenderSettings.HorizonColor) = (skyColor, horizonColor);
        (RenderSettings.Fog, RenderSettings.FogStart, RenderSettings.FogEnd) = (true, 30, 210);
        ShaderGlobals.SetFloat("_SunLightIntensity", 1);
        ShaderGlobals.SetFloat("_SkyVisibility", 1);
        ShaderGlobals.SetFloat("_Fog", 1000);
        // Otherwise the edge of the previous world would still be hidden in fog.
        ShaderGlobals.SetFloat("_WorldSize", 0);
    }

    /// <summary>Pulls the ground around a point (x, z) towards a height.</summary>
    public sealed class Hill
    {
        public Vector2 position;
        public float radius;
        public float height;
    }

    /// <summary>Fills the cells between two corners, and clears the plants on top of them.</summary>
    public sealed class Box
    {
        public BlockData block = null!;
        public Vector3Int from;
        public Vector3Int to;
    }

    public sealed record Placement(StructureData Structure, Vector3Int Position);
}
