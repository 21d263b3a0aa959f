/*
 * Builds six models of workplaces and amusements, which All creates at once and returns in an
 * array. Plain parts come from chained calls, while curved or patterned ones come from functions
 * that choose a block for a cell or add a part for each step of a loop. Later calls replace
 * earlier cells, so openings, poles and furniture must follow the walls and fillings around them.
 * The maze reads its layout from MazePlan, and the wheel takes its cabins from Gondola.
 */
namespace Tamberlyn.Tools.StructureMaker.Buildings;

/// <summary>Workshops, factories and places of amusement.</summary>
static class Works
{
    public static Model[] All() => [Smithy(), WaterTower(), Factory(), CircusTent(), FerrisWheel(), HedgeMaze()];

    /// <summary>
    /// The front is opened from x −3 to 3, and the post is then put back at x 0, which leaves two
    /// openings three cells wide. The chimney follows the roof because it passes through it to y 9.
    /// </summary>
    static Model Smithy() => new Model("smithy")
        .Storey(4, 3, 0, "stone", "woodDarkOak").Box(-3, 0, -3, 3, 2, -3, "air").Box(0, 0, -3, 0, 2, -3, "woodDarkOak").HipRoof(4, 3, 4, "brickBlack").Box(2, 0, 2, 3, 9, 3, "brickRed")
        .Set(2, 0, 1, "furnace south").Set(3, 0, 1, "furnace south").Set(-1, 0, 0, "anvil south").Furnish(-3, 0, 2, "chest workbench grinder lamp barrel").Floor("stone");

    /// <summary>
    /// The ladder reaches y 10 and so takes a cell of the platform, which must exist before it. The
    /// post at z −3 stands behind the ladder.
    /// </summary>
    static Model WaterTower() => new Model("waterTower")
        .Posts(3, 3, 0, 9, "woodSpruce").Walls(3, 3, 4, 4, "plankSpruce").Box(-5, 10, -5, 5, 10, 5, "plankSpruce").Walls(5, 5, 11, 11, "fenceWood")
        .Round(3, 11, 15, "plankOak", "water").Round(3, 12, 12, "blockBlack").Round(3, 14, 14, "blockBlack").Cone(4, 16, 4, "brickRed").Box(0, 0, 0, 0, 9, 0, "blockGray")
        .Box(0, 0, -3, 0, 9, -3, "woodSpruce").Ladder(0, 0, 10, -4).Set(4, 11, 4, "lamp");

    /// <summary>
    /// The roof is a saw with three teeth: x + 9 runs from 0 to 17, and its remainder by 6, halved,
    /// gives heights 8, 8, 9, 9, 10, 10. Glass takes the last column of a tooth, at x −4, 2 and 8.
    /// Brick is laid to z ±6 and the covering just to ±5, so brick ends remain. The air at y 3
    /// leaves a gallery from z 3 to 5; its fence stops at x 6, beside the ladder at 7.
    /// </summary>
    static Model Factory() => new Model("factory")
        .Storey(9, 6, 0, "brickRed", "blockGray", "blockGray", "glassGray").Storey(9, 6, 4, "brickRed", "blockGray", "blockGray", "glassGray").Box(-8, 3, -5, 8, 3, 2, "air")
        .Each(-9, 8, 1, static (model, x) => model.Box(x, 8, -6, x, 8 + (x + 9) % 6 / 2, 6, "brickRed").Box(x, 8 + (x + 9) % 6 / 2, -5, x, 8 + (x + 9) % 6 / 2, 5, (x + 9) % 6 == 5 ? "glassBlue" : "brickBlack"))
        .Each(-6, 0, 6, static (model, x) => model.Place(new Model("").Round(1, 0, 19, "brickRed").Round(1, 16, 17, "blockWhite").Box(0, 21, 0, 1, 22, 1, "cloud").Set(0, 20, 0, "cloud"), x, 0, 8))
        .Box(-1, 0, -6, 1, 3, -6, "air").Box(-2, 4, -7, 2, 4, -7, "blockYellow").Ladder(7, 0, 3, 5).Box(-8, 4, 3, 6, 4, 3, "fenceStone")
        .Furnish(-8, 0, 5, "lamp furnace furnace furnace furnace lamp anvil grinder workbench workbench lamp").Furnish(-8, 4, 5, "chest chest barrel lamp barrel chest").Pair(7, 0, -4, "lamp").Floor("blockGray");

    /// <summary>
    /// The wall has radius 8.4 up to y 3; the roof starts wider, at 9.4, and loses 1.12 a layer
    /// until 0.44 at y 12 leaves the centre cell. The inside is written as air, so the pole and
    /// seats must come later. Twelve steps of angle alternate the stripes, and both ends of the
    /// range are even, so they meet in red.
    /// </summary>
    static Model CircusTent() => new Model("circusTent")
        .Shape(9, 0, 12, 9, static (x, y, z) => double.Hypot(x, z) is var r && (y < 4 ? 8.4 : 9.4 - (y - 4) * 1.12) is var outer && r < outer
            ? r < outer - (y < 4 ? 1.2 : 2.2) ? "air" : (int)((Math.Atan2(x, z) + Math.PI) / Math.PI * 6 + 0.5) % 2 == 0 ? "blockRed" : "blockWhite" : null)
        .Box(0, 0, 0, 0, 15, 0, "woodOak").Box(1, 14, 0, 3, 15, 0, "blockYellow").Box(-2, 0, -9, 2, 3, -9, "blockYellow").Box(-1, 0, -9, 1, 2, -7, "air").Round(4, 0, 0, "blockRed half")
        .Set(0, 6, 0, "blockGlowYellow").Posts(4, 4, 0, 0, "lamp").Box(-2, 0, 6, 2, 0, 6, "chair south").Box(6, 0, -2, 6, 0, 2, "chair west").Box(-6, 0, -2, -6, 0, 2, "chair east");

    /// <summary>
    /// The hub is at y 14 and cabins hang by their roofs, which are 3 above their floors, hence 11
    /// in the height. Cabin 0 lands at y 21 with its roof at 24, on the rim; cabin 4 lands at y 1,
    /// just above the base.
    /// </summary>
    static Model FerrisWheel() => new Model("ferrisWheel")
        .Box(-7, 0, -3, 7, 0, 3, "blockGray").Each(-2, 2, 4, static (model, z) => model.Beam(-6, 1, z, 0, 14, z, "blockWhite").Beam(6, 1, z, 0, 14, z, "blockWhite"))
        .Shape(11, 3, 25, 0, static (x, y, _) => double.Hypot(x, y - 14) is var r && r > 10.5 ? null : r > 9.4 ? (x + y) % 3 == 0 ? "blockGlowYellow" : "blockRed" : x == 0 || y == 14 || Math.Abs(x) == Math.Abs(y - 14) ? "blockWhite" : null)
        .Box(0, 14, -2, 0, 14, 2, "blockYellow")
        .Each(0, 7, 1, static (model, i) => model.Place(Gondola(i), (int)Math.Round(10 * Math.Sin(i * Math.PI / 4)), 11 + (int)Math.Round(10 * Math.Cos(i * Math.PI / 4)), 0));

    /// <summary>
    /// Adding 8 turns x and z from −8 to 8 into indexes 0 to 16, so the plan must keep 17 rows of
    /// 17 characters. Its first row is z −8, where the gap at index 8 is the entrance at x 0. The
    /// chest's cell, row 9 and column 8, must stay a path.
    /// </summary>
    static Model HedgeMaze() => new Model("hedgeMaze")
        .Shape(8, 0, 2, 8, static (x, y, z) => MazePlan[z + 8][x + 8] == '#' ? "leafGreenDark" : y == 0 ? "slabStone" : "air")
        .Set(0, 0, 1, "chest south").Posts(8, 8, 0, 2, "blockWhite").Posts(8, 8, 3, 3, "lamp");

    static string[] MazePlan =>
    [
        "######## ########", "#     #     #   #", "# ### # ### # # #", "# #   #   #   # #", "# # ##### ##### #", "# #     #     # #", "# ##### ##### # #", "#   #   #   # # #", "### # ### # # # #",
        "#   # #   #   # #", "# ### ######### #", "# #           # #", "# ########### # #", "#   #       #   #", "# # # ##### #####", "# #       #     #", "#################",
    ];

    static Model Gondola(int index) => new Model("")
        .Box(-1, 0, -1, 1, 0, 1, "blockWhite").Pair(1, 1, -1, 1, 1, 1, index % 2 == 0 ? "glassBlue" : "glassGreen").Box(0, 1, -1, 0, 2, 1, "air").Set(0, 1, 1, "chair south")
        .Pair(1, 2, 0, "blockWhite").Box(-1, 3, -1, 1, 3, 1, index % 2 == 0 ? "blockYellow" : "blockSage");
}
