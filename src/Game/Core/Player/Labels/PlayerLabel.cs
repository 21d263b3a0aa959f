namespace Tamberlyn.Game;

/// <summary>Fades the labels over a player with their distance from the camera.</summary>
public sealed class PlayerLabel : Component
{
    // In blocks.
    const float AppearDistance = 40;
    const float FullVisionDistance = 24;

    CanvasGroup canvasGroup = null!;

    protected override void OnCreate() => canvasGroup = SceneObject.Add<CanvasGroup>();

    protected override void OnLateFrame() => canvasGroup.Alpha = Camera.Main is { } camera
        ? Math.Clamp((AppearDistance - Vector3.Distance(Transform.Position, camera.Transform.Position)) / (AppearDistance - FullVisionDistance), 0, 1)
        : 0;
}
