/*
 * Drives a HUD image from the portrait camera; AddAnimationOverlay must run before
 * UpdateAnimationCamera, which uses the overlay's active flag as its record of what is shown.
 */
namespace Tamberlyn.Game;

/// <summary>Shows a first-person player their own emote, in a corner of the screen.</summary>
public sealed partial class PlayerEntity
{
    public PortraitCamera? animationCamera;

    RawImage? animationOverlay;
    /// <summary>
    /// A moment on the Time.Now clock, not a duration.
    /// </summary>
    float animationCameraEndTime;

    void AddAnimationOverlay(Transform hud)
    {
        animationOverlay = Ui.Rect(hud, "AnimationOverlay").Pin(new(0, 0.5f), new(20, 0), new(440)).SceneObject.Add<RawImage>();
        animationOverlay.RaycastTarget = false;
        animationOverlay.Transform.SiblingIndex = 0;
        animationOverlay.SceneObject.SetActive(false);
    }

    void UpdateAnimationCamera()
    {
        // Leaving first person or dying hides the overlay before its end time.
        var isShown = viewState == PlayerViewState.First && Time.Now < animationCameraEndTime && !isNetDied;
        // Show and Hide run only when the state changes.
        if (isShown == animationOverlay!.SceneObject.ActiveSelf)
            return;
        animationOverlay.SceneObject.SetActive(isShown);
        if (isShown)
            animationOverlay.Texture = animationCamera!.Show();
        else
            animationCamera!.Hide();
    }
}
