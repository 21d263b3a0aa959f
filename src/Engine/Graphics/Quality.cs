namespace Tamberlyn.Engine;

/// <summary>The graphics quality level.</summary>
public static class Quality
{
    public static readonly IReadOnlyList<string> Names = ["Low", "Medium", "High"];

    static int level = 1;

    /// <summary>0 is the lowest quality. Out-of-range values are clamped.</summary>
    public static int Level
    {
        get => level;
        set
        {
            level = Math.Clamp(value, 0, Names.Count - 1);
            ShaderGlobals.SetKeyword("SOFT_PARTICLES", level > 0);
        }
    }

    /// <summary>
    /// Samples along the slope of a surface, which keep the ground sharp towards the horizon and stop it from shimmering. Without a graphics
    /// card, 4 of them already halve the frame rate.
    /// </summary>
    public static int Anisotropy => level == 2 ? 16 : 1;

    /// <summary>Scales how many particles an effect emits.</summary>
    public static float ParticleDensity => level switch { 0 => 0.5f, 1 => 1, _ => 1.5f };

    /// <summary>Samples per pixel for smooth edges at a level. They take effect when the window opens.</summary>
    public static int GetSampleCount(int level) => level == 2 ? 4 : 0;
}
