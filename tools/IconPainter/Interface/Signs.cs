/*
 * Draws the one-colour signs for buttons and adds them to the catalog in AddTo. Line signs are
 * given as a path and a width, which Add turns into an outline; filled ones are built by joining
 * and cutting shapes. Both end in Solid, which paints them alike, so a change of style belongs
 * there. Coordinates lie on a grid of 24 with its centre at 12, 12. Star also serves the
 * experience sprite in Meters.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;
using Tamberlyn.Tools.IconPainter.Items;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;
using static Tamberlyn.Tools.IconPainter.Interface.Skin;

namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>The small signs on buttons, all in the same pale ink, 24 pixels wide.</summary>
static class Signs
{
    const int Size = 24;

    public static void AddTo(SpriteCatalog catalog)
    {
        Add("arrowLeft", "M15 5 L8 12 L15 19", 3.4f);
        Add("arrowRight", "M9 5 L16 12 L9 19", 3.4f);
        Add("arrowUp", "M5 15 L12 8 L19 15", 3.4f);
        Add("arrowDown", "M5 9 L12 16 L19 9", 3.4f);
        Add("close", "M6 6 L18 18 M18 6 L6 18", 3.6f);
        Add("plus", "M12 5 L12 19 M5 12 L19 12", 3.6f);
        Add("minus", "M5 12 L19 12", 3.6f);
        Add("check", "M5 12 L10 17 L19 7", 3.6f);
        Add("menu", "M5 6.5 L19 6.5 M5 12 L19 12 M5 17.5 L19 17.5", 2.6f);
        Add("pause", "M8.5 6 L8.5 18 M15.5 6 L15.5 18", 3.6f);
        Add("reload", "M18 8 A7.4 7.4 0 1 0 19 14 M18.6 3.6 L18.6 8.6 L13.6 8.6", 2.4f);
        // The same path as reload, drawn thicker.
        Add("rotateRight", "M18 8 A7.4 7.4 0 1 0 19 14 M18.6 3.6 L18.6 8.6 L13.6 8.6", 3);
        // The mirror image of rotateRight: each x becomes 24 - x, so 18 turns into 6, and the
        // arc's sweep flag changes from 0 to 1.
        Add("rotateLeft", "M6 8 A7.4 7.4 0 1 1 5 14 M5.4 3.6 L5.4 8.6 L10.4 8.6", 3);
        Add("swap", "M4 8.5 L18 8.5 L14.6 5 M20 15.5 L6 15.5 L9.4 19", 2.4f);
        Add("undo", "M6 8 L14 8 C21 8 21 18 14 18 L9 18 M9.6 4 L5.6 8 L9.6 12", 2.4f);
        Add("copy", "M9 9 L19 9 L19 20 L9 20 Z M6 15 L5 15 L5 4 L15 4 L15 6", 2);
        // The arc ends at 15.99, 9.8, a hair away from its start, because an arc that ends exactly
        // where it starts is not drawn at all.
        Add("search", "M16 10 A5.6 5.6 0 1 1 15.99 9.8 M15 15 L20 20", 2.6f);
        Add("download", "M12 4 L12 14 M7.6 10 L12 14.4 L16.4 10 M4.6 16 L4.6 19.6 L19.4 19.6 L19.4 16", 2.4f);
        Add("upload", "M12 15 L12 5 M7.6 9 L12 4.6 L16.4 9 M4.6 16 L4.6 19.6 L19.4 19.6 L19.4 16", 2.4f);

        Solid("play", Poly(7, 4, 20, 12, 7, 20));
        Solid("stop", Box(6, 6, 12, 12, 1));
        Solid("gear", Gear());
        Solid("home", Path("M12 3 L21.4 12 L18.6 12 L18.6 20 L14 20 L14 14.4 L10 14.4 L10 20 L5.4 20 L5.4 12 L2.6 12 Z"));
        Solid("person", Disc(12, 8, 4.4f).With(Path("M4 20.6 C4 15 8 13.6 12 13.6 C16 13.6 20 15 20 20.6 Z")));
        Solid("people", Disc(8, 9, 3.4f).With(Disc(16.6f, 9, 3.4f)).With(Path("M2 19.6 C2 15 5 13.6 8 13.6 C10.4 13.6 11.6 14.4 12.3 15.4 C13 14.4 14.4 13.6 16.6 13.6 C20 13.6 22.4 15 22.4 19.6 Z")));
        Solid("bag", Path("M5 9 L19 9 L20.4 20.4 L3.6 20.4 Z").With(Stroke(2, "M8.6 11 L8.6 7 C8.6 3 15.4 3 15.4 7 L15.4 11")));
        Solid("cart", Path("M6 7 L21 7 L18.6 14.6 L8.4 14.6 Z").With(Stroke(2, "M2.6 4 L5 4 L8.4 15 L18.4 16")).With(Disc(9.6f, 19, 1.9f)).With(Disc(17.4f, 19, 1.9f)));
        Solid("chat", Path("M4 5 L20 5 L20 16 L12 16 L7.4 20.4 L7.4 16 L4 16 Z").Without(Box(7, 8, 10, 1.6f)).Without(Box(7, 11.4f, 7, 1.6f)));
        Solid("bell", Path("M12 3 C16.6 3.6 18 7 18 11 L20 16.6 L4 16.6 L6 11 C6 7 7.4 3.6 12 3 Z").With(Disc(12, 18.4f, 2.2f)));
        Solid("star", Star(12, 12.6f, 9.6f, 4.2f));
        Solid("pencil", Path("M4 20 L5.4 15 L16 4.4 L19.6 8 L9 18.6 Z").Without(Stroke(1, "M13.4 6.4 L17.6 10.6")));
        // The grooves are cut from the bin before the lid and its grip are joined on.
        Solid("trash", Path("M6 8.4 L18 8.4 L17 21 L7 21 Z").Without(Box(9.4f, 11, 1.4f, 7)).Without(Box(13.2f, 11, 1.4f, 7)).With(Box(4.6f, 5, 14.8f, 2, 0.5f)).With(Box(9.4f, 3, 5.2f, 3, 0.5f)));
        // The keyhole is cut last, after the shackle is joined. The body is repeated in unlock, so
        // change both to keep them matching.
        Solid("lock", Box(5, 10.4f, 14, 10, 1.4f).With(Stroke(2.6f, "M8.2 11 L8.2 8 C8.2 3.4 15.8 3.4 15.8 8 L15.8 11")).Without(Disc(12, 14.4f, 1.5f)).Without(Box(11.3f, 14.6f, 1.5f, 3.4f)));
        Solid("unlock", Box(5, 10.4f, 14, 10, 1.4f).With(Stroke(2.6f, "M8.2 11 L8.2 7 C8.2 2.4 15 2.4 15.8 6")).Without(Disc(12, 15, 1.5f)));
        Solid("info", Box(10.4f, 10, 3.4f, 10, 0.6f).With(Disc(12.1f, 5.8f, 2.1f)));
        Solid("warning", Path("M12 3 L22 20.4 L2 20.4 Z").Without(Box(11, 9, 2, 6)).Without(Box(11, 16.4f, 2, 2)));
        Solid("sound", Path("M3.6 9 L7.6 9 L12.6 4.6 L12.6 19.4 L7.6 15 L3.6 15 Z").With(Stroke(2, "M15.6 9 C17 11 17 13 15.6 15 M18.4 6.4 C21.4 10 21.4 14 18.4 17.6")));
        // The loudspeaker is the same outline as in sound; keep the two alike.
        Solid("soundOff", Path("M3.6 9 L7.6 9 L12.6 4.6 L12.6 19.4 L7.6 15 L3.6 15 Z").With(Stroke(2, "M15.6 9.4 L20.8 14.6 M20.8 9.4 L15.6 14.6")));
        // Kept in a variable because two signs start from it. With and Without must therefore give
        // a new path and leave this one as it is.
        var microphone = Box(8.6f, 2.6f, 6.8f, 11.4f, 3.4f).With(Stroke(1.8f, "M5.6 11 C5.6 19 18.4 19 18.4 11 M12 17.4 L12 20.6 M8.6 20.6 L15.4 20.6"));
        Solid("microphone", microphone);
        // A strip 4.4 wide is cut out before the 2 wide bar is laid into it, which leaves a gap of
        // 1.2 on either side. Without the gap the bar would melt into the microphone.
        Solid("microphoneOff", microphone.Without(Stroke(4.4f, "M4 4 L20 20")).With(Stroke(2, "M4 4 L20 20")));
        Solid("music", Stroke(2.2f, "M9 17 L9 5.6 L19 4 L19 15").With(Oval(6.8f, 17.6f, 3, 2.4f)).With(Oval(16.8f, 15.6f, 3, 2.4f)));
        Solid("screen", Box(3, 4, 18, 12.6f, 1).Without(Box(5, 6, 14, 8.6f)).With(Box(10, 16, 4, 3)).With(Box(7, 18.6f, 10, 2)));
        Solid("gamepad", Path("M7 7 L17 7 C21 7 22 17 20.4 18.4 C18.6 19.6 17 16 15.4 15 L8.6 15 C7 16 5.4 19.6 3.6 18.4 C2 17 3 7 7 7 Z").Without(Box(7, 9.4f, 1.8f, 4.6f)).Without(Box(5.6f, 10.8f, 4.6f, 1.8f)).Without(Disc(16.4f, 11.6f, 1.4f)));
        Solid("globe", Disc(12, 12, 9.2f).Without(Stroke(1.2f, "M3 12 L21 12 M12 3 C7 8 7 16 12 21 M12 3 C17 8 17 16 12 21")));
        Solid("gift", Box(4.4f, 12, 15.2f, 9).With(Box(3, 7.6f, 18, 3.6f)).Without(Box(11, 7, 2, 14)).With(Stroke(1.8f, "M12 7 C9 7 6.6 6 7.6 4 C9 2.4 11.4 4.4 12 7 C12.6 4.4 15 2.4 16.4 4 C17.4 6 15 7 12 7")));
        Solid("hammer", Box(4, 4, 13, 6, 1).With(Stroke(3, "M10.4 9 L10.4 20")).Turned(35, 12, 12));
        Solid("cube", Poly(12, 2.6f, 21, 7.4f, 21, 16.8f, 12, 21.6f, 3, 16.8f, 3, 7.4f).Without(Stroke(1.3f, "M3.6 7.6 L12 12 L20.4 7.6 M12 12 L12 21")));
        Solid("hand", Path("M7 11 L7 6.4 C7 5 9 5 9.2 6.4 L9.6 10 L9.8 4.4 C10 3 12 3 12.2 4.4 L12.4 10 L13.2 5 C13.4 3.8 15.4 4 15.4 5.4 L15.2 11 L16.4 8 C17 6.8 18.8 7.4 18.6 8.8 L17.6 16 C17 19.6 15 21 12.4 21 C9 21 7.6 19.6 6 16.6 L3.8 13 C3.4 11.6 5 11 6 12 Z"));
        // Cutting a disc of 4 and putting back one of 2.2 leaves an open ring 1.8 wide around the
        // lens.
        Solid("camera", Box(3, 7, 18, 12.6f, 1.4f).With(Box(8, 4.6f, 8, 4, 1)).Without(Disc(12, 13, 4)).With(Disc(12, 13, 2.2f)));
        // The tip lies at -0.6, above the grid, and comes inside only through the turn towards a
        // corner.
        Solid("sword", Path("M10 14.6 L10 2 L12 -0.6 L14 2 L14 14.6 Z").With(Box(7, 14.6f, 10, 2.6f)).With(Box(10.6f, 16, 2.8f, 7)).Turned(45, 12, 12));

        void Add(string name, string path, float width) => Solid(name, Stroke(width, path));

        // The glaze covers what the shape does not share with a copy of itself moved right by 0.7
        // and down by 1. That is a thin sliver along its upper and left edges, raised by one tone
        // as a highlight.
        void Solid(string name, SKPath shape) => catalog.Add(name, Size, Size, s => s.Part(shape, Cream, Form.Flat.Lit(0.05f)).Glaze(shape.Without(shape.Moved(0.7f, 1)), 1));
    }

    /// <summary>
    /// Builds a star from corners that lie by turns on the outer and the inner radius. With 5
    /// points these are 10 corners, or 20 numbers, as x and y follow each other in one array.
    /// </summary>
    public static SKPath Star(float x, float y, float outer, float inner, int points = 5)
    {
        var corners = new float[points * 4];
        for (int i = 0; i < points * 2; i++)
        {
            // The -0.5 starts at a quarter turn back, which is straight up as y grows downwards.
            // With 5 points each step is 36 degrees: the first corner is at x, y - outer, the next
            // at -54 degrees on the inner radius. The cast to float is needed, since whole-number
            // division would give 0 for the first five.
            float angle = MathF.PI * (i / (float)points - 0.5f), radius = i % 2 == 0 ? outer : inner;
            corners[i * 2] = x + MathF.Cos(angle) * radius;
            corners[i * 2 + 1] = y + MathF.Sin(angle) * radius;
        }
        return Poly(corners);
    }

    static SKPath Gear()
    {
        var gear = Disc(12, 12, 7);
        // Each bar crosses the whole disc and makes two opposite teeth, so four bars at 0, 45, 90
        // and 135 degrees give eight. They reach 9.6 from the centre, 2.6 beyond the disc.
        for (int i = 0; i < 4; i++) gear = gear.With(Box(10, 2.4f, 4, 19.2f, 0.8f).Turned(i * 45, 12, 12));
        // The hole comes last, because the bars would otherwise fill it again.
        return gear.Without(Disc(12, 12, 3));
    }
}
