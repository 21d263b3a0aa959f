/*
 * Paints the hats on the hair box, leaving the rest of the person clear. Hat first cuts away the
 * bottom and the rows past the depth, then asks the hat's detail function about each remaining
 * pixel. Its answer has three meanings: null for the base colour, an empty string for a hole, and
 * otherwise a colour. IsMiddle, IsFaceOpening and IsRib are tests that the details share.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Hats sit where the hair is, and hair that is longer shows below them.</summary>
static class HatTextures
{
    /// <summary>
    /// The first match decides, so holes come before the colours around them: the astronaut's
    /// opening is tested before the larger blue frame, which would otherwise fill it. The crown
    /// drops columns 0 and 3 of every four in rows 0 and 1, which leaves points two pixels wide. A
    /// flower has its centre at column 1 of every four in row 2, petals one step away, and base
    /// colour only in row 2 between them. Depth does not limit the lid, so hats without one must
    /// return an empty string there.
    /// </summary>
    public static IEnumerable<(string Name, Bitmap Bitmap)> Hats() =>
    [
        ("beanie", Hat("#b8433c", 6, at => at.IsUpright && at.Y > 3 || IsMiddle(at, 2) ? "#f2efe6" : at.IsUpright && at.X % 3 == 1 ? "#9c3434" : null)),
        ("miner", Hat("#f0bf3a", 5, at => at is { Side: BoxSide.Front, X: > 5 and < 10, Y: > 0 and < 4 } ? at.X is 7 or 8 && at.Y == 2 ? "#ffffff" : "#fff2a8" : at.IsUpright && at.Y == 4 ? "#c8912a" : IsRib(at) ? "#ffd766" : null)),
        ("hood", Hat("#4f7a48", 15, at => at.Side == BoxSide.Front && at is { Y: > 3, X: > 1 and < 14 } ? "" : at.Side == BoxSide.Front && (at.Y == 3 || at.X is 1 or 14) ? "#c9a868" : null)),
        ("headband", Hat("#3d6fb0", 6, at => !at.IsUpright || at.Y < 4 ? "" : at.X % 4 == 1 && at.Y == 5 ? "#ffe27a" : null)),
        ("wizard", Hat("#5d4aa8", 6, at => at.IsUpright && at.Y > 4 ? "#3d3278" : (at.X * 5 + at.Y * 7) % 19 == 3 ? "#ffe27a" : null)),
        ("crown", Hat("#f3c14a", 5, at => !at.IsUpright || at.Y < 2 && at.X % 4 is 0 or 3 ? "" : at.Y == 3 && at.X % 4 == 2 ? "#d83a52" : at.Y == 4 ? "#c2822a" : null)),
        ("pirate", Hat("#c8403c", 5, at => (at.X + at.Y / 2 * 2) % 4 == 0 && at.Y % 2 == 1 ? "#f2efe6" : null)),
        ("flowers", Hat("#4f9a4a", 4, at => !at.IsUpright || at.Y == 0 ? "" : (Math.Abs(at.X % 4 - 1) + Math.Abs(at.Y - 2)) switch
            { 0 => "#ffd95a", 1 => at.X / 4 % 2 == 0 ? "#fdf3ee" : "#f490b8", _ => at.Y == 2 ? null : "" })),
        ("frog", Hat("#6cc04e", 15, at => at.Side != BoxSide.Front ? null : IsFaceOpening(at, 5) ? ""
            : at is { X: 3 or 12, Y: 1 or 2 } ? "#2c2c38" : at is { X: > 1 and < 5 or > 10 and < 14, Y: < 3 } ? "#ffffff" : at.Y == 4 ? "#d8564a" : null)),
        ("panda", Hat("#f2f0ea", 15, at => at.Side == BoxSide.Top ? at is { X: < 4 or > 11, Y: > 8 and < 13 } ? "#34323e" : null
            : at.Side != BoxSide.Front ? null : IsFaceOpening(at, 5) ? "" : at is { X: 3 or 4 or 11 or 12, Y: 1 or 2 } or { X: 7 or 8, Y: 3 } ? "#34323e" : null)),
        ("ninja", Hat("#343448", 15, at => at is { Side: BoxSide.Front, X: > 1 and < 14, Y: > 4 and < 9 } ? "" : at is { IsUpright: true, Y: 2 or 3 } ? "#d8443c" : null)),
        ("knight", Hat("#aab4c4", 15, at => at is { Side: BoxSide.Front, X: > 1 and < 7 or > 8 and < 14, Y: > 5 and < 9 } ? ""
            : IsRib(at) ? at.Side == BoxSide.Front ? "#f3c14a" : "#d8443c" : at is { Side: BoxSide.Front, Y: > 10 and < 14 } && at.X % 2 == 1 ? "#5a6478" : null)),
        ("astronaut", Hat("#eef0f4", 15, at => at.Side == BoxSide.Front ? at is { X: > 1 and < 14, Y: > 3 and < 14 } ? "" : at is { X: > 0 and < 15, Y: > 2 } ? "#62b0e0" : null
            : at is { Side: BoxSide.Left or BoxSide.Right, X: > 5 and < 10, Y: > 5 and < 10 } ? "#f0873a" : null)),
    ];

    /// <summary>
    /// Doubling avoids half pixels, as the centre of an even side lies between two pixels. With a
    /// width of 16 and a reach of 2, column 6 gives |13 - 16| = 3, which is below 4, and column 5
    /// gives 5, so columns 6 to 9 pass.
    /// </summary>
    static bool IsMiddle(LookPixel at, int reach) => at.Side == BoxSide.Top && Math.Abs(at.X * 2 + 1 - at.Width) < reach * 2 && Math.Abs(at.Y * 2 + 1 - at.Height) < reach * 2;

    /// <summary>
    /// Does not look at the side, so callers must rule out all but the front first. The opening has
    /// no lower end.
    /// </summary>
    static bool IsFaceOpening(LookPixel at, int top) => at.Y >= top && at.X is > 1 and < 14;

    /// <summary>
    /// The column test applies to all three sides, not only to the front, and gives one line two
    /// pixels wide from the face over the lid and down the back.
    /// </summary>
    static bool IsRib(LookPixel at) => at.Side is BoxSide.Top or BoxSide.Back or BoxSide.Front && at.X is 7 or 8;

    /// <summary>So many rows deep; the detail names another colour, or none for a gap.</summary>
    static Bitmap Hat(string color, int depth, Func<LookPixel, string?> detail) => LookLayers.Cut(at =>
        at.Part != BodyPart.Hair || at.Side == BoxSide.Bottom || at.IsUpright && at.Y >= depth ? Rgba.Clear
        : detail(at) is not { } other ? Ramp.Around(color, 0.8f)[at.Shade]
        : other.Length == 0 ? Rgba.Clear : Ramp.Around(other, 0.7f)[at.Shade]);
}
