/*
 * Links each model name to a function that paints its texture, and runs these functions to get
 * bitmaps. The painters are gathered once by reflection; Paint chooses the models to do, and
 * PaintStages gives each a new canvas and yields one bitmap, or three for a vehicle. PaintAll
 * returns the results for all models, while Repaint writes those of a single figure over its
 * files.
 */
using System.Reflection;
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Paints the textures of figures. A figure without a painter gets a template to paint over by hand, unless its texture exists.</summary>
static class FigureTextures
{
    /// <summary>
    /// Must stay above painters, which reads it, since static fields are initialized in the order
    /// of the text. Public methods with equal names in these classes, even in different case, make
    /// the dictionary's constructor throw.
    /// </summary>
    static readonly Type[] painterClasses =
        [typeof(FarmAnimals), typeof(Horses), typeof(HoofedAnimals), typeof(Predators), typeof(ApesAndHares), typeof(Birds), typeof(SeaAnimals), typeof(Crawlers), typeof(Saurians), typeof(Vehicles)];

    /// <summary>By the name of the model file. A painter is the public method of that name in one of <see cref="painterClasses"/>.</summary>
    static readonly Dictionary<string, Func<FigureCanvas, Bitmap>> painters = new(
        painterClasses.SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
            .Select(method => KeyValuePair.Create(method.Name, ToPainter(method.CreateDelegate<Func<FigureCanvas, FigureCanvas>>()))), StringComparer.OrdinalIgnoreCase)
    {
        // These two return finished bitmaps and so need no ToPainter; the person ignores its
        // canvas.
        ["treasureChest"] = TreasureChest.Paint,
        ["person"] = _ => LookCatalog.FirstLook(),
    };

    /// <summary>In the order of <see cref="BoxSide"/>.</summary>
    static readonly Ramp templateColors = Ramp.Of("#d9605a #5a8fd9 #d9a05a #9a6fd0 #7cc46a #8a8a8a");

    /// <summary>All models except body plans.</summary>
    public static IEnumerable<FigureModel> Models => FigureCheck.ModelPaths.Select(path => Assets.Load<FigureModel>(path)!).Where(model => !model.IsAbstract);

    /// <summary>The textures with their asset paths.</summary>
    public static IEnumerable<(string Path, Bitmap Texture)> PaintAll() => Paint(Models);

    /// <summary>
    /// The name must match in case here, although painters ignores case.
    /// </summary>
    public static void Repaint(string name)
    {
        var model = Models.FirstOrDefault(model => model.Name == name) ?? throw new ArgumentException($"There is no figure '{name}'.");
        // Empty if the figure has no painter and its texture file exists, so that work done by
        // hand is not overwritten.
        var textures = Paint([model]).ToArray();
        foreach (var (path, texture) in textures)
        {
            PngFile.Write(Path.Combine(Assets.Root, path + ".png"), texture);
            Console.WriteLine($"Wrote assets/{path}.png");
        }
        if (textures.Length == 0)
            Console.WriteLine($"Kept assets/{model.TexturePath}.png, which is painted by hand. Delete it to get a new template.");
    }

    static IEnumerable<(string Path, Bitmap Texture)> Paint(IEnumerable<FigureModel> models) =>
        from model in models
        where painters.ContainsKey(model.Name) || Assets.FindFile(model.TexturePath, ".png") is null
        from texture in PaintStages(model)
        select texture;

    /// <summary>
    /// The stages share one canvas and must be yielded in this order, since the damage is applied
    /// to what the painter has left on it. ToBitmap copies, so a bitmap yielded earlier does not
    /// change with the canvas.
    /// </summary>
    static IEnumerable<(string Path, Bitmap Texture)> PaintStages(FigureModel model)
    {
        var canvas = new FigureCanvas(model);
        yield return (model.TexturePath, painters.GetValueOrDefault(model.Name, PaintTemplate)(canvas));
        if (!Vehicles.IsVehicle(model))
            yield break;
        yield return (model.TexturePath + "_damaged", Vehicles.Damage(canvas, 0.3f).ToBitmap());
        yield return (model.TexturePath + "_wrecked", Vehicles.Damage(canvas, 0.55f).ToBitmap());
    }

    static Func<FigureCanvas, Bitmap> ToPainter(Func<FigureCanvas, FigureCanvas> paint) => canvas => paint(canvas).ToBitmap();

    /// <summary>
    /// The first row and column of each side are darker, which makes the borders between sides
    /// visible.
    /// </summary>
    static Bitmap PaintTemplate(FigureCanvas canvas) =>
        canvas.Paint("*", texel => templateColors[(int)texel.Side].Scaled(texel.X == 0 || texel.Y == 0 ? 0.8f : 1)).ToBitmap();
}
