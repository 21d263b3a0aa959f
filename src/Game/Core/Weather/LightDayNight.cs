namespace Tamberlyn.Game;

/// <summary>The time of day.</summary>
public sealed partial class LightDayNight : Component
{
    public static LightDayNight? Instance;

    /// <summary>How bright the sun is now, 0 to 1.</summary>
    public static float sunLightValue = 1;

    /// <summary>Whole days since the world began.</summary>
    public byte daysPassed;

    /// <summary>How bright a thing in that cell looks, by the sun or by the lights around it.</summary>
    public static float GetMaxLight(Vector3Int cell)
    {
        if (LightGeneration.LightValues.Length == 0)
            return 1;
        var (sun, block) = LightProvider.GetLightNoWarn(cell.X, cell.Y, cell.Z);
        return Math.Max(LightGeneration.LightValues[block], LightGeneration.LightValues[sun] * sunLightValue);
    }
}
