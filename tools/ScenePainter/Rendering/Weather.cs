/*
 * Describes the light of a scene as fixed values for sky, sun, haze and clouds. The required
 * colours have to be set for a fresh preset, while the other values fall back to defaults. Scenes
 * start from one of the presets and change single values using with, which copies the record and
 * leaves the preset as it was.
 */
using System.Numerics;
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Rendering;

/// <summary>The sky's colours and the light that falls from it.</summary>
sealed record Weather
{
    public required Vector3 Zenith { get; init; }
    public required Vector3 Horizon { get; init; }
    public required Vector3 SunLight { get; init; }
    public required Vector3 SkyLight { get; init; }

    /// <summary>Degrees: 0 looks along +z, 90 along +x; and how high the sun stands.</summary>
    public float SunAround { get; init; } = 140;
    public float SunHeight { get; init; } = 42;

    /// <summary>The distance at which things have half faded into the horizon.</summary>
    public float Haze { get; init; } = 190;

    /// <summary>Share of the sky that clouds cover.</summary>
    public float Clouds { get; init; } = 0.4f;
    public Vector3 CloudColor { get; init; } = new(1.05f);
    public bool Stars { get; init; }
    public bool ShowSun { get; init; } = true;
    public Vector3 SunColor { get; init; } = new(3f, 2.6f, 1.6f);

    /// <summary>
    /// Turns the two angles into a direction of length 1. The cosine of the height shrinks the flat
    /// part as the sun climbs: 140 and 42 degrees give about (0.48, 0.67, -0.57).
    /// </summary>
    public Vector3 ToSun
    {
        get
        {
            float around = SunAround * MathF.PI / 180, up = SunHeight * MathF.PI / 180;
            return new Vector3(MathF.Sin(around) * MathF.Cos(up), MathF.Sin(up), MathF.Cos(around) * MathF.Cos(up));
        }
    }

    public static readonly Weather Noon = new()
    {
        Zenith = Colors.Of("#4a90e0"), Horizon = Colors.Of("#bfe0f4"),
        SunLight = new Vector3(1.22f, 1.08f, 0.84f), SkyLight = new Vector3(0.44f, 0.52f, 0.68f),
    };

    public static readonly Weather Evening = new()
    {
        Zenith = Colors.Of("#4a5aa8"), Horizon = Colors.Of("#ffb77a"),
        SunLight = new Vector3(1.7f, 0.95f, 0.48f), SkyLight = new Vector3(0.42f, 0.42f, 0.62f),
        SunHeight = 14, CloudColor = Colors.Of("#ffc9a8"), Haze = 160, SunColor = new Vector3(3f, 1.9f, 0.8f),
    };

    /// <summary>
    /// Static fields are set from top to bottom, so Evening has to stand above this. What isn't
    /// named here carries over, such as Haze 160 and the sun's colour.
    /// </summary>
    public static readonly Weather Morning = Evening with
    {
        Zenith = Colors.Of("#6f9fe0"), Horizon = Colors.Of("#ffe2b8"), SunLight = new Vector3(1.6f, 1.2f, 0.74f), SkyLight = new Vector3(0.48f, 0.52f, 0.68f),
        SunHeight = 22, CloudColor = Colors.Of("#fff0dc"),
    };

    public static readonly Weather Night = new()
    {
        Zenith = Colors.Of("#0c1230"), Horizon = Colors.Of("#2c3a6c"),
        SunLight = new Vector3(0.10f, 0.13f, 0.24f), SkyLight = new Vector3(0.06f, 0.08f, 0.16f),
        Stars = true, Clouds = 0.2f, CloudColor = Colors.Of("#3a4670"), SunColor = new Vector3(0.9f, 0.95f, 1.1f), SunHeight = 30,
    };

    /// <summary>
    /// Needs Noon above it for the same reason, and keeps its sun angles.
    /// </summary>
    public static readonly Weather Snowy = Noon with
    {
        Zenith = Colors.Of("#9db6cf"), Horizon = Colors.Of("#e2ebf2"), SunLight = new Vector3(0.62f, 0.6f, 0.58f), SkyLight = new Vector3(0.5f, 0.56f, 0.68f), Clouds = 0.7f, Haze = 110, ShowSun = false,
    };
}
