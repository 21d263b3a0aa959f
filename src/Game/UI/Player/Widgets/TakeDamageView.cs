/*
 * Draws a red overlay whose opacity follows the time left until endTime. Blink sets that time and
 * activates the canvas, and OnLateFrame fades it and deactivates it at the end.
 */
namespace Tamberlyn.Game;

/// <summary>A red flash when the player is hurt, over the whole view and any open window.</summary>
public sealed class TakeDamageView : Component
{
    const float FadeSeconds = 1;
    const float MaxAlpha = 0.4f;

    Image overlay = null!;
    float endTime;

    public static TakeDamageView Build()
    {
        var canvas = Ui.Canvas(nameof(TakeDamageView), CanvasOrder.HitFlash);
        canvas.AcceptsPointerInput = false;
        var view = canvas.SceneObject.Add<TakeDamageView>();
        view.overlay = Ui.Image(canvas.Transform, null);
        view.Hide();
        return view;
    }

    public void Blink()
    {
        endTime = Time.UnscaledNow + FadeSeconds;
        SceneObject.SetActive(true);
    }

    protected override void OnLateFrame()
    {
        // Falls linearly from 0.4; with half a second left it is 0.2.
        overlay.Color = new Color(0.9f, 0.05f, 0.05f, MaxAlpha * Math.Max(endTime - Time.UnscaledNow, 0) / FadeSeconds);
        SceneObject.SetActive(Time.UnscaledNow < endTime);
    }
}
