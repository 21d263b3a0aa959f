/*
 * Loads the game's content tables, then builds the ready-made worlds one by one and writes them
 * below the folder given as argument.
 */
using Tamberlyn.Tools.TemplateMaker;
using Tamberlyn.Tools.TemplateMaker.Worlds;

if (args.Length != 1)
{
    Console.Error.WriteLine("""
        Usage: TemplateMaker ASSETS
        Writes the ready-made worlds to Worlds and Content/Worlds in that folder.
        """);
    return 2;
}

// Terrain reads WorldData and TemplateWriter looks up creatures, items and blocks, so the tables
// are filled before the first build.
GameStart.RegisterContent();
BlockDataBase.Initialize();
ItemDataBase.Initialize();
WorldData.Initialize();
CreatureDataBase.Initialize();
Func<WorldTemplate>[] builders = [CastleTown.Build, SurvivalIsland.Build, ParkourCourse.Build, SkyIslands.Build, RaceTrack.Build, InventorsHouse.Build, DesertArena.Build];
foreach (var build in builders)
    TemplateWriter.Write(build(), args[0]);
return 0;
