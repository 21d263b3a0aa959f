using Tamberlyn.Painter;

if (args.Length == 0)
{
    Console.WriteLine("""
        Paints the pictures of all blocks.
          paint ASSETS            write the pictures into an assets folder
          sheets [FOLDER]         write contact sheets to look at (default: out)
        """);
    return 1;
}

var gallery = new Gallery();
TerrainPictures.Paint(gallery);
FlowerPictures.Paint(gallery);
MushroomPictures.Paint(gallery);
PlantPictures.Paint(gallery);
BuildingPictures.Paint(gallery);
ElementPictures.Paint(gallery);
SpacePictures.Paint(gallery);

switch (args[0])
{
    case "paint":
        foreach (var (name, picture) in gallery.Pictures)
            PngFile.Write(Path.Combine(args[1], "Textures", "Blocks", name + ".png"), picture);
        return 0;
    case "sheets":
        var folder = args.Length > 1 ? args[1] : "out";
        var all = gallery.Pictures.Select(pair => (pair.Key, pair.Value)).ToList();
        if (args.Length > 2) all = all.Where(entry => args[2].Split(',').Any(start => entry.Key.StartsWith(start, StringComparison.Ordinal))).ToList();
        for (var first = 0; first < all.Count; first += 70)
            ContactSheet.Write(Path.Combine(folder, $"blocks{first / 70 + 1}.png"), all.Skip(first).Take(70).ToList(), 10, 128);
        var ground = all.Where(entry => !entry.Key.Contains("_side") && !entry.Key.StartsWith("ore") && entry.Value[0, 0].A == 255).ToList();
        ContactSheet.Write(Path.Combine(folder, "tiling.png"), ground.Select(entry => (entry.Key, Picture.From((x, y) => entry.Value[x, y], 96, 96))).ToList(), 8, 192);
        return 0;
    default:
        Console.Error.WriteLine($"\"{args[0]}\" is not a command of the painter.");
        return 1;
}
