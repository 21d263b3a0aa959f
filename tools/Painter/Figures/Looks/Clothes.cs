/*
 * Draws shirts, trousers, gloves, shoes and cloaks as named layers that are clear wherever the
 * body stays bare. The public methods are catalogues, and each entry calls a private builder with
 * its colours and lengths. A builder passes LookLayers.Cut a function that decides for one pixel,
 * from its body part, side and position, whether it is covered and which step of a colour ramp it
 * takes. Layers can be combined with Draw, as the traveller's scarf over the shirt. The limits of
 * sleeves, cuffs and gloves on the hand depend on each other.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Everything that is worn.</summary>
static partial class Clothes
{
    /// <summary>
    /// None still covers the tops of the arms, Short covers the arms, and Long adds the first six
    /// rows of the hands.
    /// </summary>
    enum Sleeves { None, Short, Long }

    /// <summary>
    /// A pattern picks the ramp for a covered pixel, and Shirt then applies the shade, so folds
    /// show through any pattern. On the front the middle lies between columns 6 and 7, hence X * 2
    /// - 13. The jersey's 7 has its bar in row 5, columns 5 to 8; its stem stands in column 8 for
    /// rows 6 and 7, in column 7 for rows 8 to 10 and in column 6 for row 11.
    /// </summary>
    public static IEnumerable<(string Name, Bitmap Bitmap)> Shirts() =>
    [
        ("traveller", Shirt("#dca033", Sleeves.Long, Jacket).Draw(Scarf())),
        ("teal", Shirt("#2fa39a", Sleeves.Short, (at, plain) => Band(at, 6, 3) ? Ramp.Around("#ffd166", 0.6f) : plain)),
        ("sailor", Shirt("#eef1f4", Sleeves.Long, (at, plain) => at.IsUpright && at.Y % 4 == 2 ? Ramp.Around("#3d6fb0") : plain)),
        ("lumberjack", Shirt("#c2453c", Sleeves.Long, (at, plain) => (at.X % 5 == 2 ? 1 : 0) + (at.Y % 5 == 2 ? 1 : 0) is var lines and > 0 ? Ramp.Around(lines == 2 ? "#3a2430" : "#7c2c34") : plain)),
        ("hoodie", Shirt("#8b93a3", Sleeves.Long, (at, plain) => at is { Part: BodyPart.Body, Side: BoxSide.Front } && (at.Y > 10 && at.X is > 2 and < 11 && at.Y == 11 || at.X is 5 or 8 && at.Y < 5) ? Ramp.Around("#5f6678") : plain)),
        ("tunic", Shirt("#5f9a4a", Sleeves.Short, (at, plain) => Band(at, 12, 2) ? Ramp.Around("#7a5233") : plain)),
        ("star", Shirt("#5d4aa8", Sleeves.Long, (at, plain) => (at.X * 5 + at.Y * 3) % 17 == 0 ? Ramp.Around("#ffe27a", 0.5f) : plain)),
        ("suit", Shirt("#3a4258", Sleeves.Long, (at, plain) => at is { Part: BodyPart.Body, Side: BoxSide.Front, Y: < 11 } && Math.Abs(at.X * 2 - 13) < 11 - at.Y ? Ramp.Around(Math.Abs(at.X * 2 - 13) < 3 && at.Y > 0 ? "#c8403c" : "#f2f2ef", 0.6f) : plain)),
        ("jersey", Shirt("#e0872e", Sleeves.Short, (at, plain) => at is { Part: BodyPart.Body, Side: BoxSide.Front or BoxSide.Back } && (at.Y == 5 && at.X is > 4 and < 9 || at.Y is > 5 and < 12 && at.X == 8 - (at.Y - 5) / 3) ? Ramp.Around("#fdfdfa", 0.5f) : plain)),
        ("vest", Shirt("#8a5a34", Sleeves.None, (at, plain) => at is { Part: BodyPart.Body, Side: BoxSide.Front, X: 6 or 7 } ? Ramp.Around("#efe3c6", 0.6f) : plain)),
        ("royal", Shirt("#a83248", Sleeves.Long, (at, plain) => at is { Part: BodyPart.Body, Side: BoxSide.Front, X: 3 or 10 } || at.IsUpright && at.Y >= at.Height - 2 ? Ramp.Around("#f3c14a") : plain)),
        .. CostumeShirts(),
    ];

    /// <summary>
    /// A length of 99 is meant to exceed any shin and so gives long trousers, while the khaki ones
    /// end after two rows of the shin. The walker's shoes are drawn over the trousers.
    /// </summary>
    public static IEnumerable<(string Name, Bitmap Bitmap)> Pants() =>
    [
        ("walker", Trousers("#56803f", 99, at => at.X == at.Width / 2 && at.Side is BoxSide.Left or BoxSide.Right).Draw(Footwear("#8a5636", 3, "#4a3226"))),
        ("navy", Trousers("#4d5a94", 99)), ("jeans", Trousers("#5f86b8", 99, at => at.X == at.Width / 2 && at.Side == BoxSide.Left)), ("khaki", Trousers("#b89a68", 2)), ("black", Trousers("#3d3f4e", 99)),
        ("red", Trousers("#b8453e", 99)), ("forest", Trousers("#4f7a48", 99)), ("striped", Trousers("#e6dfd0", 99, at => at.X % 3 == 1)), ("patched", Trousers("#8a6a4c", 99, at => at is { Part: BodyPart.Shin, Side: BoxSide.Front, X: > 1 and < 6, Y: > 1 and < 6 })),
        .. CostumePants(),
    ];

    public static IEnumerable<(string Name, Bitmap Bitmap)> Gloves() =>
        from look in new[] { ("leather", "#8f5a36"), ("wool", "#c8433f"), ("white", "#eeeeea"), ("black", "#3c3c48") }
        /// <summary>
        /// Gloves start at row 6, just where a long sleeve ends, so neither hides the other.
        /// </summary>
        select (look.Item1, Plain(look.Item2, at => at.Part == BodyPart.Hand && (at.Side == BoxSide.Bottom || at.IsUpright && at.Y >= 6)));

    public static IEnumerable<(string Name, Bitmap Bitmap)> Shoes() =>
    [
        ("sneakers", Footwear("#c8553d", 0, "#f4f4f0")), ("boots", Footwear("#7d5233", 6, "#4a3226")), ("black", Footwear("#3d3d4a", 2, "#22222c")), ("rubber", Footwear("#f0c23a", 7, "#d09a24")), ("green", Footwear("#5a9a56", 0, "#f4f4f0")), ("golden", Footwear("#f3c14a", 3, "#c2822a")),
    ];

    public static IEnumerable<(string Name, Bitmap Bitmap)> Cloaks() =>
    [
        ("red", Cloak("#b8343c", "#8a2430")), ("night", Cloak("#3d4a8c", "#ffe27a")), ("forest", Cloak("#4a7a46", "#c9a868")), ("royal", Cloak("#7a3f9a", "#f4f2ec")),
        ("snow", Cloak("#e8f0f8", "#62b0e0")), ("rainbow", RainbowCloak()),
    ];

    /// <summary>Buttons down the front, pockets, dark cuffs and a dark hem.</summary>
    static Ramp Jacket(LookPixel at, Ramp plain)
    {
        // Rows 4 and 5 of the hand are the last two that a long sleeve covers, which puts the cuff
        // at its end.
        var isEdge = at.Part == BodyPart.Body && at.IsUpright && at.Y >= at.Height - 2 || at is { Part: BodyPart.Hand, Y: 4 or 5 };
        var isOnFront = at is { Part: BodyPart.Body, Side: BoxSide.Front };
        // Columns 1 to 4 and 9 to 12, which mirror each other about the middle of the front.
        var isPocket = isOnFront && at.Y == 11 && at.X is > 0 and < 5 or > 8 and < 13;
        // Hem, cuffs and pockets win over the strip in column 7, where rows 2, 6, 10 and so on
        // show a light button.
        return isEdge || isPocket ? Ramp.Around("#9a6326") : isOnFront && at.X == 7 ? Ramp.Around(at.Y % 4 == 2 ? "#fff0c8" : "#b57f2a", 0.6f) : plain;
    }

    /// <summary>Wound round the neck; one end hangs down in front and ends in fringes.</summary>
    static Bitmap Scarf()
    {
        var ramp = Ramp.Around("#cf3f36", 0.9f);
        return LookLayers.Cut(at =>
        {
            var isRound = at.Part == BodyPart.Body && at.IsUpright && at.Y < 4;
            // Columns 8 to 11. Row 9 keeps only columns 8 and 10, which makes the fringes.
            var isEnd = at is { Part: BodyPart.Body, Side: BoxSide.Front, X: > 7 and < 12 } && (at.Y < 9 || at.Y == 9 && at.X % 2 == 0);
            if (!isRound && !isEnd)
                return Rgba.Clear;
            // Folds round the neck, stripes across the end.
            return isEnd && at.Y == 7 ? Palette.White[4] : ramp[Math.Clamp(at.Y == 3 && !isEnd ? 1 : at.Y == 1 ? 4 : 3 - (isEnd && at.X == 11 ? 1 : 0), 1, 5)];
        });
    }

    /// <summary>
    /// The row from + width is excluded: Band(at, 6, 3) covers rows 6, 7 and 8.
    /// </summary>
    static bool Band(LookPixel at, int from, int width) => at is { Part: BodyPart.Body, IsUpright: true } && at.Y >= from && at.Y < from + width;

    static Bitmap Plain(string color, Func<LookPixel, bool> covers)
    {
        var ramp = Ramp.Around(color, 0.8f);
        return LookLayers.Cut(at => covers(at) ? ramp[at.Shade] : Rgba.Clear);
    }

    static Bitmap Shirt(string color, Sleeves sleeves, Func<LookPixel, Ramp, Ramp> pattern)
    {
        var plain = Ramp.Around(color, 0.8f);
        return LookLayers.Cut(at =>
        {
            // The neckline is a small V: row 0 leaves columns 5 to 8 bare and row 1 columns 6 and
            // 7.
            var covers = at.Part switch
            {
                // The neck stays free.
                BodyPart.Body => !(at is { Side: BoxSide.Front, Y: < 2 } && Math.Abs(at.X * 2 - 13) < 5 - at.Y * 2),
                BodyPart.Arm => sleeves != Sleeves.None || at.Side == BoxSide.Top,
                BodyPart.Hand => sleeves == Sleeves.Long && at.IsUpright && at.Y < 6,
                _ => false,
            };
            // The pattern is asked only about covered pixels, so it cannot extend the shirt.
            return covers ? pattern(at, plain)[at.Shade] : Rgba.Clear;
        });
    }

    /// <summary>The length counts down from the knee.</summary>
    static Bitmap Trousers(string color, int length, Func<LookPixel, bool>? seam = null)
    {
        var ramp = Ramp.Around(color, 0.8f);
        // The last two rows of the body form a waistband in one flat colour, and a seam is two
        // steps darker than the cloth around it.
        return LookLayers.Cut(at => at.Part switch
        {
            BodyPart.Body when at.IsUpright && at.Y >= at.Height - 2 => ramp[1],
            BodyPart.Leg => ramp[at.Shade - Seam(at)],
            BodyPart.Shin when at.Side != BoxSide.Bottom && at.Y < length => ramp[at.Shade - Seam(at)],
            _ => Rgba.Clear,
        });

        // Without a seam function the comparison with true fails and the shade stays as it is.
        int Seam(LookPixel at) => seam?.Invoke(at) == true ? 2 : 0;
    }

    /// <summary>The shaft counts up from the ankle.</summary>
    static Bitmap Footwear(string color, int shaft, string sole)
    {
        var (ramp, edge) = (Ramp.Around(color, 0.9f), Rgba.Hex(sole));
        // Four rows of the shin are covered even with a shaft of 0. With a shaft of 3 on a shin of
        // 12 rows the boot starts at row 5, and that top row gets a fixed light step as its rim.
        return LookLayers.Cut(at => at.Part switch
        {
            BodyPart.Shoe => at.Side == BoxSide.Bottom || at.IsUpright && at.Y == at.Height - 1 ? edge : ramp[at.Shade],
            BodyPart.Shin when at.IsUpright && at.Y >= at.Height - 4 - shaft => ramp[at.Y == at.Height - 4 - shaft ? 4 : at.Shade],
            _ => Rgba.Clear,
        });
    }

    /// <summary>It hangs over the shoulders and down the back to the knees.</summary>
    static Bitmap Cloak(string color, string trim)
    {
        var (ramp, edge) = (Ramp.Around(color, 0.9f), Ramp.Around(trim, 0.6f));
        return LookLayers.Cut(at =>
        {
            // In front only the top two rows of the body are covered, as a collar, and on its left
            // and right sides five.
            var covers = at.Part switch
            {
                BodyPart.Body => at.Side is BoxSide.Back or BoxSide.Top || at.IsUpright && at.Y < (at.Side == BoxSide.Front ? 2 : 5),
                BodyPart.Leg => at.Side == BoxSide.Back,
                BodyPart.Shin => at.Side == BoxSide.Back && at.Y < 5,
                BodyPart.Arm => at.Side == BoxSide.Top || at.IsUpright && at.Y < 3,
                _ => false,
            };
            // The trim lines the collar, the top row of the back and the hem; the hem is two rows
            // high, as the cloak ends after row 4 of the shin.
            var isTrim = at.Part == BodyPart.Shin && at.Y >= 3 || at is { Part: BodyPart.Body, Side: BoxSide.Front } || at is { Part: BodyPart.Body, Side: BoxSide.Back, Y: 0 };
            // Every fourth column of the back is one step darker, which suggests folds.
            return !covers ? Rgba.Clear : isTrim ? edge[at.Shade] : ramp[at.Shade - (at.Side == BoxSide.Back && at.X % 4 == 0 ? 1 : 0)];
        });
    }
}
