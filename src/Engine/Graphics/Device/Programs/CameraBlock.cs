using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>The uniform block shared by all shaders. The layout must match Common.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
struct CameraBlock
{
    public Matrix4x4 ViewProjection;

    /// <summary>Clip space to world-space view directions.</summary>
    public Matrix4x4 ClipToDirection;

    /// <summary>xyz: camera position. w: time in seconds.</summary>
    public Vector4 Eye;

    public Vector4 SunDirection;
    public Vector4 SunColor;
    public Vector4 AmbientColor;
    public Vector4 SkyColor;
    public Vector4 HorizonColor;

    /// <summary>Fog start, 1 / fog range, viewport width and height.</summary>
    public Vector4 FogAndSize;

    /// <summary>The camera's right and up axes, for billboards.</summary>
    public Vector4 Right;

    public Vector4 Up;

    /// <summary>World space to the shadow map's clip space.</summary>
    public Matrix4x4 ToShadow;

    /// <summary>x: shadow strength. y: size of a shadow map texel in world units. z: the same in UV space.</summary>
    public Vector4 Shadow;

    public Vector4 GlowDirection;
    public Vector4 GlowColor;

    /// <summary>xy: the projection's M33 and M43, which linearize depth. z: height of a pixel at distance 1.</summary>
    public Vector4 Depth;

    public static CameraBlock From(in RenderView view, int width, int height, in Matrix4x4 toShadow, float shadowStrength)
    {
        var rotation = view.WorldToCamera;
        rotation.Translation = Vector3.Zero;
        Matrix4x4.Invert(rotation * view.Projection, out var toDirection);
        // The shadow map's view is orthographic and starts far away, so distances from its position mean nothing.
        var isShadowPass = view is { Background: CameraBackground.DepthOnly, Projection.M34: 0 };
        var fog = RenderSettings.Fog && !isShadowPass ? (RenderSettings.FogStart, 1 / Math.Max(RenderSettings.FogEnd - RenderSettings.FogStart, 0.01f)) : (1e9f, 0f);
        return new CameraBlock
        {
            ViewProjection = view.WorldToCamera * view.Projection,
            ClipToDirection = toDirection,
            // Time wraps every hour to keep float precision; shaders use it only for periodic motion.
            Eye = new Vector4(view.Position, (float)(Time.NowExact % 3600)),
            SunDirection = new Vector4(RenderSettings.SunDirection, 0),
            SunColor = RenderSettings.SunColor.ToVector(),
            AmbientColor = RenderSettings.AmbientColor.ToVector(),
            SkyColor = RenderSettings.SkyColor.ToVector(),
            HorizonColor = RenderSettings.HorizonColor.ToVector(),
            FogAndSize = new Vector4(fog.Item1, fog.Item2, width, height),
            Right = new Vector4(rotation.M11, rotation.M21, rotation.M31, 0),
            Up = new Vector4(rotation.M12, rotation.M22, rotation.M32, 0),
            ToShadow = toShadow,
            Shadow = new Vector4(shadowStrength, ShadowView.TexelSize, 1f / ShadowView.Resolution, 0),
            GlowDirection = new Vector4(RenderSettings.GlowDirection, 0),
            GlowColor = RenderSettings.GlowColor.ToVector(),
            Depth = new Vector4(view.Projection.M33, view.Projection.M43, 2 / (view.Projection.M22 * height), 0),
        };
    }
}
