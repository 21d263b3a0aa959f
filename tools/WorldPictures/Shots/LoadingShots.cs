/*
 * Composes the scene behind each loading tip. All pairs each entry of tips with its biome and
 * hands its method to a Shot, which runs it with a Studio. Most methods let Scout pick a spot, set
 * up a Stage there, place structures and lamps in coordinates relative to it, and capture at the
 * end, when everything stands. Mountains builds nothing and only looks for a view.
 */
namespace Tamberlyn.Tools.WorldPictures;

/// <summary>The backgrounds of the loading screen. Each illustrates the tip with its number.</summary>
static class LoadingShots
{
    /// <summary>
    /// The order is the numbering: the first entry becomes Loading/tip1. Inserting or moving one
    /// renames the pictures after it, which then no longer match their tips.
    /// </summary>
    static readonly (WorldBiome Biome, Action<Studio> Run)[] tips =
    [
        (WorldBiome.MixedForest, Shelter), (WorldBiome.MixedForest, PlaceShots.TakeCave), (WorldBiome.MixedForest, Farm), (WorldBiome.Taiga, Camp),
        (WorldBiome.MixedForest, Market), (WorldBiome.TropicalForest, Pier), (WorldBiome.Tundra, Mountains), (WorldBiome.Hell, LavaBridge),
        (WorldBiome.Desert, Well), (WorldBiome.SubtropicalForest, Estate),
    ];

    public static IEnumerable<Shot> All => tips.Select(static (tip, index) => new Shot($"Loading/tip{index + 1}", Shot.In(tip.Biome), tip.Run));

    static void Shelter(Studio studio)
    {
        var stage = new Stage(studio, Scout.FindShore());
        // Clearing comes before placing here and in the other scenes that use it, so that it
        // cannot remove what was just built.
        stage.Clear(-2, -12, 17);
        stage.Place("woodlandCottage", -9, -4);
        stage.Lamp(-3, -11);
        stage.Lamp(-12, -12);
        stage.Lamp(-1, -2);
        studio.Capture(stage.At(2, 4.5f, -21), stage.At(0, 5, 0), hour: 18.4f);
    }

    public static void Farm(Studio studio)
    {
        var stage = new Stage(studio, Scout.FindLevelGround());
        stage.Clear(0, 0, 22);
        stage.Place("woodlandField1", -6, -5);
        stage.Place("woodlandField2", 7, -5);
        stage.Place("woodlandBarn", 8, 11);
        stage.Place("woodlandCottage", -8, 10);
        studio.Capture(stage.At(-3, 6, -17), stage.At(0, 3, 4), hour: 8);
    }

    static void Camp(Studio studio)
    {
        var stage = new Stage(studio, Scout.FindShore());
        stage.Clear(0, -9, 14);
        stage.Place("hunterCamp", -3, -6);
        stage.Lamp(4, -5);
        studio.Capture(stage.At(1, 3.5f, -17), stage.At(0, 6, 0), hour: 3.9f);
    }

    static void Market(Studio studio)
    {
        var stage = new Stage(studio, Scout.FindLevelGround());
        stage.Clear(0, 0, 24);
        stage.Place("woodlandSquare", 0, -3);
        stage.Place("woodlandManor", -9, 14);
        stage.Place("woodlandCottage", 9, 13);
        stage.Place("flowerGlade2", -13, -5);
        studio.Capture(stage.At(-8, 6, -18), stage.At(-1, 4, 4), hour: 8.5f);
    }

    static void Pier(Studio studio)
    {
        const int Length = 22;
        // Replaces the height of the shore found, so the deck lies just above the water however
        // high the bank is.
        var stage = new Stage(studio, Scout.FindShore() with { Y = PerlinNoise.WaterLevel + 1 });
        stage.Box(-1, 0, 0, 3, 1, Length, "plankOak");
        for (var z = 3; z < Length; z += 6)
            foreach (var x in (int[])[-2, 2])
            {
                // Seven high from -6, so the post ends at 0, level with the deck, and carries the
                // lamp. Posts stand at z 3, 9, 15 and 21, the last at the deck's outer end.
                stage.Box(x, -6, z, 1, 7, 1, "woodSpruce");
                stage.Lamp(x, z);
            }
        studio.Capture(stage.At(5, 3.5f, 4), stage.At(5.5f, 4, 30), hour: 18.45f);
    }

    static void Mountains(Studio studio)
    {
        var eye = Scout.FindVista(Vector3.UnitX, 0.4f) + new Vector3(0, 9, 0);
        studio.MoveTo(eye);
        // Runs after MoveTo has gone to the first eye, and its result replaces that eye. The
        // capture then looks level along x, because the target differs from the eye only in x.
        eye = Scout.RiseAboveObstacles(eye, Vector3.UnitX);
        studio.Capture(eye, eye + Vector3.UnitX, hour: 6.6f);
    }

    static void LavaBridge(Studio studio)
    {
        const int Length = 36;
        // Four above the level of the lava sea, with supports that reach 8 below the roadway.
        var stage = new Stage(studio, Scout.FindShore() with { Y = PerlinNoise.WaterLevel + 4 });
        stage.Box(-1, 0, 0, 3, 1, Length, "brickGray");
        for (var z = 2; z < Length; z += 8)
        {
            // Five wide under a roadway of three, so each support juts out by one block on both
            // sides and gives the lamps at -2 and 2 a footing.
            stage.Box(-2, -8, z, 5, 9, 1, "brickGray");
            stage.Lamp(-2, z);
            stage.Lamp(2, z);
        }
        // A platform of 13 by 13 that joins the end of the bridge. The tower's place, Length + 6,
        // is its middle.
        stage.Box(-6, -8, Length, 13, 9, 13, "brickGray");
        stage.Place("hellTower", 0, Length + 6);
        studio.Capture(stage.At(10, 5, 6), stage.At(2, 3, Length), hour: 20);
    }

    static void Well(Studio studio)
    {
        var stage = new Stage(studio, Scout.FindLevelGround());
        stage.Place("desertWell", -3, -2);
        stage.Place("palm1", -9, 3);
        stage.Place("palm3", 4, 5);
        // One lower than the others, which sinks the pyramid's base into the sand.
        stage.Place("smallPyramid", 18, 26, y: -1);
        studio.Capture(stage.At(-2, 4, -16), stage.At(1, 5, 4), hour: 8);
    }

    static void Estate(Studio studio)
    {
        // The widest group of buildings, hence the largest cleared area of these scenes.
        var stage = new Stage(studio, Scout.FindLevelGround());
        stage.Clear(0, 0, 27);
        stage.Place("southernManor", 0, 10);
        stage.Place("southernCottage", -17, 3);
        stage.Place("grayTower", 16, 8);
        stage.Place("southernSquare", 2, -7);
        stage.Place("flowerGlade1", -9, -11);
        studio.Capture(stage.At(-7, 7, -24), stage.At(0, 6, 6), hour: 8.5f);
    }
}
