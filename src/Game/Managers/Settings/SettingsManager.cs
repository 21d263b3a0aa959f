namespace Tamberlyn.Game;

/// <summary>What the player chose in the settings window.</summary>
public static partial class SettingsManager
{
    /// <summary>Graphics quality, 0 to 2.</summary>
    public static int Quality { get; set; } = 1;

    /// <summary>How many chunks the player sees.</summary>
    public static float ViewDistance { get; set; } = 8;
    public static bool IsShadowsEnabled { get; set; }
    public static bool IsCloudShadowsEnabled { get; set; }
}
