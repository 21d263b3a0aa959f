namespace Tamberlyn.Engine;

/// <summary>Base of the components that live on an object with a rectangle.</summary>
public abstract class InterfaceComponent : Component
{
    RectTransform? rect;

    public RectTransform Rect => rect ??= SceneObject.Transform as RectTransform
        ?? throw new InvalidOperationException($"{GetType().Name} needs an object with a rectangle, '{Name}' has none");

    /// <summary>The picture of the canvas is no longer right.</summary>
    protected void MarkCanvas()
    {
        if (IsActiveAndEnabled)
            Rect.Canvas.OrNull()?.MarkChanged();
    }
}
