/*
 * Builds one list of shots from all the shot classes, keeps those whose name starts with one of
 * the given prefixes, ignoring case, and takes them one after another in a single game session.
 */
using Tamberlyn.Tools.WorldScreenshots;

if (args.Length < 2)
{
    Console.Error.WriteLine("""
        Usage: WorldScreenshots FOLDER PREFIX...
        Takes the screenshots whose names begin with a prefix, in the real game.
          Biomes Loading Packs Interface Worlds    the game's own textures; write them to assets/Textures
          Landscapes Times Places Distances Villages Structures Tours   for review
        """);
    return 2;
}

// Starts the game before the lists below are enumerated, as DistanceShots.All reads the game
// database while it builds its shots.
using var session = new ScreenshotSession(args[0]);
Shot[] shots = [.. BiomeShots.All, .. DistanceShots.All, .. LandscapeShots.All, .. LoadingShots.All, .. LogoShots.All, .. PlaceShots.All, .. StructureShots.All, .. TemplateShots.All];
var selected = shots.Where(shot => args[1..].Any(prefix => shot.Name.StartsWith(prefix, StringComparison.OrdinalIgnoreCase))).ToArray();
foreach (var shot in selected)
    session.Take(shot);
if (selected.Length == 0)
    Console.Error.WriteLine($"No name begins like that. The names are: {string.Join(' ', shots.Select(static shot => shot.Name))}");
return selected.Length > 0 ? 0 : 2;
