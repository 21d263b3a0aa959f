using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The scene's lighting, sky, fog, shadow and post-processing settings.</summary>
public static class RenderSettings
{
    static float shadowDistance;

    /// <summary>Unit vector pointing towards the sun.</summary>
    public static Vector3 SunDirection { get; set; } = Vector3.Normalize(new Vector3(0.45f, 0.8f, -0.35f));

    public static Color SunColor { get; set; } = new(1, 0.96f, 0.86f);

    /// <summary>Lights faces that the sun doesn't reach.</summary>
    public static Color AmbientColor { get; set; } = new(0.66f, 0.74f, 0.88f);

    public static Color SkyColor { get; set; } = new(0.27f, 0.52f, 0.86f);

    /// <summary>Sky colour at the horizon. Fog fades distant geometry into it.</summary>
    public static Color HorizonColor { get; set; } = new(0.72f, 0.84f, 0.94f);

    public static bool Fog { get; set; } = true;

    public static float FogStart { get; set; } = 60;

    public static float FogEnd { get; set; } = 160;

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

    public static bool AmbientOcclusion { get; set; }

    public static bool Bloom { get; set; }

    public static bool DepthOfField { get; set; }

    /// <summary>Renders to a floating-point buffer when post-processing, so that bloom sees values above 1.</summary>
    public static bool Hdr { get; set; }
}
