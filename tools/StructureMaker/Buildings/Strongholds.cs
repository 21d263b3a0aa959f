/*
 * Builds arenas and fortifications. Turret and Keep make nameless parts around their own origin,
 * which Gatehouse and Castle place into larger models and then adapt. Those two call Floor only
 * after placing the parts, so that it also finds the rooms inside them; the parts therefore lay no
 * floor at y = -1 themselves.
 */
namespace Tamberlyn.Tools.StructureMaker.Buildings;

/// <summary>Arenas and fortifications.</summary>
static class Strongholds
{
    public static Model[] All() => [DuelRing(), JoustingLists(), Colosseum(), Watchtower(), Gatehouse(), Castle()];

    /// <summary>
    /// The gate replaces a cell of the fence at y = 1, on top of the platform, so a step stands
    /// before it at y = 0.
    /// </summary>
    static Model DuelRing() => new Model("duelRing")
        .Box(-5, 0, -5, 5, 0, 5, "blockWhite").Walls(5, 5, 0, 0, "blockBlack").Round(3, 0, 0, "blockYellow").Walls(5, 5, 1, 1, "fenceWood").Posts(5, 5, 1, 2, "blockRed").Posts(5, 5, 3, 3, "lamp")
        .Set(0, 1, -5, "gateWood north").Set(0, 0, -6, "stepStone south").Box(7, 0, -3, 7, 0, 3, "chair west").Box(-7, 0, -3, -7, 0, 3, "chair east");

    /// <summary>
    /// The stands are three tiers with tops at y = 0, 1 and 2, which puts the seats at x = 7 on y =
    /// 3. The inner posts start at y = 1 because they stand on the lowest tier.
    /// </summary>
    static Model JoustingLists() => new Model("joustingLists")
        .Box(-4, 0, -12, 4, 0, 12, "slabWood").Box(0, 0, -9, 0, 0, 9, "fenceWood").Each(0, 2, 1, static (model, i) => model.Pair(5 + i, 0, -8, 5 + i, i, 8, "plankOak"))
        .Each(-8, 8, 4, static (model, z) => model.Pair(8, 0, z, 8, 5, z, "woodDarkOak").Pair(5, 1, z, 5, 5, z, "woodDarkOak"))
        .Each(-9, 9, 1, static (model, z) => model.Box(5, 6, z, 8, 6, z, z % 2 == 0 ? "blockRed half" : "blockWhite half").Box(-8, 6, z, -5, 6, z, z % 2 == 0 ? "blockSage half" : "blockYellow half"))
        .Posts(4, 12, 0, 6, "woodBirch").Posts(3, 12, 5, 6, "blockRed").Posts(4, 10, 0, 0, "lamp").Box(7, 3, -2, 7, 3, 2, "chair west").Box(-7, 3, -2, -7, 3, 2, "chair east");

    /// <summary>
    /// The tiers climb outwards, from radius 9 at y = 2 to radius 12 at y = 5. The outer wall is
    /// split by angle into 40 sectors, and even ones are opened: (0, 13) gives 20 and is open.
    /// Sectors 0 and 40 meet at −z and are both even, so no seam shows. Openings span y = 0 to 2
    /// and 6 to 8, with y = 11 as battlements, which spares the sandstone bands at 4 and 10.
    /// </summary>
    static Model Colosseum() => new Model("colosseum")
        .Round(8, 0, 0, "slabStone", "slabStone").Each(0, 3, 1, static (model, i) => model.Round(9 + i, i == 0 ? 0 : 2 + i, 2 + i, i % 2 == 0 ? "limestone" : "sandstone"))
        .Round(13, 0, 11, "limestone").Round(13, 4, 4, "sandstone").Round(13, 10, 10, "sandstone")
        .Shape(13, 0, 11, 13, static (x, y, z) => double.Hypot(x, z) is > 12.2 and < 13.5 && (int)((Math.Atan2(x, z) + Math.PI) / Math.PI * 20 + 0.5) % 2 == 0 && y is < 3 or > 5 and < 9 or 11 ? "air" : null)
        .Box(-1, 0, -13, 1, 2, -8, "air").Box(-1, 0, 8, 1, 2, 13, "air").Ladder(3, 0, 2, 7).Posts(5, 5, 0, 0, "lamp").Posts(9, 9, 9, 9, "blockGlowYellow");

    /// <summary>
    /// The ladder leans on the wall at z = 2 and ends in the platform at y = 9, which it opens.
    /// </summary>
    static Model Watchtower() => new Model("watchtower")
        .Walls(2, 2, 0, 8, "stone").Box(-1, 0, -1, 1, 8, 1, "air").Box(-3, 9, -3, 3, 9, 3, "plankSpruce").Walls(3, 3, 10, 10, "fenceWood").Posts(3, 3, 10, 12, "woodSpruce").HipRoof(3, 3, 13, "plankDarkOak")
        .Door(0, 0, -2).Ladder(0, 0, 9, 1).Box(0, 5, -2, 0, 6, -2, "air").Pair(2, 5, 0, 2, 6, 0, "air").Set(1, 0, 0, "lamp").Furnish(1, 10, 2, "chest lamp").Floor("plankSpruce");

    /// <summary>
    /// The turrets reach from x = ±4 outwards and replace the ends of the block, so the openings at
    /// y = 8 and 9 must be cut after they are placed.
    /// </summary>
    static Model Gatehouse() => new Model("gatehouse")
        .Box(-4, 0, -1, 4, 7, 1, "brickGray").Box(-1, 0, -1, 1, 4, 1, "air").Box(-1, 0, 0, 1, 0, 0, "gateWood north").Box(-1, 4, -1, 1, 4, -1, "cage").Box(-4, 8, -1, 4, 8, -1, "fenceStone")
        .Place(Turret(11), -6, 0, 0).Place(Turret(11), 6, 0, 0).Pair(4, 8, 0, 4, 9, 0, "air").Pair(3, 4, -2, 3, 6, -2, "blockRed").Floor("brickGray");

    /// <summary>
    /// Index i picks the corner as well as the door: i = 0 stands at (-12, -12) with its door at
    /// (1, 2), which faces the yard. Posts and roof can be added to the turret because each call
    /// returns a new model. The second ring at y = 5 widens the wall walk, and the ladder at z = 11
    /// opens it.
    /// </summary>
    static Model Castle() => new Model("castle")
        .Walls(12, 12, 0, 5, "brickGray").Walls(11, 11, 5, 5, "brickGray").Battlements(12, 12, 6, "brickGray").Box(-1, 0, -12, 1, 3, -12, "air").Box(-1, 0, -12, 1, 0, -12, "gateWood north").Pair(3, 2, -13, 3, 5, -13, "blockRed")
        .Each(0, 3, 1, static (model, i) => model.Place(Turret(10, doorX: 1 - i % 2 * 2, doorZ: 2 - i / 2 * 4).Posts(2, 2, 11, 13, "woodDarkOak").HipRoof(2, 2, 14, "brickRed"), i % 2 * 24 - 12, 0, i / 2 * 24 - 12))
        .Place(Keep(), 0, 0, 3).Ladder(8, 0, 5, 11).Set(8, 0, -7, "anvil west").Set(9, 0, -5, "furnace west").Box(-10, 0, -8, -9, 0, -6, "hayNormal").Pair(3, 0, -8, "lamp").Floor("brickGray");

    /// <summary>
    /// The door can be moved off the middle, where a castle wall would block it. The ladder then
    /// takes the other side, because it leans on the wall at z = 2 and must not have the door
    /// behind it. It runs up to the given height and so opens the platform.
    /// </summary>
    static Model Turret(int height, int doorX = 0, int doorZ = 2) => new Model("")
        .Walls(2, 2, 0, height - 1, "brickGray").Walls(2, 2, 0, 1, "brickGrayAncient").Box(-1, 0, -1, 1, height - 1, 1, "air").Box(-2, height, -2, 2, height, 2, "plankSpruce").Battlements(3, 3, height, "brickGray")
        .Box(0, 6, -2, 0, 7, -2, "air").Door(doorX, 0, doorZ).Ladder(doorX > 0 ? -1 : 1, 0, height, 1).Set(0, 0, -1, "lamp");

    /// <summary>
    /// The ladder follows the storeys, whose ceilings it opens at y = 3, 7, 11 and 15. The roof
    /// slab at y = 16 lies above its end, so the cell over it is set to null as the way out.
    /// </summary>
    static Model Keep() => new Model("")
        .Each(0, 12, 4, static (model, y) => model.Storey(5, 5, y, "brickWhite", "brickGray", glass: "glassYellow").Set(-4, y, -4, "lamp").Set(4, y, -4, "lamp"))
        .Battlements(6, 6, 16, "brickGray").Box(-5, 16, -5, 5, 16, 5, "slabStone").Box(0, 16, 0, 0, 23, 0, "woodDarkOak").Box(1, 21, 0, 4, 23, 0, "blockRed").Door(0, 0, -5).Ladder(4, 0, 15, 4).Set(4, 16, 4, null)
        .Set(0, 0, 4, "chair south").Dining(0, 0, 0).Furnish(-4, 4, 4, "chest workbench barrel chest").Bed(-3, 8, 4, "Red").Bed(0, 8, 4, "Blue").Furnish(-4, 12, 4, "bookshelf bookshelf chest");
}
