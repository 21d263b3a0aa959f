/*
 * Moves the StateTint of graphics to a target colour over a set time, keeping at most one fade per
 * graphic in a shared list. Start adds or replaces a fade, and Update has to run regularly to
 * advance the fades and drop finished ones.
 */
namespace Tamberlyn.Engine;

/// <summary>Animates state tints. Uses unscaled time, so fades also run while the game is paused.</summary>
static class TintFades
{
    record struct Fade(Graphic Graphic, Color From, Color To, float DurationSeconds, float ElapsedSeconds);

    static readonly List<Fade> fades = [];

    public static void Start(Graphic graphic, Color to, float seconds)
    {
        // A replaced fade stops where it is, and the new one starts from that tint.
        fades.RemoveAll(fade => fade.Graphic == graphic);
        if (seconds <= 0 || !graphic.IsActiveAndEnabled)
            graphic.StateTint = to;
        else if (graphic.StateTint != to)
            fades.Add(new(graphic, graphic.StateTint, to, seconds, 0));
    }

    public static void Update()
    {
        // Runs backwards, so that RemoveAt doesn't make the loop skip an entry.
        for (var i = fades.Count - 1; i >= 0; i--)
        {
            var fade = fades[i];
            // This changes a copy of the struct, so it must be stored back below.
            fade.ElapsedSeconds += Time.UnscaledDelta;
            if (fade.Graphic.Exists())
                fade.Graphic.StateTint = Color.Lerp(fade.From, fade.To, fade.ElapsedSeconds / fade.DurationSeconds);
            if (fade.ElapsedSeconds >= fade.DurationSeconds || !fade.Graphic.Exists())
                fades.RemoveAt(i);
            else
                fades[i] = fade;
        }
    }

    public static void Clear() => fades.Clear();
}
