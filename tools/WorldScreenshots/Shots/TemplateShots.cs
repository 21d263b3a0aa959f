/*
 * Yields two shots for each world product: a thumbnail from the first entry in views, and a tour
 * that captures a look from the spawn and then every entry in turn. Both go through Capture, which
 * adds the spawn to the eye and the target, so the views move along when a world's spawn changes.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>The ready-made worlds: their lobby thumbnails, and views at eye level for review. Positions are relative to the spawn.</summary>
static class TemplateShots
{
    const int ThumbnailWidth = 768;

    /// <summary>The first view of each world is its thumbnail.</summary>
    static readonly Dictionary<string, (Vector3 Eye, Vector3 Target)[]> views = new()
    {
        ["castle_town"] = [(new(17, 27, 0), new(-2, 9, 54)), (new(0, 1, 34), new(0, 7, 66)), (new(0, 1, 66), new(0, 2, 80))],
        ["birch_island"] = [(new(-10, 17, -38), new(4, 6, 4)), (new(2, 1, 4), new(12, 2, 14)), (new(-4, 3, 0), new(-8, 2, 18))],
        ["rainbow_run"] = [(new(-9, 15, -9), new(15, 10, 32)), (new(22, 40, 6), new(22, 0, 36)), (new(0, 7, 46), new(26, 10, 40))],
        ["sky_islands"] = [(new(-12, 17, -20), new(0, 4, 30)), (new(0, 4, 26), new(0, 11, 64)), (new(6, 5, 30), new(-30, 9, 30))],
        ["sunny_speedway"] = [(new(-1, 14, -12), new(7, 2, 26)), (new(40, 40, -30), new(40, 0, 16)), (new(-14, 5, 22), new(14, 2, 14))],
        ["inventors_house"] = [(new(8, 7, -2), new(-5, 5, 26)), (new(0, 2, 24), new(0, 0, 36)), (new(5, 3, 24), new(-9, 0, 32))],
        ["desert_arena"] = [(new(-14, 25, -12), new(0, 2, 15)), (new(0, 2, -22), new(0, 7, 0))],
    };

    /// <summary>
    /// The views are looked up inside the lambdas, so a product id without an entry throws when its
    /// shot runs, not while this list is enumerated.
    /// </summary>
    public static IEnumerable<Shot> All => GameDataBase.Instance.worldsItemDataList.SelectMany(static product => (Shot[])
    [
        new($"Worlds/{product.id}", product, session => Capture(session, product, views[product.id][0])) { Width = ThumbnailWidth },
        new($"Tours/{product.id}", product, session => TakeTour(session, product)) { Width = ThumbnailWidth, UsesEffects = false },
    ]);

    static void TakeTour(ScreenshotSession session, WorldProductData product)
    {
        // Looks level along +z from one unit above the spawn.
        Capture(session, product, (Vector3.UnitY, new Vector3(0, 1, 10)), "-spawn");
        foreach (var (i, view) in views[product.id].Index())
            Capture(session, product, view, $"-{i}");
    }

    static void Capture(ScreenshotSession session, WorldProductData product, (Vector3 Eye, Vector3 Target) view, string suffix = "")
    {
        var info = product.worldInfo;
        var spawn = new Vector3(info.spawnX, info.spawnY, info.spawnZ);
        // Scales dayTime so that 255 becomes hour 24; a value of 85 gives hour 8.
        session.Capture(spawn + view.Eye, spawn + view.Target, hour: info.dayTime * 24f / byte.MaxValue, suffix);
    }
}
