namespace Tamberlyn.Game;

/// <summary>Shows a first-person player their own emote, in a corner of the screen.</summary>
sealed class EmotePortrait
{
    readonly RawImage overlay;
    readonly PortraitCamera camera;
    float endTime;

    public EmotePortrait(Transform hud, PortraitCamera camera)
    {
        this.camera = camera;
        overlay = Ui.Rect(hud, "AnimationOverlay").Pin(new(0, 0.5f), new(20, 0), new(440)).SceneObject.Add<RawImage>();
        overlay.RaycastTarget = false;
        overlay.Transform.SiblingIndex = 0;
        overlay.SceneObject.SetActive(false);
    }

    /// <summary>The portrait appears at the next <see cref="Update"/>.</summary>
    public void ShowFor(float seconds) => endTime = Time.Now + seconds;

    /// <summary>Called once per frame.</summary>
    public void Update(bool isAllowed)
    {
        var isShown = isAllowed && Time.Now < endTime;
        if (isShown == overlay.SceneObject.ActiveSelf)
            return;
        overlay.SceneObject.SetActive(isShown);
        if (isShown)
            overlay.Texture = camera.Show();
        else
            camera.Hide();
    }
}
