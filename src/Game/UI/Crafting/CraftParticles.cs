/*
 * Throws copies of one icon up in a fan and lets them fall and fade. Play restarts the burst and
 * activates the object; OnLateFrame works out each position from the elapsed time and finally
 * deactivates it.
 */
namespace Tamberlyn.Game;

/// <summary>A burst of small copies of the product's icon.</summary>
public sealed class CraftParticles : Component
{
    const int Count = 7;
    const float Seconds = 0.6f, Speed = 330, Gravity = 900, Size = 36;

    readonly List<Image> images = [];
    float startTime;

    public void Play(Sprite? icon)
    {
        while (images.Count < Count)
            images.Add(Ui.Icon(Transform, null, Size));
        foreach (var image in images)
            image.Sprite = icon;
        startTime = Time.UnscaledNow;
        SceneObject.SetActive(true);
    }

    protected override void OnLateFrame()
    {
        var time = Time.UnscaledNow - startTime;
        for (var i = 0; i < images.Count; i++)
        {
            // Seven angles from -1.26 to 1.26 radians; the fourth image, at 0, flies straight up.
            var (sin, cos) = MathF.SinCos((i - Count / 2) * 0.42f);
            images[i].Rect.AnchoredPosition = new Vector2(sin, cos) * Speed * time - new Vector2(0, Gravity * time * time / 2);
            // Opacity is 0.75 after 0.3 seconds; Max covers a frame that lands past the end.
            images[i].Color = Color.White.WithAlpha(Math.Max(0, 1 - time * time / (Seconds * Seconds)));
        }
        if (time >= Seconds)
            SceneObject.SetActive(false);
    }
}
