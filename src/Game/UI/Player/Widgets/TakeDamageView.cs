namespace Tamberlyn.Game;

/// <summary>A red flash over the whole view when the player is hurt.</summary>
public sealed class TakeDamageView : Component
{
    const float FadeSeconds = 0.35f;
    const float MaxAlpha = 0.3f;

    Image overlay = null!;
    float endTime;

    public static TakeDamageView Build(Transform parent)
    {
        var overlay = HudStyle.Overlay(parent, nameof(TakeDamageView), default);
        var view = overlay.SceneObject.Add<TakeDamageView>();
        view.overlay = overlay;
        return view;
    }

    public void Blink()
    {
        endTime = Time.UnscaledNow + FadeSeconds;
        SceneObject.SetActive(true);
    }

    protected override void OnLateFrame()
    {
        overlay.Color = new Color(0.9f, 0.05f, 0.05f, MaxAlpha * Math.Max(endTime - Time.UnscaledNow, 0) / FadeSeconds);
        SceneObject.SetActive(Time.UnscaledNow < endTime);
    }
}
