/*
 * Groups the structure files by parent folder and cuts each group, in path order, into sheets of
 * up to twelve, with one shot per sheet. Show finds each structure again by its file name, so a
 * file whose name matches no structure in the library makes First throw.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>All structures, in rows on a flat meadow; the first one is at the lower left.</summary>
static class StructureShots
{
    const int Columns = 4;
    const int Rows = 3;

    public static IEnumerable<Shot> All =>
        from file in Directory.EnumerateFiles(Path.Combine(Assets.Root, StructureLibrary.Folder), "*.yaml", SearchOption.AllDirectories).Order()
        group Path.GetFileNameWithoutExtension(file) by Path.GetFileName(Path.GetDirectoryName(file)) into folder
        from sheet in folder.Chunk(Columns * Rows).Index()
        select new Shot($"Structures/{folder.Key}-{sheet.Index + 1}", Shot.OnMeadow, session => Show(session, sheet.Item)) { ViewDistance = 12, Width = 1920 };

    static void Show(ScreenshotSession session, string[] names)
    {
        var structures = Array.ConvertAll(names, static name => StructureLibrary.All.First(structure => structure.Name == name));
        var spacing = structures.Max(static structure => Math.Max(structure.sizeX, structure.sizeZ)) + 3;
        var stage = new Stage(session, ViewpointFinder.Ground(256, 256));
        // With a spacing of 10, the columns stand at x -15, -5, 5 and 15, and the rows at z -10, 0
        // and 10.
        foreach (var (i, structure) in structures.Index())
            stage.Place(structure, (int)((i % Columns - (Columns - 1) / 2f) * spacing), (i / Columns - Rows / 2) * spacing);
        var distance = Math.Max(spacing * Columns * 0.62f, 20);
        session.Capture(stage.At(0, distance * 0.72f, -distance), stage.At(0, 2, 0), hour: 10);
    }
}
