/*
 * Builds each chosen scene in a fresh grid and saves a picture of it, then does the same for one
 * village in every texture pack and draws the logo and icon. Take and TakePacks choose the scenes,
 * Photograph builds and renders one, and Save writes the result below the target folder. The name
 * prefix in only decides throughout what is made.
 */
using SkiaSharp;
using Tamberlyn.Tools.ScenePainter.Rendering;
using Tamberlyn.Tools.ScenePainter.Scenes;
using Tamberlyn.Tools.ScenePainter.World;

if (args.Length is < 1 or > 3)
{
    Console.Error.WriteLine("""
        Usage:
          ScenePainter TEXTURES [FOLDER] [NAME]   build small worlds from the pictures of the blocks and take pictures of them;
                                                  FOLDER is where they go (default: TEXTURES), NAME how a single picture begins
        """);
    return 2;
}

string blocks = Path.Combine(args[0], "Blocks"), target = args.Length > 1 ? args[1] : args[0], only = args.Length > 2 ? args[2] : "";
Take("Biomes", BiomeScenes.All, 512, 288);
Take("Loading", LoadingScenes.All, 960, 540);
TakePacks();
// Both images hang on the word logo: the prefix "lo" makes the two of them, "tip" neither.
if ("logo".StartsWith(only, StringComparison.Ordinal))
{
    using var logo = Logo.Draw(new Palette(blocks), 1152, 160);
    Save(logo, Path.Combine("Interface", "logo.png"), SKEncodedImageFormat.Png);
    using var icon = Logo.DrawIcon(new Palette(blocks), 256);
    Save(icon, Path.Combine("Interface", "windowIcon.png"), SKEncodedImageFormat.Png);
}
return 0;

void Take(string folder, Scene[] scenes, int width, int height)
{
    foreach (var scene in scenes.Where(scene => scene.Name.StartsWith(only, StringComparison.Ordinal)))
        Photograph(scene, new Palette(blocks), Path.Combine(folder, scene.Name), width, height);
}

// The same village in every texture pack.
void TakePacks()
{
    var village = LoadingScenes.All.First(scene => scene.Name == "tip5");
    // The plain blocks come first, under the name Default. The Packs folder must exist, or
    // GetDirectories throws.
    foreach (string pack in Directory.GetDirectories(Path.Combine(args[0], "Packs")).Prepend(blocks))
    {
        string name = pack == blocks ? "Default" : Path.GetFileName(pack);
        if (name.StartsWith(only, StringComparison.Ordinal)) Photograph(village, new Palette(pack, blocks), Path.Combine("Packs", name), 512, 288);
    }
}

void Photograph(Scene scene, Palette palette, string name, int width, int height)
{
    var grid = new Grid(palette, 300, 100, 300);
    var camera = scene.Build(grid);
    // Light has to be spread after the scene is built and before the renderer reads it.
    grid.SpreadLight();
    using var picture = new Renderer(grid, scene.Weather).Take(camera, width, height);
    Save(picture, name + ".jpg", SKEncodedImageFormat.Jpeg);
}

void Save(SKBitmap picture, string name, SKEncodedImageFormat format)
{
    string path = Path.Combine(target, name);
    // File.Create makes no folders, so they must exist before it runs.
    Directory.CreateDirectory(Path.GetDirectoryName(path)!);
    using var file = File.Create(path);
    picture.Encode(file, format, 90);
    Console.WriteLine(path);
}
