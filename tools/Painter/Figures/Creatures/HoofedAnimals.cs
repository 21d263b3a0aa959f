/*
 * Paints the wild plant eaters, each as a chain that starts with a coat on every box. Deer, Doe
 * and Reindeer begin with Cervid and then add their own coats; the others build the whole chain
 * themselves. Nostrils, claws and cut edges come after the coats of their boxes.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.FigureCanvas;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of wild plant eaters.</summary>
static class HoofedAnimals
{
    public static FigureCanvas Deer(FigureCanvas canvas) => Cervid(canvas, "#a26b3c", "#eadcc4").Coat("neck chest", "#7d4f2e", grain: 0.8f).Coat("antler tine", "#dcc9a2");

    /// <summary>
    /// Spots has no height limit, so the dapples call Cell directly and keep to the upper half of
    /// the body, away from the pale belly that Cervid paints.
    /// </summary>
    public static FigureCanvas Doe(FigureCanvas canvas) => Cervid(canvas, "#c58a4e", "#f4e9d6").Coat("body", "#f8efdf", texel => texel.Depth < 0.5f && Cell(texel, 4).Center < 0.8f, grain: 0);

    public static FigureCanvas Reindeer(FigureCanvas canvas) => Cervid(canvas, "#85705f", "#e8e2d6").Coat("neck ruff", "#e8e2d6", grain: 0.9f).Fringe("ruff", 2).Coat("antler tine", "#b89a72");

    public static FigureCanvas Moose(FigureCanvas canvas) => canvas
        .Coat("*", "#553a2a", grain: 0.7f).Coat("hump beard", "#3f2c23", grain: 1).Coat("foot", "#a8967f").Coat("hoof", Black)
        .Coat("muzzle", "#6b4e3c").Nostrils("muzzle").Coat("antler palm tine", "#d9c49a").SideEyes("head", 2, 3);

    public static FigureCanvas Muskox(FigureCanvas canvas) => canvas
        .Coat("*", "#4a362b", grain: 1.2f).Saddle("body hump", "#7d6144", 0.2f).Fringe("shag beard", 4).Coat("foot", "#d9d0bf").Coat("hoof", Black)
        .Coat("muzzle", "#c9bca8").Nostrils("muzzle").Coat("boss horn", "#d8c7a0").Coat("horn3", "#6a5c4c").FrontEyes("head", 1, 3);

    /// <summary>
    /// Side recolours the whole front of the snout, so Nostrils must follow it.
    /// </summary>
    public static FigureCanvas Boar(FigureCanvas canvas) => canvas
        .Coat("*", "#66503f", grain: 1.1f).Coat("mane tuft hoof foot", "#382c29", grain: 1).Serrate("mane", 3)
        .Side("snout", BoxSide.Front, "#c98a84").Nostrils("snout").Coat("tusk", Ivory, grain: 0).FrontEyes("head", 0, 2, "#e08a3a").InnerEars("#a9776c");

    public static FigureCanvas Camel(FigureCanvas canvas) => canvas
        .Coat("*", "#d2a666").Coat("hump ruff tuft", "#a87a45", grain: 1).Fringe("ruff", 2).Coat("muzzle", "#e2c28c").Nostrils("muzzle").Coat("paw", "#9c7a52")
        .Coat("blanket", "#2f7f8f").Stripes("blanket", "#f0d070", Vector3.UnitY, 4, 0.25f, 0).SideEyes("head", 1, 2);

    /// <summary>
    /// The plates are the brown coat, and Net draws the base colour back over it wherever the two
    /// nearest cell points are almost equally far away. Distances of 2 and 2.8 pixels differ by
    /// 0.8, under the width of 1.1, and give net; 2 and 4 give brown.
    /// </summary>
    public static FigureCanvas Giraffe(FigureCanvas canvas) => canvas
        .Coat("*", "#f0dca8", grain: 0.2f).Coat("body chest neck leg", "#b9702e", grain: 0.3f).Net("body chest neck leg", "#f0dca8", 6, 1.1f)
        .Saddle("head", "#cf9650").Coat("mane knob tuft hoof", "#5c3a22").Coat("muzzle", "#d9b880").Nostrils("muzzle").SideEyes("head", 1, 2);

    /// <summary>
    /// The ear is painted twice: its front gets the lighter skin tone, then the patch goes over
    /// part of that.
    /// </summary>
    public static FigureCanvas Elephant(FigureCanvas canvas) => canvas
        .Coat("*", "#918f98", grain: 0.45f).Stripes("trunk trunkTip foot", "#7b7984", Vector3.UnitY, 4, 0.25f, 0.2f)
        .Coat("ear lobe", "#a59aa4", texel => texel.Side == BoxSide.Front).Coat("ear", "#bb9fa6", texel => IsInPatch(texel, 16, 46, 27, 7)).Coat("tusk", Ivory, grain: 0).Claws("hoof", Ivory).Coat("tuft", Black).FrontEyes("head", 2, 6);

    public static FigureCanvas Rhino(FigureCanvas canvas) => canvas
        .Coat("*", "#95908a", grain: 0.4f).Coat("plate", "#85807c").Spots("plate", "#9d9891", 4, 0.8f).Coat("horn", "#dccfb0", grain: 0.2f)
        .Claws("hoof", Ivory).Nostrils("muzzle").InnerEars("#b0928e").Coat("tuft", Black).SideEyes("head", 0, 5);

    /// <summary>
    /// Must run before a species adds its own colours, because the coat on every box would cover
    /// them. The nose follows Belly, which also paints the muzzle.
    /// </summary>
    static FigureCanvas Cervid(FigureCanvas canvas, string coat, string pale) => canvas
        .Coat("*", coat).Belly("body muzzle", pale).Coat("tail", pale).Coat("hoof", Black).InnerEars("#e8c4b0").Nose("muzzle").SideEyes("head", 0, 2);
}
