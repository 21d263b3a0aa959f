/*
 * Paints the birds and the bat, each method layering a base coat, plumage, bare parts and eyes on
 * the canvas it is given. The two owls share OwlFace, and the birds finish with TaperWings, so
 * that no wing colour is painted after the cut.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of birds and the bat.</summary>
static class Birds
{
    public static FigureCanvas Crow(FigureCanvas canvas) => canvas.Coat("*", "#2f2f3d").Feathers("wing tail", "#414a6a").Coat("beak leg foot", "#55535a").SideEyes("head", 0, 1).TaperWings();

    public static FigureCanvas Eagle(FigureCanvas canvas) => canvas
        .Coat("*", "#5c3d26").Feathers("wing body", "#7d5836").Coat("head brow tail", White).Coat("beak hook leg foot", "#f2b632", grain: 0.1f).SideEyes("head", 0, 2, "#f2c83c").TaperWings();

    /// <summary>
    /// Belly follows Feathers on the wing, so the black lower edge covers the feather marks there.
    /// </summary>
    public static FigureCanvas Vulture(FigureCanvas canvas) => canvas
        .Coat("*", "#4a3f3c").Feathers("wing", "#6d5d52").Belly("wing", Black).Coat("ruff", "#ece4d4", grain: 1).Coat("head neck", "#dc8c84", grain: 0.2f)
        .Coat("beak leg foot", "#cfc4ac").Coat("hook", "#55504c").SideEyes("head", 0, 1).TaperWings();

    public static FigureCanvas Owl(FigureCanvas canvas) => OwlFace(canvas.Coat("*", "#80593a").Side("body", BoxSide.Front, "#dcc294").Feathers("wing body tail", "#54392a"), "#d9b680", "#f5962c").TaperWings();

    public static FigureCanvas SnowyOwl(FigureCanvas canvas) => OwlFace(canvas.Coat("*", "#f5f5f2", grain: 0.2f).Spots("wing body tail crown", "#5c5a60", 3, 0.6f), "#ffffff", "#f8d838").TaperWings();

    /// <summary>
    /// The two height limits on the wing overlap: yellow goes on below 12, then blue below 9, which
    /// leaves a yellow band from 9 up to 12 under the red. Swapping them would lose the blue on the
    /// wing.
    /// </summary>
    public static FigureCanvas Parrot(FigureCanvas canvas) => canvas
        .Coat("*", "#dc3430", grain: 0.3f).Coat("wing", "#f5c62e", texel => texel.Position.Y < 12).Coat("wing tail2", "#2f74d8", texel => texel.Position.Y < 9)
        .Coat("beak hook", Ivory).Belly("beak", Black, 0.35f).Coat("leg foot", "#6c6870")
        .Stamp("head", BoxSide.Right, 2, 1, [".WWW", "WWWW", "WWWW", ".WWW"], ('W', White)).SideEyes("head", 0, 2).TaperWings();

    public static FigureCanvas Toucan(FigureCanvas canvas) => canvas
        .Coat("*", "#2b2a33").Coat("head", "#fbe88a", texel => texel.Position.Z > 3 && texel.Position.Y < 18, grain: 0.1f).Side("body", BoxSide.Front, "#fbe88a")
        .Coat("beak", "#f7931e", grain: 0.1f).Saddle("beak", "#f9c832").Coat("hook", "#c8302c").Side("tail", BoxSide.Bottom, "#c8302c").Coat("leg foot", "#5c94d0").SideEyes("head", 0, 2).TaperWings();

    /// <summary>
    /// With no wobble, a period of 4 and a share of 0.25, the membrane gets straight lines one
    /// pixel wide: X = 4.5 gives the fraction 0.125 and is painted, 5.5 gives 0.375 and is not.
    /// Fringe cuts the edge after both colours are on.
    /// </summary>
    public static FigureCanvas Bat(FigureCanvas canvas) => canvas
        .Coat("*", "#55423f", grain: 0.8f).Coat("membrane", "#6f5260", grain: 0.2f).Stripes("membrane", "#43333c", Vector3.UnitX, 4, 0.25f, 0).Fringe("membrane", 2)
        .Side("ear", BoxSide.Front, "#b9848a").Coat("snout", "#c9949a").Coat("fang", EyeWhite).Stamp("head", BoxSide.Front, 1, 1, ["E"], ('E', "#f5d04a"));

    /// <summary>Steps the lower edge of a folded wing up towards its tip, one feather at a time.</summary>
    static FigureCanvas TaperWings(this FigureCanvas canvas) => canvas.Paint("wing", texel => texel.Side switch
    {
        BoxSide.Bottom or BoxSide.Back => Rgba.Clear,
        BoxSide.Right when texel.X < texel.Y / 2 * 2 => Rgba.Clear,
        BoxSide.Left when texel.Width - 1 - texel.X < texel.Y / 2 * 2 => Rgba.Clear,
        _ => null,
    });

    /// <summary>
    /// The caller's plumage is already on the canvas when this runs, so the disc, iris and pupil
    /// land on top of it.
    /// </summary>
    static FigureCanvas OwlFace(FigureCanvas canvas, string disc, string iris) => canvas.Coat("beak foot", "#4a4040")
        .Stamp("head", BoxSide.Front, 0, 1, [".DDDD", "DIIIDD", "DIPPDD", "DIPPDD", "DDDDDD", ".DDDDD"], ('D', disc), ('I', iris), ('P', Pupil));
}
