/*
 * Writes a PNG for each chosen shot into the given folder, with one Studio for all of them because
 * its constructor starts the engine.
 */
using Tamberlyn.Tools.WorldPictures;

if (args.Length is < 1 or > 3)
{
    Console.Error.WriteLine("""
        Usage:
          WorldPictures FOLDER [NAME] [SEED]   generate worlds and take pictures of each landscape, a village, a river mouth and a cave hall;
                                               NAME is how those to take begin
        """);
    return 2;
}

// The seed is the third argument, so giving one requires a name prefix as well.
var seed = args.Length > 2 ? int.Parse(args[2]) : 7;
Directory.CreateDirectory(args[0]);
using var studio = new Studio(1280, 720);
foreach (var shot in Shots.All.Where(shot => args.Length < 2 || shot.Name.StartsWith(args[1], StringComparison.OrdinalIgnoreCase)))
{
    var file = Path.Combine(args[0], shot.Name + ".png");
    File.WriteAllBytes(file, studio.Take(shot, seed));
    Console.WriteLine(file);
}
return 0;
