using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Scales a canvas with the screen, so that a layout made for the reference resolution fits any other.</summary>
public sealed class CanvasScaler : UiComponent
{
    Vector2 referenceResolution = new(1920, 1080);
    float match = 0.5f;

    public Vector2 ReferenceResolution { get => referenceResolution; set { referenceResolution = value; Apply(); } }

    /// <summary>0 scales with the screen's width, 1 with its height; values in between blend the two.</summary>
    public float Match { get => match; set { match = value; Apply(); } }

    internal float GetScaleFactor(Vector2 screen)
    {
        var ratio = Vector2.Max(screen, Vector2.One) / referenceResolution;
        return MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), match));
    }

    protected override void OnEnable() => Apply();

    void Apply()
    {
        if (IsActiveAndEnabled && SceneObject.Get<Canvas>() is { } canvas)
            canvas.FitToScreen();
    }
}
