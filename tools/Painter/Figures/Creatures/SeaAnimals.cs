/*
 * Paints fish and whales for FigureTextures, which finds the public methods by name; each chain
 * coats the whole figure first, since later calls cover earlier ones.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of fish and whales.</summary>
static class SeaAnimals
{
    public static FigureCanvas Salmon(FigureCanvas canvas) => canvas
        .Coat("*", "#dd6a5c", grain: 0.2f).Saddle("body tail", "#5f7f7c").Belly("body tail", "#eadfd6", 0.25f).Spots("body tail", "#3f4a4c", 4, 0.6f)
        .Coat("head snout fin fluke dorsal", "#6f9480", grain: 0.2f).Belly("head snout", "#dfe2d0").SideEyes("head", 0, 1);

    /// <summary>
    /// The stamp draws gill slits in columns 19, 21 and 23 from row 4 down, the first one row
    /// shorter than the others. Stamp mirrors them onto the left side by itself.
    /// </summary>
    public static FigureCanvas Shark(FigureCanvas canvas) => canvas
        .Coat("*", "#66788a", grain: 0.25f).Belly("body tail head snout", White, 0.33f).Coat("jaw", White).Side("jaw", BoxSide.Top, "#a03c48").Teeth()
        .Stamp("body", BoxSide.Right, 19, 4, ["G.G.G", "G.G.G", "G.G.G", "G.G.G", "..G.G"], ('G', "#3c4856")).SideEyes("head", 0, 3);

    public static FigureCanvas Dolphin(FigureCanvas canvas) => canvas
        .Coat("*", "#6f9cc2", grain: 0.15f).Saddle("body tail", "#557fa8").Belly("body tail head snout", "#e2ecf2", 0.33f).SideEyes("head", 0, 4);

    /// <summary>
    /// The blowhole is stamped in columns 9 and 10. On a top 20 texels wide its mirror image falls
    /// on the same columns, so a single 2 by 2 hole remains.
    /// </summary>
    public static FigureCanvas Whale(FigureCanvas canvas) => canvas
        .Coat("*", "#41608c", grain: 0.3f).Spots("body tail head", "#5c7ca6", 7, 1.1f).Belly("body tail fin", "#d5dee6").Coat("jaw", "#d5dee6", grain: 0.1f)
        .Stripes("jaw", "#a5b4c6", new Vector3(1, 1, 0), 3, 0.33f, 0).Saddle("jaw", "#41608c", 0.15f).SideEyes("head", 18, 8)
        .Stamp("head", BoxSide.Top, 9, 11, ["HH", "HH"], ('H', "#22324c"));
}
