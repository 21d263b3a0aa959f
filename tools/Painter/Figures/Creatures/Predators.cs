/*
 * Paints the coats, markings and faces of furred hunters, one public method per figure.
 * FigureTextures collects these methods by reflection and matches their names to model names, so a
 * public method here must take and return a FigureCanvas. Each chain changes the one canvas it is
 * given, and later calls paint over earlier ones: the coat for "*" comes first, the eyes last.
 * Face and Bear are private, which keeps them out of the reflection, and hold the steps that
 * several figures share.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of cats, dogs and bears.</summary>
static class Predators
{
    public static FigureCanvas Lion(FigureCanvas canvas) => Face(canvas.Coat("*", "#d5a558").Belly("body", "#ecd3a0").Coat("mane tuft", "#7e4722", grain: 1.3f), "#f0dfba", 2, 4, "#f0b030");

    /// <summary>
    /// The stamp sets columns 4 to 6 of the head's top row, and the dots leave the fur as it is.
    /// The cheeks turn white before their stripes, while the paws get none and stay plain.
    /// </summary>
    public static FigureCanvas Tiger(FigureCanvas canvas) => Face(canvas.Coat("*", "#e5862c", grain: 0.3f).Belly("body chest", White).Coat("cheek paw", White)
        .Stripes("body chest", Black, Vector3.UnitZ, 6, 0.27f, 1.1f).Stripes("leg foot cheek", Black, Vector3.UnitY, 5, 0.24f).Stripes("tail", Black, Vector3.UnitZ, 5)
        .Stamp("head", BoxSide.Front, 0, 0, ["....KKK", "KK....K", ".....KK"], ('K', Black)), White, 2, 5, "#e8d048");

    /// <summary>
    /// The body is spotted twice, and the tan pass comes second so that it lies on top of the dark
    /// one.
    /// </summary>
    public static FigureCanvas Leopard(FigureCanvas canvas) => Face(canvas.Coat("*", "#e0b558", grain: 0.2f).Belly("body chest", "#f3e6c4")
        .Spots("body chest", "#3d2c22", 5, 1.9f).Spots("body chest", "#c48a3a", 5, 0.9f).Spots("leg foot neck tail head", "#3d2c22", 3.5f, 0.8f), "#f3e6c4", 1, 3, "#a8d050");

    public static FigureCanvas Panther(FigureCanvas canvas) => Face(canvas.Coat("*", "#34323f", grain: 0.4f).Spots("body chest", "#292733", 5, 1.5f).Coat("fang", EyeWhite, grain: 0), "#474454", 1, 3, "#c8ee4a");

    public static FigureCanvas Lynx(FigureCanvas canvas) => Face(canvas.Coat("*", "#bfa27c").Belly("body", "#eee4d2").Spots("body leg", "#6b523c", 4, 0.8f).Coat("cheek", "#eee4d2", grain: 1)
        .Coat("tuft", Black).Saddle("tail", Black, 0.4f), "#eee4d2", 1, 3, "#e8c040");

    /// <summary>
    /// "tail" means all numbered tail boxes but "tail3" just that one, so its white covers the
    /// stripes there. The eyes are green in column 1 and dark in column 2; the mirror image puts
    /// the dark column on the inner side of the other eye too.
    /// </summary>
    public static FigureCanvas Cat(FigureCanvas canvas) => canvas
        .Coat("*", "#eda04e", grain: 0.2f).Stripes("body", "#c5702e", Vector3.UnitZ, 4).Stripes("tail", "#c5702e", Vector3.UnitY, 4).Belly("body head", White, 0.25f)
        .Coat("paw muzzle tail3", White, grain: 0).Nose("muzzle", "#e88a94").InnerEars("#f0a8a8").Coat("collar", "#3f7fd0").Coat("bell", "#f2cc48")
        .Stamp("head", BoxSide.Front, 1, 3, ["GP", "GP"], ('G', "#8fdc6a"), ('P', Pupil));

    public static FigureCanvas Wolf(FigureCanvas canvas) => Face(canvas.Coat("*", "#8a8b90", grain: 0.9f).Saddle("body ruff tail", "#55565f").Belly("body ruff", "#d6d3cc").Coat("cheek paw", "#d6d3cc"), "#c9c6c0", 1, 2, "#f0c23c");

    public static FigureCanvas PolarWolf(FigureCanvas canvas) => Face(canvas.Coat("*", "#eef1f4", grain: 0.8f).Saddle("body", "#cdd6e0", 0.2f).Fringe("ruff2", 2), "#f8f8f6", 2, 3, "#6cc4f0");

    public static FigureCanvas Fox(FigureCanvas canvas) => canvas
        .Coat("*", "#df6f2a").Belly("body head", White).Coat("cheek tailTip", White).Belly("muzzle", White, 0.6f).Coat("foot paw ear2", "#3c2c2c")
        .InnerEars("#f3dcc8").Nose("muzzle").FrontEyes("head", 1, 2);

    /// <summary>
    /// The filter paints a white blaze along the middle of the head: texel centres at x = -0.5 and
    /// 0.5 pass, those at 1.5 do not.
    /// </summary>
    public static FigureCanvas Dog(FigureCanvas canvas) => canvas
        .Coat("*", "#c48a48").Saddle("body", "#4c382e", 0.45f).Belly("body", White).Coat("paw muzzle jaw tail2", White, grain: 0.1f).Coat("ear", "#7c4c28")
        .Coat("head", White, texel => MathF.Abs(texel.Position.X) < 1 && texel.Side != BoxSide.Back).Coat("collar", "#d0403a").Coat("tongue", "#ee7c8c")
        .Nose("muzzle").FrontEyes("head", 1, 2);

    /// <summary>
    /// The head is coated again after Bear, which would cover any eyes painted there, so Bear
    /// leaves the eyes to its callers.
    /// </summary>
    public static FigureCanvas BrownBear(FigureCanvas canvas) => Bear(canvas, "#644026", "#c09a68").Coat("head hump", "#875a34").Coat("foot", "#4c301e").FrontEyes("head", 3, 5);

    /// <summary>
    /// Black claws go over the ivory ones from Bear.
    /// </summary>
    public static FigureCanvas PolarBear(FigureCanvas canvas) => Bear(canvas, "#f1eee2", "#e2dcc8").Claws("paw", Black).Stamp("head", BoxSide.Front, 2, 3, ["PP", "PP"], ('P', Pupil));

    static FigureCanvas Bear(FigureCanvas canvas, string coat, string muzzle) => canvas
        .Coat("*", coat, grain: 0.9f).Coat("muzzle jaw", muzzle).Side("jaw", BoxSide.Top, "#b04a54").Nose("muzzle").InnerEars(muzzle).Claws("paw", Ivory);

    /// <summary>
    /// Call it after the body is done, as a later coat for "*" would wipe the face. The model needs
    /// muzzle and jaw boxes, or Coat throws. The top of the jaw turns red after the jaw's coat,
    /// which covers all its sides.
    /// </summary>
    static FigureCanvas Face(FigureCanvas canvas, string muzzle, int eyeX, int eyeY, string iris) => canvas
        .Coat("muzzle jaw", muzzle, grain: 0.1f).Side("jaw", BoxSide.Top, "#b04a54").Nose("muzzle").InnerEars("#b98a84").FrontEyes("head", eyeX, eyeY, iris);
}
