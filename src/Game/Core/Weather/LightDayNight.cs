namespace Tamberlyn.Game;

/// <summary>The time of day.</summary>
public sealed partial class LightDayNight : Component
{
    public static LightDayNight? Instance;

    /// <summary>Whole days since the world began.</summary>
    public byte daysPassed;
}
