/*
 * Paints the costume shirts, the costume trousers and a rainbow cloak. Each shirt is a lambda over
 * one LookPixel, and PatternedShirt turns the colour it names into a ramp, so that a pattern is
 * shaded and not flat. IsChest and Print keep drawings on the front of the body. Both lists are
 * painted anew on every call.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Themed outfits. Each pattern returns a color, or null for the base color.</summary>
static partial class Clothes
{
    /// <summary>
    /// The shirt takes these from the top down, three rows each, and the cloak from left to right.
    /// The shirt limits its index to 5, the last entry, so a longer list needs that number raised;
    /// the cloak uses the length.
    /// </summary>
    static readonly string[] rainbow = ["#e0524a", "#f0953a", "#f5d24e", "#62b84e", "#4a9ae0", "#8a62c8"];

    /// <summary>
    /// The first test that matches wins, so details stand before the area they lie on, as the
    /// overalls' buttons in row 7 do. The rainbow adds 8 on the hand to carry on from the arm: hand
    /// row 0 gives 8 / 3 = 2, row 1 gives 9 / 3 = 3.
    /// </summary>
    static IEnumerable<(string Name, Bitmap Bitmap)> CostumeShirts() =>
    [
        ("bee", PatternedShirt("#f5c93a", Sleeves.Long, at => at.IsUpright && at.Y / 3 % 2 == 1 ? "#3a3340" : null)),
        ("heart", PatternedShirt("#f4a9c4", Sleeves.Short, at => Print(at, 3, 5, ".XX..XX.", "XXXXXXXX", "XXXXXXXX", ".XXXXXX.", "..XXXX..", "...XX...") ? "#d8344e" : null)),
        ("island", PatternedShirt("#2aa6c8", Sleeves.Short, at =>
            (Math.Abs((at.X + at.Y / 6 * 3) % 7 - 3) + Math.Abs(at.Y % 6 - 3)) switch { 0 => "#ffe27a", 1 => "#fdf3ee", _ => null })),
        ("overalls", PatternedShirt("#d8564a", Sleeves.Long, at => at is not { Part: BodyPart.Body, IsUpright: true } ? null
            : at is { Side: BoxSide.Front, Y: 7, X: 3 or 10 } ? "#ffe27a"
            : at.Y > 11 || at.Width > 8 && (at.X is 3 or 10 || at.Y > 6 && at.X is > 2 and < 11) ? "#4a72b0" : null)),
        ("chef", PatternedShirt("#f4f4f0", Sleeves.Long, at => Band(at, 0, 3) ? "#d8443c" : IsChest(at) && at.X is 4 or 9 && at.Y % 3 == 2 ? "#3a3a48" : null)),
        ("pirate", PatternedShirt("#35507a", Sleeves.Long, at => Band(at, 13, 3) ? "#c8403c"
            : IsChest(at) && at.X is > 4 and < 9 ? at.Y % 2 == 0 ? "#f2efe6" : "#d8cfc0"
            : IsChest(at) && at.X is 4 or 9 || at is { Part: BodyPart.Hand, Y: 4 or 5 } or { Part: BodyPart.Arm, Side: BoxSide.Top } ? "#f3c14a" : null)),
        ("ninja", PatternedShirt("#343448", Sleeves.Long, at => Band(at, 13, 2) ? "#d8443c" : IsChest(at) && at.Y < 13 && at.X == 11 - at.Y * 2 / 3 ? "#6a6a88" : null)),
        ("skeleton", PatternedShirt("#2e2c3a", Sleeves.Long, at =>
            (at is { Part: BodyPart.Body, Side: BoxSide.Front or BoxSide.Back } ? at.X is 6 or 7 || at.Y is 4 or 7 or 10 && at.X is > 1 and < 12 || at.Y is 15 or 16 && at.X is > 2 and < 11
                : at.Part != BodyPart.Body && at.IsUpright && at.X == at.Width / 2) ? "#eeeadc" : null)),
        ("rainbow", PatternedShirt(rainbow[0], Sleeves.Long, at => !at.IsUpright ? null : rainbow[Math.Min((at.Y + (at.Part == BodyPart.Hand ? 8 : 0)) / 3, 5)])),
        ("knight", PatternedShirt("#aab4c4", Sleeves.Long, at => IsChest(at) && at.X is > 2 and < 11 && at.Y > 1
            ? Print(at, 4, 4, "..XX..", "..XX..", "XXXXXX", "XXXXXX", "..XX..", "..XX..", "..XX..", "..XX..") ? "#f3c14a" : "#3d62b0"
            : at.IsUpright && at.Y % 4 == 3 ? "#7c8698" : null)),
        ("astronaut", PatternedShirt("#eef0f4", Sleeves.Long, at => Print(at, 4, 7, "XX") ? "#e0524a" : Print(at, 8, 7, "XX") ? "#62d8e8" : Print(at, 4, 9, "XXXXXX") ? "#9aa4b8"
            : IsChest(at) && at.X is > 2 and < 11 && at.Y is > 5 and < 11 ? "#454c62" : Band(at, 14, 2) || at is { Part: BodyPart.Arm, IsUpright: true, Y: 3 or 4 } ? "#f0873a" : null)),
    ];

    /// <summary>
    /// Boots and bones are layers drawn over finished trousers. The skeleton's bone is column 3,
    /// widened to columns 2 to 4 in row 3.
    /// </summary>
    static IEnumerable<(string Name, Bitmap Bitmap)> CostumePants() =>
    [
        ("pink", Trousers("#e68ab0", 2)),
        ("knight", Trousers("#aab4c4", 99, at => at.IsUpright && at.Y % 4 == 3)),
        ("astronaut", Trousers("#eef0f4", 99).Draw(Footwear("#f0873a", 3, "#454c62"))),
        ("skeleton", Trousers("#2e2c3a", 99).Draw(Plain("#eeeadc", at => at is { Part: BodyPart.Leg or BodyPart.Shin, Side: BoxSide.Front or BoxSide.Back }
            && (at.X == 3 || at.Y == 3 && at.X is 2 or 4)))),
    ];

    static Bitmap RainbowCloak()
    {
        // Only the alpha of this cloak is read below, so its white never shows.
        var shape = Cloak("#ffffff", "#ffffff");
        // Multiplying before dividing keeps the index within 0 to 5: on a side 14 wide, column 2
        // gives 12 / 14 = 0 and column 13 gives 78 / 14 = 5.
        var stripes = LookLayers.Cut(at => Ramp.Around(rainbow[at.X * rainbow.Length / at.Width], 0.8f)[at.Shade]);
        // The stripes cover every box of the person, so the cloak's outline has to cut them out.
        return Bitmap.From((x, y) => shape[x, y].A > 0 ? stripes[x, y] : Rgba.Clear, shape.Width, shape.Height);
    }

    static Bitmap PatternedShirt(string color, Sleeves sleeves, Func<LookPixel, string?> pattern) =>
        Shirt(color, sleeves, (at, plain) => pattern(at) is { } other ? Ramp.Around(other, 0.7f) : plain);

    /// <summary>
    /// Print tests this first, then reads its rows with ElementAtOrDefault, which gives no X
    /// outside the drawing, even at negative positions. For the knight's cross at 4, 4, pixel (6,
    /// 4) reads character 2 of row 0, an X.
    /// </summary>
    static bool IsChest(LookPixel at) => at is { Part: BodyPart.Body, Side: BoxSide.Front };

    /// <summary>True where pixel art on the chest has an X.</summary>
    static bool Print(LookPixel at, int left, int top, params string[] rows) =>
        IsChest(at) && rows.ElementAtOrDefault(at.Y - top)?.ElementAtOrDefault(at.X - left) == 'X';
}
