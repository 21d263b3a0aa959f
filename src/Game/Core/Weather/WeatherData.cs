namespace Tamberlyn.Game;

/// <summary>Definition of a weather type.</summary>
public sealed partial class WeatherData : EngineObject
{
    /// <summary>How much it dims the sunlight, 0 to 1.</summary>
    public float reducedLight;
}
