namespace Tamberlyn.Engine;

/// <summary>Base class of components that require a <see cref="RectTransform"/>.</summary>
public abstract class UiComponent : Component
{
    RectTransform? rect;

    public RectTransform Rect => rect ??= SceneObject.Transform as RectTransform
        ?? throw new InvalidOperationException($"{GetType().Name} needs an object with a rectangle, '{Name}' has none");

    /// <summary>Marks the canvas's draw list as out of date.</summary>
    protected void MarkCanvasDirty()
    {
        if (IsActiveAndEnabled)
            Rect.Canvas.OrNull()?.MarkDirty();
    }
}
