/*
 * Paints the hair styles in pale grey, to be coloured later by LookCatalog.Tint. A style is a
 * function that tells for a pixel how many rows the hair reaches down in that column, and Style
 * turns this into covered pixels and their shades. NearFace lets one rule serve both sides of the
 * head, as the front edge is the last column on the right side and column 0 on the left.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Hair styles: how far the hair falls on each side of the head.</summary>
static class HairTextures
{
    /// <summary>
    /// Tint multiplies, so white takes on the full hair colour and greys give its darker tones.
    /// Style reaches indexes 1 to 5.
    /// </summary>
    static readonly Ramp pale = Ramp.Of("#8a8a8a #adadad #c6c6c6 #dadada #ececec #ffffff");

    /// <summary>
    /// A length of 0 leaves a column bare. Swept hair hangs lower across the forehead: column 0
    /// gives 2 rows, column 4 gives 2 + 1 + 1 = 4, column 15 gives 7.
    /// </summary>
    public static IEnumerable<(string Name, Bitmap Bitmap)> Styles() =>
    [
        ("swept", Style(at => at.Side switch { BoxSide.Front => 2 + at.X / 3 + (at.X % 3 == 1 ? 1 : 0), BoxSide.Back => 12 - at.X % 2, _ => NearFace(at) < 3 ? 7 : 11 - at.X % 3 })),
        ("short", Style(at => at.Side switch { BoxSide.Front => 3 + at.X % 2 - (at.X is > 3 and < 9 ? 1 : 0), BoxSide.Back => 11, _ => NearFace(at) < 5 ? 4 : 9 })),
        ("fringe", Style(at => at.Side switch { BoxSide.Front => 5 + (at.X % 4 == 1 ? -1 : 0), BoxSide.Back => 10, _ => NearFace(at) < 4 ? 7 : 9 })),
        ("parted", Style(at => at.Side switch { BoxSide.Front => Math.Abs(at.X - 11) / 2 + 1, BoxSide.Back => 10, _ => NearFace(at) < 3 ? 6 : 8 })),
        ("bob", Style(at => at.Side switch { BoxSide.Front => at.X is < 2 or > 13 ? 13 : 4, BoxSide.Back => 14, _ => 13 })),
        ("long", Style(at => at.Side switch { BoxSide.Front => at.X is < 2 or > 13 ? 15 : 3 + (at.X + 1) % 3, _ => 15 })),
        ("curly", Style(at => (at.Side switch { BoxSide.Front => 4, BoxSide.Back => 12, _ => NearFace(at) < 3 ? 7 : 11 }) + (at.X / 2 % 2 == 0 ? 1 : -1), curls: true)),
        ("crest", Style(at => at.Side switch { BoxSide.Front => at.X is > 5 and < 10 ? 4 : 0, BoxSide.Back => at.X is > 5 and < 10 ? 13 : 0, BoxSide.Top => at.X is > 5 and < 10 ? 99 : 0, _ => 0 })),
        ("cropped", Style(at => at.Side switch { BoxSide.Front => 2, BoxSide.Back => 7, _ => NearFace(at) < 5 ? 2 : 6 }, flat: true)),
    ];

    /// <summary>Columns from the front edge of a side.</summary>
    static int NearFace(LookPixel at) => at.Side == BoxSide.Right ? at.Width - 1 - at.X : at.X;

    static Bitmap Style(Func<LookPixel, int> length, bool curls = false, bool flat = false) => LookLayers.Cut(at =>
    {
        if (at.Part != BodyPart.Hair || at.Side == BoxSide.Bottom)
            return Rgba.Clear;
        var reach = length(at);
        // On the lid the length only says yes or no, which is why the crest can return 99 there.
        var covers = at.Side == BoxSide.Top ? reach > 0 : at.Y < reach;
        if (!covers)
            return Rgba.Clear;
        var shade = at.Side == BoxSide.Top ? 4 : 3;
        // The lowest row of each column is darkened to mark the edge of the hair. The lid is kept
        // out, because its length is no row count.
        if (at.IsUpright && at.Y >= reach - 1)
            shade -= 2;
        else if (curls)
            shade += ((at.X + at.Y / 2) / 2 + at.Y / 2) % 2 == 0 ? 1 : -1;
        else if (!flat)
            shade += (at.X * 7 + at.Y / 4 * 3) % 5 == 0 ? -1 : at.Y == 2 && at.X % 5 > 2 ? 1 : 0;
        // Starting from 3 or 4, the steps above stay within the ramp: 3 - 2 = 1 is the lowest, 4 +
        // 1 = 5 the highest.
        return pale[shade];
    });
}
