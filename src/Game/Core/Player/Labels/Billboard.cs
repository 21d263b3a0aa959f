namespace Tamberlyn.Game;

/// <summary>A world-space canvas that faces the main camera.</summary>
sealed class Billboard : Component
{
    const float PixelsPerBlock = 200;

    /// <summary>Builds the canvas, hidden. Its content grows upwards from the given height.</summary>
    public static RectTransform Build(string name, Transform parent, float height, Vector2 size)
    {
        var rect = Ui.Rect(parent, name);
        rect.SceneObject.SetActive(false);
        var canvas = rect.SceneObject.Add<Canvas>();
        (canvas.Overlay, canvas.AcceptsPointerInput) = (false, false);
        (rect.Pivot, rect.SizeDelta) = (new(0.5f, 0), size);
        (rect.LocalPosition, rect.LocalScale) = (new(0, height, 0), new(1 / PixelsPerBlock));
        rect.SceneObject.Add<Billboard>();
        return rect;
    }

    protected override void OnLateFrame()
    {
        if (Camera.Main is { } camera)
            Transform.Rotation = camera.Transform.Rotation;
    }
}
