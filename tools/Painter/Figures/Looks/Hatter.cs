/*
 * Paints a set of six hats as Pictures cut by Tailor. Each hat gives a base colour, a depth in
 * rows and a detail function, and Hat settles every pixel of the hair box from these: cut off,
 * base colour, hole or detail colour.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Hats sit where the hair is, and hair that is longer shows below them.</summary>
static class Hatter
{
    /// <summary>
    /// The beanie's cuff is tested before its knitted stripes and so stays plain. The headband
    /// returns holes for the lid and rows 0 to 3, which leaves rows 4 and 5 of its 6.
    /// </summary>
    public static IEnumerable<(string Name, Picture Picture)> Hats() =>
    [
        ("beanie", Hat("#b8433c", 6, at => at.IsUpright && at.Y > 3 || IsMiddle(at, 2) ? "#f2efe6" : at.IsUpright && at.X % 3 == 1 ? "#9c3434" : null)),
        ("miner", Hat("#f0bf3a", 5, at => at is { Side: BoxSide.Front, X: > 5 and < 10, Y: > 0 and < 4 } ? at.X is 7 or 8 && at.Y == 2 ? "#ffffff" : "#fff2a8" : at.IsUpright && at.Y == 4 ? "#c8912a" : IsRib(at) ? "#ffd766" : null)),
        ("hood", Hat("#4f7a48", 15, at => at.Side == BoxSide.Front && at is { Y: > 3, X: > 1 and < 14 } ? "" : at.Side == BoxSide.Front && (at.Y == 3 || at.X is 1 or 14) ? "#c9a868" : null)),
        ("headband", Hat("#3d6fb0", 6, at => !at.IsUpright || at.Y < 4 ? "" : at.X % 4 == 1 && at.Y == 5 ? "#ffe27a" : null)),
        ("wizard", Hat("#5d4aa8", 6, at => at.IsUpright && at.Y > 4 ? "#3d3278" : (at.X * 5 + at.Y * 7) % 19 == 3 ? "#ffe27a" : null)),
        ("crown", Hat("#f3c14a", 5, at => !at.IsUpright || at.Y < 2 && at.X % 4 is 0 or 3 ? "" : at.Y == 3 && at.X % 4 == 2 ? "#d83a52" : at.Y == 4 ? "#c2822a" : null)),
    ];

    /// <summary>
    /// The comparison is strict, so an even side gets twice the reach in pixels and an odd side one
    /// less.
    /// </summary>
    static bool IsMiddle(Stitch at, int reach) => at.Side == BoxSide.Top && Math.Abs(at.X * 2 + 1 - at.Width) < reach * 2 && Math.Abs(at.Y * 2 + 1 - at.Height) < reach * 2;

    /// <summary>
    /// Left and right never match, whatever the column.
    /// </summary>
    static bool IsRib(Stitch at) => at.Side is BoxSide.Top or BoxSide.Back or BoxSide.Front && at.X is 7 or 8;

    /// <summary>So many rows deep; the detail names another colour, or none for a gap.</summary>
    static Picture Hat(string color, int depth, Func<Stitch, string?> detail) => Tailor.Cut(at =>
        at.Part != BodyPart.Hair || at.Side == BoxSide.Bottom || at.IsUpright && at.Y >= depth ? Ink.Clear
        : detail(at) is not { } other ? Ramp.Around(color, 0.8f)[at.Shade]
        : other.Length == 0 ? Ink.Clear : Ramp.Around(other, 0.7f)[at.Shade]);
}
