/*
 * Builds a small scene for each tip and captures it once. Most scenes make a Stage at a spot from
 * ViewpointFinder, clear the ground, place structures and lamps, and aim the camera, all in
 * coordinates relative to that spot. Mountains and DesertTown use the generated land as it is, and
 * the cave scene comes from PlaceShots.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>The backgrounds of the loading screen. Each illustrates the tip with its number.</summary>
static class LoadingShots
{
    /// <summary>
    /// The position decides the file name: the first entry becomes tip1, so inserting or reordering
    /// entries renumbers the images after it.
    /// </summary>
    static readonly (WorldBiome Biome, Action<ScreenshotSession> Run)[] tips =
    [
        (WorldBiome.MixedForest, Shelter), (WorldBiome.MixedForest, PlaceShots.TakeCave), (WorldBiome.MixedForest, Farm), (WorldBiome.MixedForest, Camp),
        (WorldBiome.MixedForest, Market), (WorldBiome.TropicalForest, Pier), (WorldBiome.Tundra, Mountains), (WorldBiome.Hell, LavaBridge),
        (WorldBiome.Desert, DesertTown), (WorldBiome.Savannah, Temple),
    ];

    public static IEnumerable<Shot> All => tips.Select(static (tip, index) => new Shot($"Loading/tip{index + 1}", Shot.In(tip.Biome), tip.Run));

    static void Shelter(ScreenshotSession session)
    {
        var stage = new Stage(session, ViewpointFinder.FindShore());
        stage.Clear(-2, -12, 17);
        stage.Clear(-16, -4, 9);
        stage.Place("woodlandCottage", -9, -4);
        stage.Lamp(-3, -11);
        stage.Lamp(-12, -12);
        stage.Lamp(-1, -2);
        session.Capture(stage.At(2, 4.5f, -21), stage.At(0, 5, 0), hour: 18.4f);
    }

    /// <summary>
    /// BiomeShots uses this scene for the thumbnail of each texture pack too, so a change here also
    /// alters those images.
    /// </summary>
    public static void Farm(ScreenshotSession session)
    {
        var stage = new Stage(session, ViewpointFinder.FindLevelGround());
        stage.Clear(0, 0, 22);
        stage.Place("woodlandField1", -6, -5);
        stage.Place("woodlandField2", 7, -5);
        stage.Place("woodlandBarn", 8, 11);
        stage.Place("woodlandCottage", -8, 10);
        session.Capture(stage.At(-3, 6, -17), stage.At(0, 3, 4), hour: 8);
    }

    /// <summary>
    /// Clears the same area as Shelter, so both scenes share the look of the shore but not the
    /// buildings.
    /// </summary>
    static void Camp(ScreenshotSession session)
    {
        var stage = new Stage(session, ViewpointFinder.FindShore());
        stage.Clear(-2, -12, 17);
        stage.Clear(-16, -4, 9);
        stage.Place("hunterCamp", -3, -6);
        stage.Lamp(4, -5);
        session.Capture(stage.At(-0.5f, 4.5f, -18), stage.At(-3, 6, 0), hour: 4.2f);
    }

    static void Market(ScreenshotSession session)
    {
        var stage = new Stage(session, ViewpointFinder.FindLevelGround());
        stage.Clear(0, 0, 24);
        stage.Place("woodlandSquare", 0, -3);
        stage.Place("woodlandManor", -9, 14);
        stage.Place("woodlandCottage", 9, 13);
        stage.Place("flowerGlade2", -13, -5);
        session.Capture(stage.At(-8, 6, -18), stage.At(-1, 4, 4), hour: 8.5f);
    }

    static void Pier(ScreenshotSession session)
    {
        const int Length = 22;
        // Takes only X and Z from the shore. The height is tied to the water level, so the deck
        // lies just above the water however high the shore is.
        var stage = new Stage(session, ViewpointFinder.FindShore() with { Y = PerlinNoise.WaterLevel + 1 });
        stage.Box(-1, 0, 0, 3, 1, Length, "plankOak");
        // Posts stand at 3, 9, 15 and 21 on both sides of the three blocks wide deck. Each is 7
        // blocks high from -6, so its top is level with the deck and carries a lamp.
        for (var z = 3; z < Length; z += 6)
            foreach (var x in (int[])[-2, 2])
            {
                stage.Box(x, -6, z, 1, 7, 1, "woodSpruce");
                stage.Lamp(x, z);
            }
        session.Capture(stage.At(5, 3.5f, 4), stage.At(5.5f, 4, 30), hour: 18.45f);
    }

    static void Mountains(ScreenshotSession session)
    {
        var eye = ViewpointFinder.FindVista(Vector3.UnitZ, 0.5f) + new Vector3(0, 18, 0);
        session.MoveTo(eye);
        // Raised only after the move, when the chunks around the first eye are loaded. If the eye
        // changes, Capture moves there.
        eye = ViewpointFinder.RiseAboveObstacles(eye, Vector3.UnitZ);
        session.Capture(eye, eye + new Vector3(0, -0.08f, 1), hour: 7.5f);
    }

    static void LavaBridge(ScreenshotSession session)
    {
        const int Length = 36;
        var stage = new Stage(session, ViewpointFinder.FindShore() with { Y = PerlinNoise.WaterLevel + 4 });
        stage.Box(-1, 0, 0, 3, 1, Length, "brickGray");
        // Piers stand at 2, 10, 18, 26 and 34. They are five blocks wide, one more than the deck
        // on each side, which leaves room for the lamps at -2 and 2.
        for (var z = 2; z < Length; z += 8)
        {
            stage.Box(-2, -8, z, 5, 9, 1, "brickGray");
            stage.Lamp(-2, z);
            stage.Lamp(2, z);
        }
        // A platform of 13 by 13 blocks that begins where the deck ends. Its middle is at Length +
        // 6, which is where the tower goes.
        stage.Box(-6, -8, Length, 13, 9, 13, "brickGray");
        stage.Place("hellTower", 0, Length + 6);
        session.Capture(stage.At(10, 5, 6), stage.At(2, 3, Length), hour: 20);
    }

    static void DesertTown(ScreenshotSession session)
    {
        var center = ViewpointFinder.FindVillage();
        session.Capture(center + new Vector3(-18, 17, -34), center + new Vector3(2, 5, 4), hour: 7.5f);
    }

    static void Temple(ScreenshotSession session)
    {
        var stage = new Stage(session, ViewpointFinder.FindLevelGround());
        stage.Clear(0, -2, 27);
        stage.Place("stepTemple", 0, 10);
        stage.Place("sandTower", -16, 6);
        stage.Place("sandColumns", 16, 2);
        // Four pieces, each as long as the step of 4, form an unbroken path from -14 up to the
        // temple side, with a pair of lamps at the start of each.
        for (var z = -14; z < 0; z += 4)
        {
            stage.Box(-1, 0, z, 3, 1, 4, "brickGray");
            stage.Lamp(-2, z);
            stage.Lamp(2, z);
        }
        session.Capture(stage.At(-7, 5, -20), stage.At(0, 6, 6), hour: 6.3f);
    }
}
