namespace Tamberlyn.Game;

/// <summary>What a kind of weather is like.</summary>
public sealed partial class WeatherData : EngineObject;
