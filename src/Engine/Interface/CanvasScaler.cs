using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Scales a canvas with the screen, so that a layout made for the reference resolution fits any other.</summary>
public sealed class CanvasScaler : UiComponent
{
    Vector2 referenceResolution = new(1920, 1080);
    Vector2 minSize = new(1640, 930);
    float match = 0.5f;

    public Vector2 ReferenceResolution { get => referenceResolution; set { referenceResolution = value; Apply(); } }

    /// <summary>0 scales with the screen's width, 1 with its height; values in between blend the two.</summary>
    public float Match { get => match; set { match = value; Apply(); } }

    /// <summary>In canvas units. On narrow or low screens everything gets smaller rather than cutting off windows of this size.</summary>
    public Vector2 MinSize { get => minSize; set { minSize = value; Apply(); } }

    internal float GetScaleFactor(Vector2 screen)
    {
        screen = Vector2.Max(screen, Vector2.One);
        var ratio = screen / referenceResolution;
        var largest = screen / minSize;
        return Math.Min(MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), match)), Math.Min(largest.X, largest.Y));
    }

    protected override void OnEnable() => Apply();

    void Apply()
    {
        if (IsActiveAndEnabled && SceneObject.Get<Canvas>() is { } canvas)
            canvas.FitToScreen();
    }
}
