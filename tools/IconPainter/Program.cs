using SkiaSharp;
using Tamberlyn.Tools.IconPainter;
using Tamberlyn.Tools.IconPainter.Effects;
using Tamberlyn.Tools.IconPainter.Interface;
using Tamberlyn.Tools.IconPainter.Items;
using Tamberlyn.Tools.IconPainter.Products;
using Tamberlyn.Tools.Pictures;

if (args is ["screenshots", var source, var target])
{
    var screenshots = Directory.GetFiles(source, "*.png").Order().Select(static file =>
    {
        using var screenshot = SKBitmap.Decode(file);
        return (Path.GetFileNameWithoutExtension(file), screenshot.Resize(new SKSizeI(672, 378), new SKSamplingOptions(SKCubicResampler.Mitchell)));
    });
    ContactSheet.Write(target, "Screens", screenshots, 1);
    return 0;
}

if (args is not (["paint", _] or ["sheets", _] or ["sheets", _, _] or ["sheets", _, _, _]))
{
    Console.Error.WriteLine("""
        Usage:
          IconPainter paint TEXTURES                 write all pictures into the folder of textures
          IconPainter sheets FOLDER BOOK [PATTERN]   write enlarged contact sheets of Items, Products, Interface, Emojis or Effects
          IconPainter screenshots SOURCE FOLDER      combine the screenshots in SOURCE into contact sheets
        """);
    return 2;
}

Dictionary<string, (string Folder, Func<PictureBook> Open)> books = new()
{
    ["Items"] = ("Icons/Items", ItemIcons.All),
    ["Interface"] = ("Interface", InterfacePictures.All),
    ["Emojis"] = ("Icons/Emojis", EmojiPictures.All),
    ["Products"] = ("Icons/Products", ProductPictures.All),
    ["Effects"] = ("Effects", EffectPictures.All),
};

if (args[0] == "paint")
{
    foreach (var (folder, open) in books.Values)
    {
        var pictures = open().Paint();
        foreach (var (name, picture) in pictures) Save(picture, Path.Combine(args[1], folder), name);
        Console.WriteLine($"{pictures.Length} pictures in {folder}");
    }
    return 0;
}

if (args.Length > 2 && !books.ContainsKey(args[2]))
{
    Console.Error.WriteLine($"\"{args[2]}\" is not one of {string.Join(", ", books.Keys)}.");
    return 2;
}

foreach (var (name, book) in books)
    if (args.Length < 3 || args[2] == name)
        ContactSheet.Write(args[1], name, book.Open().Paint(args.Length > 3 ? args[3] : ""), 4);
return 0;

static void Save(SKBitmap picture, string folder, string name)
{
    Directory.CreateDirectory(folder);
    using var file = File.Create(Path.Combine(folder, name + ".png"));
    picture.Encode(file, SKEncodedImageFormat.Png, 100);
}
