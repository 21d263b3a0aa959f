namespace Tamberlyn.World;

/// <summary>One kind of weather. Loaded from assets/Data/World/Weather; ranges are (min, max).</summary>
public sealed partial class WeatherData : EngineObject
{
    /// <summary>What falls from the sky, or null.</summary>
    public PrecipitationData? particleSystemPrefab;

    /// <summary>Side length of the square of columns around the player in which it falls.</summary>
    public int radius = 16;

    /// <summary>Height above the player at which the falling starts.</summary>
    public int spawnOffset = 8;

    /// <summary>Clear seconds at the start of a session. Only read on the first weather of a set.</summary>
    public int delay = 1800;

    /// <summary>Seconds. On the first weather of a set, (0, 0) makes it permanent.</summary>
    public Vector2Int duration;

    /// <summary>Clear seconds after this weather has ended.</summary>
    public Vector2Int pause;

    /// <summary>Precipitation is only shown in columns where it lands within these heights.</summary>
    public Vector2Int spawnHeight;

    /// <summary>How much it dims the sunlight, 0 to 1.</summary>
    public float reducedLight;

    /// <summary>How much of the sky it covers, 0 to 1.</summary>
    public float overcast;

    /// <summary>Tints the overcast sky and the fog.</summary>
    public Color overcastTint = Color.White;

    /// <summary>The ambience inside a rain zone.</summary>
    public AudioClip? soundEffect;

    public bool changeClouds;
    public CloudsData? cloudsData;
    public bool spawnLightnings;
    public LightningData? lightningData;
    public bool addTornados;
    public TornadoData? tornadoData;
    public bool addFog;
    public float fogMultiplier;

    /// <summary>Percent chance that this weather follows the previous one of its set.</summary>
    public float chanceToStart;
}
