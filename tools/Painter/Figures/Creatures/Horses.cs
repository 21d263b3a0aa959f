/*
 * Paints horses, their relatives and unicorns in layers. Equine lays down the coat, mane, hooves,
 * muzzle and eyes; Unicorn builds on it with a forelock and a striped horn, and each animal adds
 * its own markings last. A marking that covers the head also covers the eyes from Equine, so it
 * must be followed by new ones.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of horses, their relatives and unicorns.</summary>
static class Horses
{
    /// <summary>
    /// The "or" belongs to the pattern after "is", so the width limit applies to the top and the
    /// front alike, and the eyes on the sides stay untouched.
    /// </summary>
    public static FigureCanvas Horse(FigureCanvas canvas) => Equine(canvas, "#96592f", "#382824", "#6a4230")
        .Coat("forelock", "#382824").Coat("foot", White, texel => texel.Position.Y < 9)
        .Coat("head muzzle", White, texel => MathF.Abs(texel.Position.X) < 1.2f && texel.Side is BoxSide.Top or BoxSide.Front, grain: 0.1f);

    public static FigureCanvas Donkey(FigureCanvas canvas) => Equine(canvas, "#8d8783", "#453f40", "#e4ddd2")
        .Belly("belly", "#ddd6cb").Coat("tuft", "#453f40").InnerEars("#e4d2c8").Coat("bag", "#94623a").Saddle("bag", "#6f4628")
        .Coat("blanket", "#b8443c").Stripes("blanket", "#efc65a", Vector3.UnitY, 4, 0.25f, 0);

    /// <summary>
    /// The head stripes run over the eyes that Equine drew, so SideEyes is repeated at the same
    /// place. The body's axis leans slightly, which tilts its bands.
    /// </summary>
    public static FigureCanvas Zebra(FigureCanvas canvas) => Equine(canvas, White, White, Black)
        .Stripes("body rump", Black, new Vector3(0, 0.25f, 1), 5, 0.45f).Stripes("leg foot tail", Black, Vector3.UnitY, 4, 0.42f)
        .Stripes("neck mane", Black, new Vector3(0, 0.8f, 0.6f), 4.5f, 0.45f, 0.2f).Stripes("head", Black, Vector3.UnitZ, 4, 0.25f, 0.2f)
        .Coat("tuft", Black).SideEyes("head", 3, 2);

    public static FigureCanvas WhiteUnicorn(FigureCanvas canvas) => Unicorn(canvas, "#f7f4f6", "#f3d787", "#f1c24a").Coat("lock", "#f3d787", grain: 1).Coat("wing", White).Feathers("wing", "#cfd8ee");

    /// <summary>
    /// The eye with an iris is three by three texels and fully covers the plain two by two eye from
    /// Equine at the same place.
    /// </summary>
    public static FigureCanvas BlackUnicorn(FigureCanvas canvas) => Unicorn(canvas, "#34303f", "#8a4fe0", "#d9c8ff")
        .Coat("flame", "#c07cf5", grain: 1).Coat("plate cuff", "#8e93a6").Spots("plate", "#d5d9e6", 5, 0.8f).SideEyes("head", 3, 2, "#e59cff");

    public static FigureCanvas BlueUnicorn(FigureCanvas canvas) => Unicorn(canvas, "#6aa9e6", "#c9f4f4", "#eaffff")
        .Spots("rump", "#e4f6ff", 5, 0.9f).Coat("fin tail", "#58dcd6").Stripes("fin tail", "#d8fbf6", Vector3.UnitY, 4, 0.3f).Coat("crystal", "#c4f4ff");

    public static FigureCanvas GreyUnicorn(FigureCanvas canvas) => Unicorn(canvas, "#8f939c", "#e6e7ea", "#c9d2de")
        .Spots("body rump leg", "#bcc0c8", 5, 1.5f).Coat("shag beard lock cuff", "#e6e7ea", grain: 1).Fringe("shag beard", 3);

    /// <summary>
    /// Both stripe patterns share period and wobble, so they line up: of every 9 pixels yellow
    /// takes the first 2.7, blue the next 2.7 and purple the rest. The forelock gets no yellow.
    /// Recoating the head removes Equine's side eyes before the front ones are stamped.
    /// </summary>
    public static FigureCanvas PinkUnicorn(FigureCanvas canvas) => Unicorn(canvas, "#f7b5d2", "#b98cf0", "#ffe07a")
        .Coat("curl", "#b98cf0").Stripes("mane tail curl forelock", "#8fdcf2", Vector3.UnitY, 9, 0.6f).Stripes("mane tail curl", "#ffe68c", Vector3.UnitY, 9, 0.3f)
        .Coat("bow", "#ee4f8a").Coat("head", "#f7b5d2", grain: 0.2f)
        .Stamp("head", BoxSide.Front, 1, 3, ["PPP", "WVW", "WVV", "WVP"], ('P', Pupil), ('W', EyeWhite), ('V', "#7a4fc8"))
        .Stamp("body", BoxSide.Right, 3, 3, ["YY.YY", "YYYYY", ".YYY", "..Y"], ('Y', "#ee4f8a"));

    static FigureCanvas Equine(FigureCanvas canvas, string coat, string mane, string muzzle) => canvas
        .Coat("*", coat, grain: 0.35f).Coat("mane tail", mane, grain: 1).Coat("hoof", "#453b3c")
        .Coat("muzzle", muzzle, grain: 0.2f).Nostrils("muzzle").SideEyes("head", 3, 2);

    /// <summary>
    /// Passing the coat as the muzzle colour hides the muzzle's contrast. The slanted axis makes
    /// the horn's bands climb across its front, by one pixel for every two sideways.
    /// </summary>
    static FigureCanvas Unicorn(FigureCanvas canvas, string coat, string mane, string horn) => Equine(canvas, coat, mane, coat)
        .Coat("forelock", mane, grain: 1).Coat("horn hoof", horn, grain: 0).Stripes("horn", White, new Vector3(0.5f, 1, 0), 3, 0.3f, 0);
}
