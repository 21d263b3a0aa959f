namespace Tamberlyn.Game;

/// <summary>What a kind of weather is like.</summary>
public sealed partial class WeatherData : EngineObject
{
    /// <summary>What it takes from the light of the sun, 0 to 1.</summary>
    public float reducedLight;
}
