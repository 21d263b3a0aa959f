namespace Tamberlyn.Game;

/// <summary>A world-space canvas that faces the main camera.</summary>
sealed class Billboard : Component
{
    const float PixelsPerBlock = 200;

    /// <summary>Within this distance, in blocks, the canvas shrinks so that it doesn't grow on the screen.</summary>
    const float FullSizeDistance = 4.5f;

    Vector3? fullScale;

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
        if (Camera.Main is not { } camera)
            return;
        Transform.Rotation = camera.Transform.Rotation;
        var distance = Vector3.Distance(Transform.Position, camera.Transform.Position);
        // The owner may have scaled the canvas after building it.
        Transform.LocalScale = (fullScale ??= Transform.LocalScale) * Math.Clamp(distance / FullSizeDistance, 0.1f, 1);
    }
}
