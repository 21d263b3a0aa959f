namespace Tamberlyn.World;

/// <summary>The look of falling rain, snow or sand. Loaded from assets/Data/World/Weather/Precipitation.</summary>
public sealed class PrecipitationData : EngineObject
{
    public Texture2D? texture;
    public Color color = Color.White;

    /// <summary>Width and length of a drop, in blocks. The length lies along its velocity.</summary>
    public Vector2 size = new(0.1f);

    /// <summary>The drops are not dimmed at night.</summary>
    public bool glows;

    public int dropsPerColumn = 4;

    /// <summary>Blocks per second.</summary>
    public float fallSpeed = 8;

    /// <summary>Horizontal velocity (x, z), in blocks per second.</summary>
    public Vector2 wind;

    /// <summary>A drop drifts with the wind for this long and then restarts, so that it stays near its column and out of houses.</summary>
    public float gustSeconds = 1;

    /// <summary>Amplitude of a drop's sideways swing, in blocks.</summary>
    public float sway;

    public Texture2D? splashTexture;
    public Color splashColor = Color.White;
    public float splashSize = 0.25f;
    public float splashSeconds = 0.3f;

    /// <summary>Rain has splashes and raises the zone events that play the weather's sound.</summary>
    public bool IsRain => Name.Contains("Rain", StringComparison.Ordinal);
}
