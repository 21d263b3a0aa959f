namespace Tamberlyn.Game;

/// <summary>Fades the labels over a player with their distance from the camera.</summary>
public sealed class PlayerLabel : Component
{
    CanvasGroup canvasGroup = null!;

    // In blocks.
    public float AppearDistance { get; set; } = 40;
    public float FullVisionDistance { get; set; } = 24;

    protected override void OnCreate() => canvasGroup = SceneObject.Add<CanvasGroup>();

    protected override void OnLateFrame() => canvasGroup.Alpha = Camera.Main is { } camera
        ? Math.Clamp((AppearDistance - Vector3.Distance(Transform.Position, camera.Transform.Position)) / (AppearDistance - FullVisionDistance), 0, 1)
        : 0;
}
