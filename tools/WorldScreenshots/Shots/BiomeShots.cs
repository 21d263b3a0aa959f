/*
 * Builds three shots for each biome and one for each texture pack, where the pack shots reuse the
 * scene of LoadingShots.Farm. The callbacks get a place from ViewpointFinder or from the player's
 * first view, move there so that the chunks load, and then raise the eye over obstacles before
 * they capture.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>Each biome: its thumbnail in the lobby, four times of day and its largest village. Also the thumbnails of the texture packs.</summary>
static class BiomeShots
{
    const int ThumbnailWidth = 512;

    /// <summary>
    /// The sun rises towards negative Z and sets towards positive Z; views and the search for a
    /// viewpoint use these directions.
    /// </summary>
    static readonly Vector3 toSunrise = Vector3.Normalize(new(0.1f, 0, -1));
    static readonly Vector3 toSunset = Vector3.Normalize(new(0.1f, 0, 1));

    public static IEnumerable<Shot> All =>
    [
        .. Enum.GetValues<WorldBiome>().SelectMany(static biome => (Shot[])
        [
            new($"Biomes/{FileName(biome)}", Shot.In(biome), TakeThumbnail) { Width = ThumbnailWidth },
            new($"Times/{FileName(biome)}", Shot.In(biome), TakeTimesOfDay) { ViewDistance = 7, UsesEffects = false },
            new($"Villages/{FileName(biome)}", Shot.In(biome), TakeVillage),
        ]),
        .. Directory.GetDirectories(Path.Combine(Assets.Root, "Textures", "Packs")).Select(static folder => Path.GetFileName(folder)).Prepend(BlockTextureManager.DEFAULT_TEXTURE_PACK_NAME)
            .Select(static pack => new Shot($"Packs/{pack}", Shot.In(WorldBiome.MixedForest) with { HasAnimals = false }, LoadingShots.Farm) { Width = ThumbnailWidth, TexturePack = pack, ViewDistance = 14 }),
    ];

    static void TakeVillage(ScreenshotSession session)
    {
        var center = ViewpointFinder.FindVillage();
        session.Capture(center + new Vector3(-22, 26, -36), center + new Vector3(0, 4, 0), hour: 9);
    }

    /// <summary>
    /// Turns MixedForest into mixedForest.
    /// </summary>
    static string FileName(WorldBiome biome) => System.Text.Json.JsonNamingPolicy.CamelCase.ConvertName(biome.ToString());

    /// <summary>Where a new world begins, because its first view faces a landmark.</summary>
    static void TakeThumbnail(ScreenshotSession session)
    {
        // Read before MoveTo, which turns the player to look straight up and would lose the first
        // view.
        var camera = LocalPlayer.Instance!.camera!.Transform;
        var (start, ahead) = (camera.Position, Vector3.Normalize(camera.Forward with { Y = 0 }));
        session.MoveTo(start);
        var eye = ViewpointFinder.RiseAboveObstacles(start + new Vector3(0, 3, 0), ahead);
        // Narrower than the 62 that EnterWorld sets. The next world gets a new camera, so this
        // does not carry over.
        session.Camera.FieldOfView = 56;
        session.Capture(eye, eye + ahead with { Y = 0.03f }, hour: 9);
    }

    static void TakeTimesOfDay(ScreenshotSession session)
    {
        var eye = FindEye(session, 0.5f, toSunset, toSunrise);
        session.Capture(eye, eye + toSunrise, hour: 5.6f, "-1-dawn");
        session.Capture(eye, eye + toSunset with { Y = -0.1f }, hour: 12, "-2-noon");
        session.Capture(eye, eye + toSunset, hour: 18.4f, "-3-dusk");
        session.Capture(eye, eye + toSunset with { Y = 0.1f }, hour: 3.95f, "-4-night");
    }

    /// <summary>
    /// Only the first direction guides the search for a vista, but the eye is raised until it is
    /// clear in all of them. That is why one eye serves the views to both sunset and sunrise.
    /// </summary>
    static Vector3 FindEye(ScreenshotSession session, float waterShare, params Vector3[] directions)
    {
        var eye = ViewpointFinder.FindVista(directions[0], waterShare) + new Vector3(0, 10, 0);
        session.MoveTo(eye);
        return ViewpointFinder.RiseAboveObstacles(eye, directions);
    }
}
