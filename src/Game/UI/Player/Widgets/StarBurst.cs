/*
 * Animates a fan of stars from elapsed unscaled time. Build creates the stars once and hides them,
 * Play restarts the clock and shows them, and OnLateFrame places and fades them until the time is
 * up.
 */
namespace Tamberlyn.Game;

/// <summary>Stars that fly upwards from the center of the parent and fade.</summary>
public sealed class StarBurst : Component
{
    const int StarCount = 13;
    const float DurationSeconds = 1.4f;
    const float Radius = 190;

    readonly Image[] stars = new Image[StarCount];
    float startTime;

    public static StarBurst Build(Transform parent)
    {
        var burst = Ui.Rect(parent, nameof(StarBurst)).SceneObject.Add<StarBurst>();
        for (var i = 0; i < StarCount; i++)
            burst.stars[i] = Ui.Icon(burst.Transform, Theme.Current.Sprite("star"), i % 2 == 0 ? 36 : 24);
        burst.Hide();
        return burst;
    }

    public void Play()
    {
        startTime = Time.UnscaledNow;
        this.Show();
    }

    protected override void OnLateFrame()
    {
        var progress = Math.Min((Time.UnscaledNow - startTime) / DurationSeconds, 1);
        // Fast at first, then slowing: at half time the stars have covered 1 - 0.5³ = 0.875 of
        // their way.
        var distance = Radius * (1 - MathF.Pow(1 - progress, 3));
        for (var i = 0; i < StarCount; i++)
        {
            // Angles span half a circle: star 0 goes right, star 6 straight up, star 12 left.
            var (sin, cos) = MathF.SinCos(MathF.PI * i / (StarCount - 1));
            stars[i].Rect.AnchoredPosition = new Vector2(cos, sin) * distance * (i % 2 == 0 ? 1 : 0.65f);
            stars[i].Color = Theme.Current.gold.WithAlpha(1 - progress * progress);
        }
        SceneObject.SetActive(progress < 1);
    }
}
