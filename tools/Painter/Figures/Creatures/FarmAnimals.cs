/*
 * Paints the farm animals in more detail than a plain coat, mixing shared markings with conditions
 * on a texel's position in the figure. Broad coats come first, then patches limited by height,
 * depth or noise, and stamped features after the coats of the box they sit on.
 */
using Tamberlyn.Engine;
using static Tamberlyn.Painter.FigureCanvas;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of farm animals.</summary>
static class FarmAnimals
{
    /// <summary>
    /// The foot is built in three layers: a band whose top edge noise makes ragged, a darker coat
    /// that replaces it below height 2, and the stamped cleft. The snout likewise gets its flat
    /// front colour before its stamp. The eyes come last because two earlier steps also paint the
    /// head.
    /// </summary>
    public static FigureCanvas Pig(FigureCanvas canvas) => canvas
        .Coat("*", "#f3a9a4", grain: 0.35f)
        .Coat("body belly", "#f9c6b8", texel => texel.Position.Y < 10.5f + 3 * Noise(texel.Position / 3), grain: 0.3f)
        .Coat("body belly back", "#c98480", texel => IsInPatch(texel, 8, 23, -7, 6) || IsInPatch(texel, -9, 21, 3, 5) || IsInPatch(texel, 10, 17, 2, 2.5f) || IsInPatch(texel, -6, 24, -10, 3))
        .Coat("foot", "#b58468", texel => texel.Position.Y < 2 + 3 * Noise(texel.Position / 1.5f))
        .Coat("foot", "#6e4a4a", texel => texel.Position.Y < 2)
        .Stamp("foot", BoxSide.Front, 2, 4, ["D", "D"], ('D', "#3f2a30"))
        .Coat("snout ear earTip", "#ec8f94", grain: 0.2f)
        .Coat("snout", "#f58f9b", texel => texel.Side == BoxSide.Front, grain: 0)
        .Stamp("snout", BoxSide.Front, 1, 0, [".LLL", "DD", "NN"], ('L', "#fcb4b8"), ('D', "#8a3c52"), ('N', "#a04a5e"))
        .Coat("head", "#dc8a8c", texel => texel.Position.Z < 14 + Noise(texel.Position), grain: 0.2f)
        .Stamp("head", BoxSide.Right, 6, 7, ["....BB", "...BBB", "", "..M", "...MMM"], ('B', "#f28d92"), ('M', "#c0707a"))
        .Stamp("ear", BoxSide.Front, 1, 1, [".D", "DD", "DD"], ('D', "#cf6a7c"))
        .Stamp("head", BoxSide.Front, 0, 2, ["..SS", "", ".WPG", ".WPP", "", "BB", "BB"], ('S', "#d98887"), ('W', EyeWhite), ('P', Pupil), ('G', "#6a5a78"), ('B', "#f28d92"));

    /// <summary>
    /// The head coat leaves a pale blaze that is narrowest at height 36, with a half-width of 1.6,
    /// and widens by 0.3 per pixel above and below: at height 40 it is 2.8. Behind Z = 25 the whole
    /// head is brown. The red collar has to follow the patches, which also colour the neck. On the
    /// bell, the darker rim is the bottom side plus the last row of each upright side.
    /// </summary>
    public static FigureCanvas Cow(FigureCanvas canvas) => canvas
        .Coat("*", "#f1ebdf", grain: 0.45f)
        .Coat("body belly withers leg neck", "#7a4a32", IsInCowPatch, grain: 0.6f)
        .Coat("head", "#7a4a32", texel => MathF.Abs(texel.Position.X) > 1.6f + MathF.Abs(texel.Position.Y - 36) * 0.3f || texel.Position.Z < 25)
        .Coat("ear tuft", "#5f3828", grain: 0.9f)
        .Stamp("ear", BoxSide.Front, 1, 1, ["PPP", "PPP"], ('P', "#dc9a90"))
        .Coat("forelock", "#fbf6ea", grain: 1)
        .Coat("muzzle", "#eeb0a2", texel => texel.Position.Z > 34, grain: 0.15f)
        .Stamp("muzzle", BoxSide.Front, 0, 1, [".NN", ".NN", "", "M", ".MMMM"], ('N', "#8f4f52"), ('M', "#b8746e"))
        .Coat("udder frontTeat backTeat", "#f2a9a6", grain: 0.15f)
        .Coat("horn", "#e2cfa0", grain: 0.2f)
        .Coat("hornTip", "#f0e3bd", grain: 0.2f)
        .Coat("hoof", "#4d3f42", grain: 0.3f)
        .Stamp("hoof", BoxSide.Front, 2, 1, ["D", "D"], ('D', "#2c2428"))
        .Coat("neck", "#c23f3a", texel => texel.Position.Z is > 19 and < 22, grain: 0.1f)
        .Coat("bell", "#efbd3f", grain: 0.1f)
        .Coat("bell", "#b9802a", texel => texel.Side == BoxSide.Bottom || texel.IsUpright && texel.Y == texel.Height - 1, grain: 0)
        .Stamp("head", BoxSide.Front, 1, 3, ["LLL", "WPG", "WPP", "WPP"], ('L', "#4a2c22"), ('W', EyeWhite), ('P', Pupil), ('G', "#8a7c98"));

    /// <summary>
    /// The wool lines use the same cell borders as Net, but are called through Coat directly for a
    /// stronger grain than Net's 0.1.
    /// </summary>
    public static FigureCanvas Sheep(FigureCanvas canvas) => canvas
        .Coat("*", "#efe9da", grain: 0.3f)
        .Coat("body wool cap tail", "#d9d0bd", texel => Cell(texel, 4).Edge < 0.45f, grain: 0.3f)
        .Coat("head ear foot", "#574a4c").Coat("hoof", "#2f282b")
        .FrontEyes("head", 0, 2).Stamp("head", BoxSide.Front, 3, 6, ["N", "M"], ('N', "#e0a09c"), ('M', "#2f282b"));

    public static FigureCanvas Chicken(FigureCanvas canvas) => canvas
        .Coat("*", "#f6f0e2", grain: 0.4f).Feathers("wing tail", "#dccfb6")
        .Coat("comb wattle", "#dc3c36", grain: 0.1f).Coat("beak leg foot", "#f0b23c", grain: 0.1f)
        .SideEyes("head", 0, 2);

    /// <summary>
    /// One test serves the body, belly, withers, legs and neck, and a texel counts as brown as soon
    /// as one patch contains it, so patches may overlap freely.
    /// </summary>
    static bool IsInCowPatch(Texel texel) =>
        IsInPatch(texel, 9, 33, -11, 9.5f) || IsInPatch(texel, 11, 24, 6, 6.5f) || IsInPatch(texel, -9, 32, 4, 10) || IsInPatch(texel, -10, 23, -13, 6.5f)
        || IsInPatch(texel, 5, 37, 17, 7) || IsInPatch(texel, -4, 36, -19, 4);
}
