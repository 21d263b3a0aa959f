/*
 * Paints small reptiles, the spider and the scorpion by layering coats, patterns and stamped
 * features on one canvas. Patterns that share a box depend on their order, since the later one
 * wins where they overlap.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of small reptiles, the spider and the scorpion.</summary>
static class Crawlers
{
    /// <summary>
    /// Serrate needs the crest's colour in place first; with period 3 it clears 0, 1 or 2 texels
    /// from the top, depending on the position along the crest.
    /// </summary>
    public static FigureCanvas Iguana(FigureCanvas canvas) => canvas
        .Coat("*", "#62a844", grain: 0.3f).Feathers("body leg", "#7fc258").Stripes("tail tailTip", "#35622f", Vector3.UnitZ, 6).Belly("body muzzle", "#cfdc8c")
        .Coat("crest dewlap", "#ec9a38").Serrate("crest", 3).SideEyes("head", 1, 1);

    public static FigureCanvas Turtle(FigureCanvas canvas) => canvas
        .Coat("*", "#8fb060", grain: 0.3f).Spots("neck leg foot", "#6d9048", 3, 0.7f).Coat("body shell", "#5d7038").Net("body shell", "#c2ac62", 7)
        .Coat("rim", "#7d6a3a").Coat("plastron", "#e2d096").Claws("paw", Ivory).SideEyes("head", 0, 1);

    /// <summary>
    /// Both stripe patterns start at the same point of each 6-pixel period. Dark fills the first
    /// 2.4 pixels, then yellow repaints the first 1.02, so Z = 0.5 is yellow, 1.5 dark and 2.5
    /// green. In the reverse order dark would hide the yellow.
    /// </summary>
    public static FigureCanvas Snake(FigureCanvas canvas) => canvas
        .Coat("*", "#4f8a3c", grain: 0.3f).Stripes("body tail", "#26442a", Vector3.UnitZ, 6, 0.4f, 0).Stripes("body tail", "#e2cc52", Vector3.UnitZ, 6, 0.17f, 0)
        .Side("neck hood", BoxSide.Front, "#e6dc96").Coat("jaw", "#e6dc96").Coat("tongue", "#d8303c")
        .Stamp("head", BoxSide.Right, 4, 0, ["YP", "YP"], ('Y', "#f8d838"), ('P', Pupil));

    public static FigureCanvas Spider(FigureCanvas canvas) => canvas
        .Coat("*", "#3b3238", grain: 0.9f).Stripes("leg", "#b8642c", Vector3.UnitY, 8, 0.22f, 0).Coat("fang2", Ivory)
        .Stamp("abdomen", BoxSide.Top, 4, 3, ["RRRR", ".RRR", "..RR", "...R", "...R", "..RR", ".RRR", "RRRR"], ('R', "#d8342e"))
        .Stamp("head", BoxSide.Front, 0, 1, [".R..R", "", "R.LR", "..RR"], ('R', "#f03c34"), ('L', "#ffb0a0"));

    /// <summary>
    /// The empty first row of the stamp moves the eyes down to row 1.
    /// </summary>
    public static FigureCanvas Scorpion(FigureCanvas canvas) => canvas
        .Coat("*", "#b87a34", grain: 0.3f).Stripes("body", "#74441f", Vector3.UnitZ, 3, 0.33f, 0).Coat("pincer tail2 tail4", "#98592a")
        .Coat("finger sting", "#432a20").Coat("bulb", "#d8482e").Stamp("head", BoxSide.Front, 1, 0, ["", "P.P"], ('P', Pupil));
}
