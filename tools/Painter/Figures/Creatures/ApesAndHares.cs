/*
 * Paints ape and hare figures as chains of calls on one canvas, from the base coat on every box to
 * details such as eyes. Order matters, because later steps colour texels that earlier ones have
 * already covered.
 */
using Tamberlyn.Engine;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of apes and hares.</summary>
static class ApesAndHares
{
    /// <summary>
    /// Passing an iris colour makes FrontEyes stamp three rows from y - 1, so these eyes begin on
    /// row 3, not 4.
    /// </summary>
    public static FigureCanvas Gorilla(FigureCanvas canvas) => canvas
        .Coat("*", "#38363e", grain: 0.9f).Saddle("body", "#9a9ca4", 0.4f).Side("head chest", BoxSide.Front, "#55515a").Coat("muzzle paw ear", "#625d66", grain: 0.2f)
        .Nose("muzzle").Stamp("muzzle", BoxSide.Front, 1, 4, ["MMMM"], ('M', Pupil)).FrontEyes("head", 2, 4, "#d08a3a");

    public static FigureCanvas Chimp(FigureCanvas canvas) => canvas
        .Coat("*", "#43342e", grain: 0.9f).Coat("muzzle ear paw", "#dcae88", grain: 0.1f)
        .Stamp("head", BoxSide.Front, 1, 2, ["SSS", "SWPS", "SWPS", "SSSS", "SSSS"], ('S', "#d2a07c"), ('W', EyeWhite), ('P', Pupil))
        .Stamp("muzzle", BoxSide.Front, 1, 0, [".M", "", "MMM"], ('M', "#7c4c40"));

    public static FigureCanvas Orangutan(FigureCanvas canvas) => canvas
        .Coat("*", "#bc5a22", grain: 1.3f).Fringe("shag beard", 3).Coat("cheek paw", "#5a4a4a", grain: 0.2f).Coat("muzzle", "#a8826c", grain: 0.1f)
        .FrontEyes("cheek", 5, 2).Stamp("muzzle", BoxSide.Front, 1, 0, [".M", "", "MM"], ('M', "#4c3430"));

    public static FigureCanvas Hare(FigureCanvas canvas) => Leporid(canvas.Coat("*", "#a98258", grain: 0.8f).Belly("body", "#eadfc8"));

    public static FigureCanvas PolarHare(FigureCanvas canvas) => Leporid(canvas.Coat("*", "#f4f5f7", grain: 0.6f));

    /// <summary>
    /// Runs after the caller's fur coat. The white muzzle must precede the nose drawn on it, and
    /// the black ear tips follow InnerEars so that they cover the pink at the top.
    /// </summary>
    static FigureCanvas Leporid(FigureCanvas canvas) => canvas
        .Coat("tail muzzle", White, grain: 0.2f).InnerEars("#eeb0b0").Saddle("ear", Black, 0.15f).Nose("muzzle", "#e08a94").SideEyes("head", 0, 1);
}
