using SkiaSharp;
using Tamberlyn.Tools.IconPainter;
using Tamberlyn.Tools.IconPainter.Icons;

const int PerSheet = 120;

if (args is not (["paint", _] or ["sheets", _] or ["sheets", _, _]))
{
    Console.Error.WriteLine("""
        Usage:
          IconPainter paint FOLDER             write every item's picture into the folder
          IconPainter sheets FOLDER [PATTERN]  write enlarged contact sheets into the folder
        """);
    return 2;
}

string folder = Directory.CreateDirectory(args[1]).FullName;
var book = ItemIcons.All();
var pictures = book.Paint(args.Length > 2 ? args[2] : "")
    .Select(icon => (icon.Name, Picture: icon.Picture.ToBitmap())).ToArray();
if (args[0] == "paint")
{
    foreach (var (name, picture) in pictures) Save(picture, name);
}
else
{
    int sheet = 0;
    foreach (var part in pictures.Chunk(PerSheet)) Save(ContactSheet.Compose(part, 12, 4), $"items{++sheet}");
}
Console.WriteLine($"{pictures.Length} pictures in {folder}");
return 0;

void Save(SKBitmap picture, string name)
{
    using var file = File.Create(Path.Combine(folder, name + ".png"));
    picture.Encode(file, SKEncodedImageFormat.Png, 100);
}
