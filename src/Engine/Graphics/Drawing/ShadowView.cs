using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Builds the orthographic light view that renders the shadow map around a camera.</summary>
static class ShadowView
{
    /// <summary>Shadows fade out as the sun direction's y drops below this value.</summary>
    const float FadeHeight = 0.1f;

    /// <summary>How far towards the sun casters are included. It must reach the clouds.</summary>
    const float CasterDistance = 600;

    /// <summary>Shadow strength, 0 to 1.</summary>
    public static float Strength =>
        RenderSettings.ShadowDistance > 0 ? Math.Clamp(RenderSettings.SunDirection.Y / FadeHeight, 0, 1) * RenderSettings.ShadowStrength : 0;

    /// <summary>Width and height of the shadow map in texels.</summary>
    public static int Resolution => 1024 << Quality.Level;

    /// <summary>In world units.</summary>
    public static float TexelSize => RenderSettings.ShadowDistance * 2 / Resolution;

    public static RenderView From(Vector3 cameraPosition)
    {
        var distance = RenderSettings.ShadowDistance;
        var rotation = Matrix4x4.CreateFromQuaternion(Angles.LookRotation(-RenderSettings.SunDirection, Vector3.UnitY));
        Matrix4x4.Invert(rotation, out var toLight);
        // Snap to whole texels, or shadow edges would shimmer as the camera moves.
        var texelSize = TexelSize;
        var center = Vector3.Transform(cameraPosition, toLight);
        center = new Vector3(MathF.Round(center.X / texelSize) * texelSize, MathF.Round(center.Y / texelSize) * texelSize, center.Z);
        var view = toLight * Matrix4x4.CreateTranslation(-center) * Matrix4x4.CreateScale(1, 1, -1);
        var projection = new Matrix4x4(1 / distance, 0, 0, 0, 0, 1 / distance, 0, 0, 0, 0, -1 / CasterDistance, 0, 0, 0, 0, 1);
        // Terrain shaders cull faces that point away from the view position, so it is placed far towards the sun.
        return new RenderView(view, projection, cameraPosition + RenderSettings.SunDirection * (distance * 100), null, CameraBackground.DepthOnly, default, false);
    }
}
