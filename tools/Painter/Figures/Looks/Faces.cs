/*
 * Paints the skins and the eye layers, which also carry brows and mouth. Both go through
 * LookLayers.Cut, and everything that is not face stays clear in an eye layer, so that it can lie
 * over any skin. Face and Overlay work on the left half of a front 16 pixels wide and fold the
 * right half onto it with 15 - X. Glasses, moustache and whiskers are overlays drawn on a finished
 * face.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Skins and the faces on them.</summary>
static class Faces
{
    static readonly Rgba lip = Rgba.Hex("#b3544a"), blush = Rgba.Hex("#e8553f"), dark = Rgba.Hex("#4a3350"), brow = Rgba.Hex("#6b4330");

    /// <summary>
    /// A lazy query: the skins are painted each time it is enumerated.
    /// </summary>
    public static IEnumerable<(string Name, Bitmap Bitmap)> Skins() =>
        from look in new[] { ("fair", "#fbc9a0"), ("rosy", "#f6b898"), ("honey", "#dca271"), ("olive", "#c28a58"), ("brown", "#94603f"), ("dark", "#654030"), ("moss", "#93bf6c"), ("sky", "#86b6e2") }
        select (look.Item1, Skin(Ramp.Around(look.Item2, 0.6f)));

    /// <summary>
    /// The hair box stays clear, because it lies over the head and would hide the face. The cheeks
    /// at columns 1, 2, 13 and 14 are blended from the ramp, so they follow the skin's tone.
    /// </summary>
    public static Bitmap Skin(Ramp ramp) => LookLayers.Cut(at =>
        at.Part == BodyPart.Hair ? Rgba.Clear
        : at is { Part: BodyPart.Head, Side: BoxSide.Front, Y: 10, X: 1 or 2 or 13 or 14 } ? ramp[3].Towards(blush, 0.3f)
        : ramp[at.Shade]);

    /// <summary>
    /// Overlays use half-face columns 0 to 7. The glasses' frame runs round the eye block of
    /// columns 3 to 5 and rows 6 to 8, and column 7 with its mirror 8 forms the bridge.
    /// </summary>
    public static IEnumerable<(string Name, Bitmap Bitmap)> Eyes() =>
    [
        ("brown", Face("#7a4a30", "WWP\nWPP\nWPP")), ("blue", Face("#3f7fc8", "WWP\nWPP\nWPP")), ("green", Face("#4f9a4a", "WWP\nWPP\nWPP")), ("violet", Face("#8a55b8", "WWP\nWPP\nWPP")),
        ("sleepy", Face("#5a6a80", "...\nDDD\nWPP")), ("happy", Face("#4a3350", ".D.\nD.D\n...", smile: true)), ("curious", Face("#3a8a8a", "WWW\nWPP\nWPW")), ("fierce", Face("#c84a32", "D..\nWDD\nWPP", smile: false)),
        ("glasses", Face("#3f7fc8", "WWP\nWPP\nWPP").Draw(Overlay("#b8433c", (x, y) => x is > 1 and < 7 && y is 5 or 9 || x is 2 or 6 && y is > 5 and < 9 || y == 6 && x is < 2 or 7))),
        ("shades", Face("#4a3350", "DDD\nDDD\nDDD", smile: true).Draw(Overlay("#23222e", (x, y) => y == 6 || x is > 1 and < 7 && y is 7 or 8))
            .Draw(Overlay("#8aa0c8", (x, y) => (x, y) is (3, 7)))),
        ("moustache", Face("#7a4a30", "WWP\nWPP\nWPP").Draw(Overlay("#5a3826", (x, y) => y == 11 && x > 3 || y == 10 && x is 3 or > 5))),
        ("cat", Face("#d8b02a", "PDP\nPDP\n.P.").Draw(Overlay("#6b4330", (x, y) => x < 3 && y is 10 or 12))),
    ];

    /// <summary>Pixels over the face, mirrored from its left half.</summary>
    static Bitmap Overlay(string color, Func<int, int, bool> covers) =>
        LookLayers.Cut(at => at is { Part: BodyPart.Head, Side: BoxSide.Front } && covers(Math.Min(at.X, 15 - at.X), at.Y) ? Rgba.Hex(color) : Rgba.Clear);

    // The left eye as drawn, the right one mirrored; W white, P the iris, D a dark line.
    static Bitmap Face(string iris, string eye, bool? smile = null)
    {
        // Needs three rows of at least three characters, or the lookup below fails.
        var rows = eye.Split('\n');
        var color = Rgba.Hex(iris);
        return LookLayers.Cut(at =>
        {
            if (at.Part != BodyPart.Head || at.Side != BoxSide.Front)
                return Rgba.Clear;
            // Column 12 becomes 3, so both irises lie towards the nose.
            var (x, y) = (at.X < 8 ? at.X : 15 - at.X, at.Y);
            // The top row of the iris is darkened, as if shaded by the lid.
            if (x is >= 3 and < 6 && y is >= 6 and < 9)
                return rows[y - 6][x - 3] switch { 'W' => Palette.White[5], 'P' => y == 6 ? color.Towards(dark, 0.55f) : color, 'D' => dark, _ => Rgba.Clear };
            // Only false turns the corners of the mouth down; null and true both raise them to row
            // 11.
            return (x, y) switch
            {
                ( >= 3 and < 5, 4) => brow,
                ( >= 5, 12) => lip,
                (4, 11) when smile != false => lip,
                (4, 13) when smile == false => lip,
                _ => Rgba.Clear,
            };
        });
    }
}
