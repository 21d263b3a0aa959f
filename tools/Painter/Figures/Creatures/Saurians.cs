/*
 * Paints scaled and winged figures, each by a public method that FigureTextures finds by its name.
 * Hunter and Dragon lay the base from the coat to the teeth and claws, Winged colours and cuts the
 * wings, and the public methods then add horns, crests and other details. This order matters,
 * because the base starts with a coat for "*" that covers the whole figure. Cutting means painting
 * texels clear, so a box must get its coat before it is cut.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of dinosaurs and dragons.</summary>
static class Saurians
{
    public static FigureCanvas TyrannosaurusRex(FigureCanvas canvas) => Hunter(canvas, "#7a6a3e", "#4c452c", "#d9c894").Coat("crest brow", "#a8482c").Serrate("crest", 3).SideEyes("head", 1, 2, "#f5b830");

    public static FigureCanvas Veloceratops(FigureCanvas canvas) => Hunter(canvas, "#c9803c", "#6e3f26", "#f0dcae").Coat("plume", "#2f8fb0").Feathers("plume", "#7cd4d8").SideEyes("head", 0, 1, "#e8e048");

    /// <summary>
    /// "tail" does not include "tailTip", as only digits are dropped when names are compared; that
    /// is why the belly lists both and the spots leave the tip plain.
    /// </summary>
    public static FigureCanvas Triceratops(FigureCanvas canvas) => canvas
        .Coat("*", "#6f8f6a").Spots("body back leg tail", "#557254", 6, 1.6f).Belly("body tail tailTip", "#cfd0a0").Coat("frill", "#d0703c").Spots("frill", "#f2cc6a", 8, 2)
        .Coat("horn spike", Ivory, grain: 0.1f).Coat("beak", "#5a5044").Claws("hoof", Ivory).SideEyes("head", 1, 4, "#e8b040");

    public static FigureCanvas Diplodocus(FigureCanvas canvas) => canvas
        .Coat("*", "#6f8ea6", grain: 0.4f).Stripes("back tail tailTip", "#506c88", Vector3.UnitZ, 8).Saddle("body", "#5c7a96").Belly("body muzzle", "#d2d8c8")
        .Side("neck", BoxSide.Front, "#d2d8c8").Coat("crest", "#dc9a4a").Serrate("crest", 3).Claws("hoof", Ivory).Nostrils("muzzle").SideEyes("head", 1, 1);

    /// <summary>
    /// The outer membrane is cut along a slanted line that reaches z = 7 at x = 45. At x = 35 the
    /// limit is 6.2, so texels with z below 0.8 become clear and the others keep their coat.
    /// </summary>
    public static FigureCanvas Pterodactyl(FigureCanvas canvas) => canvas
        .Coat("*", "#7d6a78").Belly("body", "#dcccb8").Coat("membrane vane", "#d9925e", grain: 0.3f).Stripes("membrane", "#b8704c", Vector3.UnitX, 5, 0.2f, 0)
        .Paint("membrane2", texel => 7 - texel.Position.Z > (45 - texel.Position.X) * 0.62f ? Rgba.Clear : null)
        .Coat("beak jaw claw", "#e8c878").Coat("crest", "#d4402e").SideEyes("head", 0, 1, "#f5d040");

    public static FigureCanvas RedDragon(FigureCanvas canvas) => Winged(Dragon(canvas, "#bb3228", "#8a2222", "#f0c070", "#f8e040"), "#ec7c3c").Coat("horn spike spade", "#4a3430");

    public static FigureCanvas BlackDragon(FigureCanvas canvas) => Winged(Dragon(canvas, "#33303d", "#24222c", "#6c6484", "#c060ff"), "#6a3c98").Coat("horn spike", "#d8d2c4");

    public static FigureCanvas GreenDragon(FigureCanvas canvas) => Winged(Dragon(canvas, "#45963f", "#2f7036", "#dfe498", "#f89830"), "#a8d060")
        .Coat("sail frill", "#f09a3a").Serrate("sail frill", 4).Coat("horn", Ivory);

    public static FigureCanvas GoldenDragon(FigureCanvas canvas) => Winged(Dragon(canvas, "#e8b430", "#c48a20", "#fdf0c0", "#40c8f8"), "#fbe9a8")
        .Coat("horn beard plume plate", "#fdf6dc").Coat("gem", "#38b4ee", grain: 0);

    /// <summary>
    /// Uses Dragon without Winged, which throws for a model that has no membrane box.
    /// </summary>
    public static FigureCanvas ChineeseDragon(FigureCanvas canvas) => Dragon(canvas, "#28a39a", "#1c7c7c", "#f5dc8c", "#f84838")
        .Coat("mane sail plume beard", "#e0402e", grain: 1).Serrate("sail", 3).Coat("horn whisker", "#f5cc4a");

    /// <summary>
    /// Leaves the eyes to the callers, which place them differently. The jaw gets its coat first,
    /// then the red top, then teeth.
    /// </summary>
    static FigureCanvas Hunter(FigureCanvas canvas, string coat, string stripes, string belly) => canvas
        .Coat("*", coat).Stripes("body tail tailTip", stripes, Vector3.UnitZ, 7, 0.35f, 0.8f).Belly("body", belly).Coat("jaw", belly).Side("neck", BoxSide.Front, belly)
        .Side("jaw", BoxSide.Top, "#b04a54").Teeth().Coat("claw", Ivory).Nostrils("muzzle");

    /// <summary>
    /// On the front of the neck rows 0, 3, 6 and so on keep the scales while the two rows between
    /// them take the belly's colour, which gives crosswise plates.
    /// </summary>
    static FigureCanvas Dragon(FigureCanvas canvas, string coat, string scales, string belly, string iris) => canvas
        .Coat("*", coat, grain: 0.3f).Feathers("body neck tail tailTip leg", scales).Belly("body", belly).Coat("jaw", belly)
        .Coat("neck", belly, texel => texel.Side == BoxSide.Front && texel.Y % 3 != 0, grain: 0.1f)
        .Side("jaw", BoxSide.Top, "#b04a54").Teeth().Claws("paw", Ivory).Nostrils("muzzle").SideEyes("head", 0, 2, iris).FrontEyes("head", 1, 1, iris);

    /// <summary>The membrane's trailing edge is cut into arcs between the fingers, and tapers to the wing's tip.</summary>
    static FigureCanvas Winged(FigureCanvas canvas, string membrane) => canvas.Coat("membrane", membrane, grain: 0.35f).Paint("membrane", texel =>
    {
        // Distance from the figure's middle in pixels at rest. The formula expects the painted
        // wing on the side of positive x.
        var x = texel.Position.X;
        // The depth of the wing at x. The sine is zero at x = 7, 25.5 and 44, where the fingers
        // lie and the depth is 22; halfway, as at 16.25, it shrinks to 17. From 44 outwards the
        // depth falls from 20 to 1 at x = 56.5.
        var chord = x < 44 ? 22 - 5 * MathF.Abs(MathF.Sin((x - 7) / 18.5f * MathF.PI)) : 19 * MathF.Pow((56.5f - x) / 12.5f, 1.6f) + 1;
        // Depth is measured back from z = 9.5, so at x = 16.25 texels with z below -7.5 are cut
        // away. Null keeps the coat.
        return 9.5f - texel.Position.Z > chord ? Rgba.Clear : null;
    });
}
