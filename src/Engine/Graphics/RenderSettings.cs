using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The scene's lighting, sky, fog, shadow and post-processing settings.</summary>
public static class RenderSettings
{
    static float shadowDistance;

    static RenderSettings() => ResetEnvironment();

    /// <summary>Unit vector pointing towards the sun.</summary>
    public static Vector3 SunDirection { get; set; }

    public static Color SunColor { get; set; }

    /// <summary>Lights faces that the sun doesn't reach.</summary>
    public static Color AmbientColor { get; set; }

    public static Color SkyColor { get; set; }

    /// <summary>Sky color at the horizon. Fog fades distant geometry into it.</summary>
    public static Color HorizonColor { get; set; }

    /// <summary>Unit vector towards the centre of the sky's glow. Unlike <see cref="SunDirection"/>, it may point below the horizon.</summary>
    public static Vector3 GlowDirection { get; set; }

    /// <summary>Added to the sky and fog around <see cref="GlowDirection"/>, most strongly near the horizon. Alpha scales the glints on water.</summary>
    public static Color GlowColor { get; set; }

    public static bool Fog { get; set; }

    public static float FogStart { get; set; }

    public static float FogEnd { get; set; }

    /// <summary>How far from the camera shadows are drawn; 0 for none.</summary>
    public static float ShadowDistance
    {
        get => shadowDistance;
        set
        {
            shadowDistance = value;
            ShaderGlobals.SetKeyword("SHADOWS", value > 0);
        }
    }

    /// <summary>0 to 1; lower under an overcast sky.</summary>
    public static float ShadowStrength { get; set; }

    public static bool AmbientOcclusion { get; set; }

    public static bool Bloom { get; set; }

    public static bool DepthOfField { get; set; }

    /// <summary>Renders to a floating-point buffer when post-processing, so that bloom sees values above 1.</summary>
    public static bool Hdr { get; set; }

    /// <summary>Restores the default daylight, sky and fog.</summary>
    public static void ResetEnvironment()
    {
        SunDirection = Vector3.Normalize(new Vector3(0.45f, 0.8f, -0.35f));
        (SunColor, AmbientColor) = (new(1, 0.96f, 0.86f), new(0.66f, 0.74f, 0.88f));
        (SkyColor, HorizonColor) = (new(0.27f, 0.52f, 0.86f), new(0.72f, 0.84f, 0.94f));
        (GlowDirection, GlowColor) = (Vector3.UnitY, Color.Black);
        (Fog, FogStart, FogEnd) = (true, 60, 160);
        ShadowStrength = 1;
    }
}
