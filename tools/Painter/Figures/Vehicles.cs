/*
 * Paints vehicles as chains of coats, where a later coat covers an earlier one. Vehicle lays the
 * paint and the parts that all share, Car and Helicopter add what their kind has in common, and
 * the public methods finish one model each. Damage repaints a finished canvas where noise passes a
 * limit set by the amount, first with soot, then with scratches. DrawIcons builds the vehicle
 * models and renders each with its texture.
 */
using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.FigureCanvas;
using static Tamberlyn.Painter.Markings;

namespace Tamberlyn.Painter;

/// <summary>The textures of vehicles, their two damage stages, and their shop icons.</summary>
static class Vehicles
{
    const string Chrome = "#cfd4dc", Steel = "#54575f", Leather = "#7a4a34";

    /// <summary>
    /// The last coat replaces the leather that Vehicle put on the seat.
    /// </summary>
    public static FigureCanvas Roadster(FigureCanvas canvas) => Car(canvas, "#d2322e").Stripe("hood trunk", White, 2).Coat("bumper frame", Chrome, grain: 0).Side("nose", BoxSide.Front, Chrome).Coat("seat", "#ecdcb8");

    /// <summary>
    /// The stamp is a white 7; its first row is empty, so the figure begins one row lower.
    /// </summary>
    public static FigureCanvas Racer(FigureCanvas canvas) => Car(canvas, "#2c6fdc").Stripe("hood nose trunk intake", "#f8d040", 1.5f).Coat("spoiler", White, grain: 0).Coat("axle frame floor", Black)
        .Stamp("door", BoxSide.Right, 7, 0, ["", "WWW", "..W", ".W", ".W"], ('W', White));

    public static FigureCanvas Offroader(FigureCanvas canvas) => Car(canvas, "#66803e").Grille().Coat("bumper frame wing", "#3c4432").Coat("tire", Black);

    /// <summary>
    /// The white band is chosen by height in the model, not by texture row, so it runs on from the
    /// door to the bed at the same level.
    /// </summary>
    public static FigureCanvas Pickup(FigureCanvas canvas) => Car(canvas, "#3f9aa8").Grille().Coat("roof frame", White, grain: 0).Coat("bumper", Chrome, grain: 0)
        .Coat("crate", "#bb8c50").Stripes("crate", "#8a6236", Vector3.UnitY, 3, 0.3f, 0).Coat("door bed", White, texel => texel.Position.Y is > 14 and < 16, grain: 0);

    public static FigureCanvas Buggy(FigureCanvas canvas) => Car(canvas, "#f58a20").Stripe("hood roof", Black, 2).Coat("cage axle floor engine", Steel).Coat("pipe", Chrome);

    public static FigureCanvas Kart(FigureCanvas canvas) => Car(canvas, "#9a4fdc").Stripe("hood nose", White, 1.5f).Coat("floor engine frame bumper", Steel).Coat("pipe", Chrome);

    public static FigureCanvas Tractor(FigureCanvas canvas) => Car(canvas, "#cc4430").Grille().Coat("floor engine frame axle pipe", Steel).Coat("roof hubcap", "#f2e6c4", grain: 0);

    /// <summary>
    /// The windows come after the white, as they lie within it. Of every nine columns the first two
    /// stay white as posts, and so do the last two of the side: columns 0, 1, 9 and 10, for
    /// instance.
    /// </summary>
    public static FigureCanvas Van(FigureCanvas canvas) => Car(canvas, "#f2b632").Coat("cargo roof frame", White, texel => texel.Position.Y > 19, grain: 0).Coat("bumper rack", Chrome, grain: 0)
        .Coat("cargo", "#4a6f8c", texel => texel.Position.Y is > 22 and < 31 && texel.Side != BoxSide.Front && texel.X % 9 > 1 && texel.X < texel.Width - 2, grain: 0).Coat("board", "#48c0c8").Stripe("board", White, 1);

    public static FigureCanvas ScoutHelicopter(FigureCanvas canvas) => Helicopter(canvas, "#f5c62e", Black);

    public static FigureCanvas RescueHelicopter(FigureCanvas canvas) => Helicopter(canvas, "#e2502c", White).Coat("winch pipe", Steel);

    /// <summary>Adds scratches and soot to a painted canvas; each call adds more.</summary>
    internal static FigureCanvas Damage(FigureCanvas canvas, float amount) => canvas
        .Repaint((texel, color) => Noise(texel.Position / 5) < amount ? color.Towards(Rgba.Hex("#2a2422"), 0.6f) : color)
        .Repaint((texel, color) => Noise(texel.Position * new Vector3(0.9f, 0.9f, 0.25f)) > 1.05f - amount * 0.7f ? Rgba.Hex("#9a8f86") : color);

    /// <summary>
    /// The query is lazy: figures are built and drawn while the result is enumerated. All faces get
    /// the figure's one texture, so the name they ask for is ignored.
    /// </summary>
    internal static IEnumerable<(string Path, Bitmap Icon)> DrawIcons() =>
        from model in FigureTextures.Models
        where IsVehicle(model)
        let figure = model.Build()
        let texture = FigureSheets.GetTexture(figure)
        select ($"Textures/Icons/Vehicles/{model.Name}", new ModelView(256, -42, 20).Draw(FigureSheets.GetPosedFaces(figure), _ => texture));

    /// <summary>
    /// Needs the folder name between two slashes, in exactly this case.
    /// </summary>
    internal static bool IsVehicle(FigureModel model) => model.TexturePath.Contains("/Vehicles/", StringComparison.Ordinal);

    /// <summary>
    /// These coats are laid before those of the single models, which can therefore replace them, as
    /// Tractor does with the hubcaps.
    /// </summary>
    static FigureCanvas Car(FigureCanvas canvas, string paint) => Vehicle(canvas, paint).Coat("tire steering", Black, grain: 0.6f).Coat("hubcap", Chrome, grain: 0);

    /// <summary>
    /// The trim is a level band between heights 14 and 18 and a ring around the tail between -44
    /// and -38 along Z. The windows follow it and leave two of every eleven columns as posts. The
    /// blades turn white beyond 33 on both ends, over the black.
    /// </summary>
    static FigureCanvas Helicopter(FigureCanvas canvas, string paint, string trim) => Vehicle(canvas, paint)
        .Coat("cabin boom fin", trim, texel => texel.Position.Y is > 14 and < 18 || texel.Position.Z is < -38 and > -44, grain: 0)
        .Coat("cabin", "#4a6f8c", texel => texel.Side is BoxSide.Left or BoxSide.Right && texel.Position.Y is > 21 and < 29 && texel.X % 11 > 1 && texel.X < texel.Width - 2, grain: 0)
        .Coat("skid strut hub engine", Steel).Coat("blade", Black, grain: 0).Coat("blade", White, texel => MathF.Abs(texel.Position.X) > 33, grain: 0);

    /// <summary>The windscreen is clear but for a few glints, so that the driver can see.</summary>
    static FigureCanvas Vehicle(FigureCanvas canvas, string paint) => canvas
        .Coat("*", paint, grain: 0.1f).Coat("seat", Leather).Coat("light", "#fff6d0", grain: 0).Coat("tail", "#a8202a", grain: 0)
        .Paint("*", texel => texel.Box != "glass" ? null : texel.X + texel.Y is 2 or 4 || texel.Y == 0 ? Rgba.Hex("#cfeaf8") : Rgba.Clear);

    /// <summary>
    /// Centred on the model's middle, where X is 0: a half width of 2 gives a stripe 4 wide,
    /// without its exact borders.
    /// </summary>
    static FigureCanvas Stripe(this FigureCanvas canvas, string boxes, string color, float halfWidth) => canvas.Coat(boxes, color, texel => MathF.Abs(texel.Position.X) < halfWidth, grain: 0);

    /// <summary>
    /// The black slots go over the chrome in odd columns and spare the first and last row as a
    /// frame: 7 columns get slots at 1, 3 and 5. A grille of two rows or fewer stays plain chrome.
    /// </summary>
    static FigureCanvas Grille(this FigureCanvas canvas) => canvas.Coat("grille", Chrome, grain: 0).Coat("grille", Black, texel => texel.X % 2 == 1 && texel.Y > 0 && texel.Y < texel.Height - 1, grain: 0);
}
