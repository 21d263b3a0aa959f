/*
 * Builds garden buildings and statues, some from plain boxes, others from loops that derive sizes
 * from a height, a storey or a position along z. Each chain works on one model, and details such
 * as eyes, doors and lamps come late because they replace cells of the bodies beneath. Dial makes
 * a nameless part that ClockTower places on its walls; the other builders are gathered by All,
 * which runs them at each call.
 */
namespace Tamberlyn.Tools.StructureMaker.Buildings;

/// <summary>Garden pieces and statues.</summary>
static class Ornaments
{
    public static Model[] All() => [Fountain(), Gazebo(), Windmill(), KnightStatue(), Sphinx(), GiantDuck(), Pagoda(), ClockTower(), StoneBridge(), Greenhouse()];

    /// <summary>
    /// The upper bowl is written after the column and replaces its cell at y = 4 with glass.
    /// </summary>
    static Model Fountain() => new Model("fountain")
        .Round(4, 0, 0, "blockWhite", "blockWhite").Round(4, 1, 1, "blockWhite", "water").Box(0, 1, 0, 0, 5, 0, "blockWhite").Round(2, 4, 4, "blockWhite half", "glassBlue").Set(0, 6, 0, "blockGlowBlue")
        .Posts(4, 4, 0, 0, "blockGray").Posts(4, 4, 1, 1, "lamp");

    /// <summary>
    /// Fence and floor share the layer y = 0, so the entrance is made by laying slabs over the
    /// fence again. The light at y = 7 sits in the hollow of the roof, just under its peak at y =
    /// 8.
    /// </summary>
    static Model Gazebo() => new Model("gazebo")
        .Box(-3, 0, -3, 3, 0, 3, "slabWood").Walls(3, 3, 0, 0, "fenceWood").Box(-1, 0, -3, 1, 0, -3, "slabWood").Posts(3, 3, 0, 3, "woodBirch").HipRoof(3, 3, 4, "brickSage")
        .Set(0, 7, 0, "blockGlowYellow").Dining(0, 0, 1).Posts(4, 4, 0, 0, "leafGreenLight");

    /// <summary>
    /// The arms cross at (0, 11) and reach 7 cells each way. The four cloths are one shape in
    /// quarter turns about that hub: 1 to 2 right and 2 to 7 up becomes 2 to 7 right and 1 to 2
    /// down. Change one and the others must follow.
    /// </summary>
    static Model Windmill() => new Model("windmill")
        .Round(4, 0, 3, "stone", "air").Round(3, 4, 11, "brickWhite", "air").Round(4, 4, 4, "plankDarkOak").Cone(4, 12, 5, "hayDry").Door(0, 0, -4).Pair(3, 7, 0, 3, 8, 0, "glassWhite")
        .Box(0, 11, -5, 0, 11, -3, "woodOak").Furnish(-1, 0, 2, "barrel grinder chest").Set(2, 0, 0, "hayNormal").Set(-2, 0, 0, "lamp")
        .Box(0, 4, -6, 0, 18, -6, "woodOak").Box(-7, 11, -6, 7, 11, -6, "woodOak")
        .Box(1, 13, -6, 2, 18, -6, "blockWhite").Box(-2, 4, -6, -1, 9, -6, "blockWhite").Box(2, 9, -6, 7, 10, -6, "blockWhite").Box(-7, 12, -6, -2, 13, -6, "blockWhite").Floor("plankOak");

    /// <summary>
    /// The statue faces −z: sword and shield stand at z = -2, the cape hangs at z = 2. Belt, visor
    /// and the cross on the shield only show because they are written after the blocks they cover.
    /// </summary>
    static Model KnightStatue() => new Model("knightStatue")
        .Box(-3, 0, -3, 3, 1, 3, "blockBlack").Pair(1, 2, -1, 2, 2, 1, "andesite").Pair(1, 3, 0, 2, 7, 1, "blockGray").Box(-2, 8, -1, 2, 13, 1, "blockGray").Box(-2, 8, -1, 2, 8, 1, "blockBrown")
        .Pair(3, 12, -1, 4, 13, 1, "andesite").Pair(3, 9, 0, 3, 11, 0, "blockGray").Box(-2, 4, 2, 2, 13, 2, "blockRed")
        .Box(-1, 14, -1, 1, 17, 1, "blockWhite").Box(-1, 16, -1, 1, 16, -1, "blockBlack").Set(0, 15, -1, "blockBlack").Box(0, 18, 0, 0, 18, 2, "blockRed")
        .Box(4, 8, -2, 4, 19, -2, "blockWhite").Box(3, 10, -2, 5, 10, -2, "blockYellow").Box(3, 9, -1, 4, 9, -1, "blockGray")
        .Box(-5, 7, -2, -1, 11, -2, "blockRed").Box(-4, 6, -2, -2, 6, -2, "blockRed").Box(-3, 5, -2, -3, 11, -2, "blockYellow").Box(-5, 9, -2, -1, 9, -2, "blockYellow");

    /// <summary>
    /// The headdress is striped by the parity of y and narrows above y = 11: that layer is 9 wide
    /// and black, the next 7 wide and yellow. The face follows, since it replaces part of the front
    /// of the stripes.
    /// </summary>
    static Model Sphinx() => new Model("sphinx")
        .Box(-4, 0, -10, 4, 0, 9, "limestone").Box(-3, 1, -3, 3, 5, 7, "sandstone").Box(-2, 6, -3, 2, 6, 6, "sandstone").Pair(2, 1, -9, 3, 2, -4, "sandstone").Pair(4, 1, 3, 4, 3, 7, "sandstone")
        .Each(6, 13, 1, static (model, y) => model.Box(y > 11 ? -3 : -4, y, -3, y > 11 ? 3 : 4, y, 0, y % 2 == 0 ? "blockYellow" : "blockBlack"))
        .Box(-2, 7, -5, 2, 11, -3, "sandstone").Box(-2, 12, -5, 2, 12, -4, "blockYellow").Pair(1, 10, -5, "blockBlack").Set(0, 9, -6, "sandstone").Box(0, 5, -5, 0, 6, -5, "blockBrown").Box(0, 1, 8, 3, 1, 8, "sandstone");

    /// <summary>
    /// Body and head are solid ellipsoids. Scaling z by 0.72 stretches the body to 5.4 / 0.72 = 7.5
    /// cells each way, and starting at y = 0 cuts off its underside so that it sits flat. The head
    /// is centred at z = -3.
    /// </summary>
    static Model GiantDuck() => new Model("giantDuck")
        .Shape(6, 0, 14, 9, static (x, y, z) => Masonry.IsInEllipsoid(x, y - 2, z * 0.72, 5.4, 4.6) || Masonry.IsInEllipsoid(x, y - 9, z + 3, 3.6, 3.6) ? "blockYellow" : null)
        .Box(-1, 4, 6, 1, 6, 7, "blockYellow").Box(0, 6, 8, 0, 7, 8, "blockYellow").Box(-1, 8, -8, 1, 8, -6, "brickRed").Box(-1, 7, -7, 1, 7, -6, "brickRed").Pair(2, 10, -5, 3, 10, -4, "blockBlack")
        .Pair(6, 2, -2, 6, 3, 3, "brickYellow");

    /// <summary>
    /// Each storey is 4 high and one cell narrower on every side than the one below, with its eaves
    /// level with its ceiling at y = 4 * i + 3. Pillar and ladder wait until after the loop,
    /// because Storey clears the inside and would cut them; the ladder then opens the ceilings at y
    /// = 3, 7 and 11.
    /// </summary>
    static Model Pagoda() => new Model("pagoda")
        .Each(0, 3, 1, static (model, i) => model.Storey(5 - i, 5 - i, 4 * i, "blockWhite", "blockRed", "plankDarkOak").Walls(7 - i, 7 - i, 4 * i + 3, 4 * i + 3, "brickSage half")
            .Walls(6 - i, 6 - i, 4 * i + 3, 4 * i + 3, "brickSage").Posts(7 - i, 7 - i, 4 * i + 3, 4 * i + 3, "blockYellow").Set(1, 4 * i, -1, "lamp"))
        .HipRoof(2, 2, 16, "brickSage").Box(0, 20, 0, 0, 22, 0, "blockYellow").Door(0, 0, -5).Box(0, 0, 1, 0, 11, 1, "blockRed").Ladder(0, 0, 11, 0)
        .Furnish(-3, 0, 4, "bookshelf chest bookshelf").Bed(-3, 4, 3, "Red").Floor("plankDarkOak");

    /// <summary>
    /// The dial is placed at y = 16 with turns from 0 to 3. It fills y = 13 to 19 and so fits the
    /// upper walls, which span 12 to 20. The ladder ends in the floor at y = 12 and opens it.
    /// </summary>
    static Model ClockTower() => new Model("clockTower")
        .Each(0, 8, 4, static (model, y) => model.Storey(3, 3, y, "brickYellow", "limestone").Set(-2, y, -2, "lamp")).Walls(4, 4, 12, 20, "limestone").Box(-4, 12, -4, 4, 12, 4, "limestone")
        .Each(0, 3, 1, static (model, turns) => model.Place(Dial(), 0, 16, 0, turns)).HipRoof(4, 4, 21, "brickSage").Set(0, 27, 0, "blockYellow")
        .Door(0, 0, -3).Ladder(1, 0, 12, 2).Furnish(-1, 13, -2, "chest lamp").Floor("plankOak");

    /// <summary>
    /// Lies at z = -4 around its own centre, so that it lands in the plane of walls 4 cells from
    /// the axis. Another wall size needs another z here. The two overlapping boxes leave out the
    /// corners.
    /// </summary>
    static Model Dial() => new Model("").Box(-3, -2, -4, 3, 2, -4, "snow").Box(-2, -3, -4, 2, 3, -4, "snow").Box(0, 0, -4, 0, 3, -4, "blockBlack").Box(0, 0, -4, 2, 0, -4, "blockBlack");

    static Model StoneBridge() => new Model("stoneBridge").Each(-10, 10, 1, static (model, z) =>
    {
        // The ramps rise one block per cell: z = ±10 gives 0, ±7 gives 3, and from ±6 inwards the
        // deck stays at 4.
        var deck = Math.Min(4, 10 - Math.Abs(z));
        // The underside forms the arch: solid from the ground for |z| above 4, from y = 3 at 3 and
        // 4, and only the deck itself nearer the middle. Lamps fall on z = -6, 0 and 6.
        model.Box(-2, Math.Abs(z) > 4 ? 0 : Math.Abs(z) > 2 ? 3 : 4, z, 2, deck, z, "brickGray").Pair(2, deck + 1, z, z % 6 == 0 ? "lamp" : "fenceStone");
        // Steps replace the middle of the deck on the slope, including its top cell at ±6, and
        // turn to climb towards the middle.
        if (Math.Abs(z) > 5)
            model.Box(-1, deck, z, 1, deck, z, z < 0 ? "stepStone south" : "stepStone north");
    });

    /// <summary>
    /// The roof is given x = 3 for walls at 4, so its eaves rest on them instead of overhanging. At
    /// z = ±7 it would still jut out, and the two null boxes take that away. The white frames
    /// follow the roof, as they replace glass in it.
    /// </summary>
    static Model Greenhouse() => new Model("greenhouse")
        .Box(-3, 0, -5, 3, 2, 5, "air").Walls(4, 6, 0, 0, "brickRed").Walls(4, 6, 1, 2, "glassWhite").GableRoof(3, 6, 3, "glassWhite", "glassWhite").Box(-4, 3, -7, 4, 7, -7, null).Box(-4, 3, 7, 4, 7, 7, null)
        .Each(-6, 6, 4, static (model, z) => model.Pair(4, 1, z, 4, 2, z, "blockWhite").Beam(-4, 3, z, 0, 7, z, "blockWhite").Beam(4, 3, z, 0, 7, z, "blockWhite")).Door(0, 0, -6)
        .Pair(2, 0, -5, 3, 0, 5, "dirt").Pair(2, 1, -5, 3, 1, -1, "flowerTulip").Pair(2, 1, 0, 3, 1, 5, "flowerOrchid").Furnish(-1, 0, 5, "barrel lamp chest");
}
