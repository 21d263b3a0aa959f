namespace Tamberlyn.Game;

/// <summary>Keeps a UI rectangle over an object of the 3D scene, at every window size.</summary>
sealed class StageOverlay : Component
{
    Transform? anchor;
    Vector2 size;

    /// <param name="target">The middle of the object's base.</param>
    /// <param name="targetSize">Width and height in blocks.</param>
    public void Follow(Transform target, Vector2 targetSize) => (anchor, size) = (target, targetSize);

    protected override void OnLateFrame()
    {
        if (anchor is null || Camera.Main.OrNull() is not { } camera)
            return;
        var halfWidth = camera.Transform.Right * (size.X / 2);
        var rect = (RectTransform)Transform;
        rect.Anchor(Project(anchor.Position - halfWidth), Project(anchor.Position + halfWidth + Vector3.UnitY * size.Y));
        rect.SizeDelta = rect.AnchoredPosition = Vector2.Zero;

        Vector2 Project(Vector3 position) => camera.WorldToViewport(position).AsVector2();
    }
}
