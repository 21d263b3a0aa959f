using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The scene around a camera as the sun sees it.</summary>
static class ShadowView
{
    /// <summary>Below this height the sun only grazes the land, and shadows fade away.</summary>
    const float FadeHeight = 0.25f;

    /// <summary>How dark shadows are, 0 to 1.</summary>
    public static float Strength =>
        RenderSettings.ShadowDistance > 0 ? Math.Clamp(RenderSettings.SunDirection.Y / FadeHeight, 0, 1) : 0;

    /// <summary>Points along a side of the shadow map.</summary>
    public static int Size => 1024 << Quality.Level;

    public static View From(Vector3 eye)
    {
        var reach = RenderSettings.ShadowDistance;
        var turn = Matrix4x4.CreateFromQuaternion(Angles.Look(-RenderSettings.SunDirection, Vector3.UnitY));
        Matrix4x4.Invert(turn, out var toLight);
        // Whole steps of the map: otherwise the edges of shadows would crawl while the camera moves.
        var step = reach * 2 / Size;
        var center = Vector3.Transform(eye, toLight);
        center = new Vector3(MathF.Round(center.X / step) * step, MathF.Round(center.Y / step) * step, center.Z);
        var view = toLight * Matrix4x4.CreateTranslation(-center) * Matrix4x4.CreateScale(1, 1, -1);
        // What stands outside of the reach towards the sun still throws shadows into it.
        var depth = reach * 2;
        var projection = new Matrix4x4(1 / reach, 0, 0, 0, 0, 1 / reach, 0, 0, 0, 0, -1 / depth, 0, 0, 0, 0, 1);
        // Shaders leave out what turns its back to the eye, which is the sun here.
        return new View(view, projection, eye + RenderSettings.SunDirection * (reach * 100), null, CameraBackground.DepthOnly, default, false);
    }
}
