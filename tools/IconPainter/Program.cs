/*
 * Command line entry that either paints the catalogs as PNG files into a texture folder or writes
 * contact sheets of catalogs or screenshots. The arguments are matched first, and a wrong call
 * ends with exit code 2 before anything is written. Painting saves the images one by one, while
 * both kinds of sheet go through ContactSheet.Write.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter;
using Tamberlyn.Tools.IconPainter.Effects;
using Tamberlyn.Tools.IconPainter.Interface;
using Tamberlyn.Tools.IconPainter.Items;
using Tamberlyn.Tools.IconPainter.Products;
using Tamberlyn.Tools.Imaging;

if (args is ["screenshots", var source, var target])
{
    // Sorted, since GetFiles promises no order. The query is lazy: files are decoded when
    // ContactSheet.Write collects them, and each full-size bitmap is released once its small copy
    // exists.
    var screenshots = Directory.GetFiles(source, "*.png").Order().Select(static file =>
    {
        using var screenshot = SKBitmap.Decode(file);
        // Every screenshot is forced to 672 by 378, whatever its shape. Two fit in a row and two
        // rows on a sheet, so a sheet holds four unless long names widen the columns.
        return (Path.GetFileNameWithoutExtension(file), screenshot.Resize(new SKSizeI(672, 378), new SKSamplingOptions(SKCubicResampler.Mitchell)));
    });
    ContactSheet.Write(target, "Screens", screenshots, 1);
    return 0;
}

// "sheets" with just a folder is accepted too and covers all catalogs.
if (args is not (["paint", _] or ["sheets", _] or ["sheets", _, _] or ["sheets", _, _, _]))
{
    Console.Error.WriteLine("""
        Usage:
          IconPainter paint TEXTURES                 write all images into the folder of textures
          IconPainter sheets FOLDER CATALOG [PATTERN]   write enlarged contact sheets of Items, Products, Interface, Emojis or Effects
          IconPainter screenshots SOURCE FOLDER      combine the screenshots in SOURCE into contact sheets
        """);
    return 2;
}

// The key is the argument on the command line and the start of the sheet's file name; Folder is
// relative to the texture folder. Open is a delegate, so a catalog is built only when it is used.
Dictionary<string, (string Folder, Func<SpriteCatalog> Open)> catalogs = new()
{
    ["Items"] = ("Icons/Items", ItemIcons.All),
    ["Interface"] = ("Interface", InterfaceSprites.All),
    ["Emojis"] = ("Icons/Emojis", EmojiSprites.All),
    ["Products"] = ("Icons/Products", ProductIcons.All),
    ["Effects"] = ("Effects", EffectTextures.All),
};

if (args[0] == "paint")
{
    foreach (var (folder, open) in catalogs.Values)
    {
        var images = open().Paint();
        foreach (var (name, image) in images) Save(image, Path.Combine(args[1], folder), name);
        Console.WriteLine($"{images.Length} images in {folder}");
    }
    return 0;
}

// Without this check an unknown name would match nothing below and end as a success without
// sheets.
if (args.Length > 2 && !catalogs.ContainsKey(args[2]))
{
    Console.Error.WriteLine($"\"{args[2]}\" is not one of {string.Join(", ", catalogs.Keys)}.");
    return 2;
}

// The pattern is a regular expression matched anywhere in a name; an empty one matches every
// image.
foreach (var (name, catalog) in catalogs)
    if (args.Length < 3 || args[2] == name)
        ContactSheet.Write(args[1], name, catalog.Open().Paint(args.Length > 3 ? args[3] : ""), 4);
return 0;

static void Save(SKBitmap image, string folder, string name)
{
    Directory.CreateDirectory(folder);
    using var file = File.Create(Path.Combine(folder, name + ".png"));
    image.Encode(file, SKEncodedImageFormat.Png, 100);
}
