using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Scales a canvas with the screen, so that a layout made for the reference resolution fits any other.</summary>
public sealed class CanvasScaler : UiComponent
{
    /// <summary>0 scales with the screen's width, 1 with its height; values in between blend the two.</summary>
    const float Match = 0.5f;

    static readonly Vector2 referenceResolution = new(1920, 1080);

    /// <summary>In canvas units. On narrow or low screens everything gets smaller rather than cutting off windows of this size.</summary>
    static readonly Vector2 minSize = new(1640, 930);

    internal static float GetScaleFactor(Vector2 screen)
    {
        screen = Vector2.Max(screen, Vector2.One);
        var ratio = screen / referenceResolution;
        var largest = screen / minSize;
        return Math.Min(MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), Match)), Math.Min(largest.X, largest.Y));
    }

    protected override void OnEnable() => Apply();

    void Apply()
    {
        if (IsActiveAndEnabled && SceneObject.Get<Canvas>() is { } canvas)
            canvas.FitToScreen();
    }
}
