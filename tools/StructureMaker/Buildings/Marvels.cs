/*
 * Builds fantastic dwellings and vehicles from round shapes, with small functions that pick a
 * block for each cell of a dome or crown. Shells are laid first, and floors, ladders and windows
 * then cut into them, because the last block written to a cell stays. A ladder needs something
 * behind it at z + 1, so some models add a column just for that. All returns newly built models.
 */
namespace Tamberlyn.Tools.StructureMaker.Buildings;

/// <summary>Buildings of fairy tales and of the future.</summary>
static class Marvels
{
    public static Model[] All() => [MushroomHouse(), WizardTower(), TreeHouse(), MoonBase(), FlyingSaucer(), Rocket()];

    /// <summary>
    /// The cap's shell fills its inside with air, so the bedroom floor at y = 6 has to follow it,
    /// and the ladder has to follow the floor to pierce it. A spot is white where the sum divides
    /// by 9: (-7, 6, 0) gives 108.
    /// </summary>
    static Model MushroomHouse() => new Model("mushroomHouse")
        .Round(3, 0, 6, "limestone", "air").Dome(7, 6, 5, static (x, y, z) => (x * 3 + y * 5 + z * 7 + 99) % 9 == 0 ? "blockWhite" : "blockRed").Round(6, 6, 6, "plankBirch", "plankBirch")
        .Door(0, 0, -3).Pair(3, 2, 0, "glassYellow").Set(0, 4, -3, "glassYellow").Ladder(0, 0, 6, 2).Set(-2, 0, 0, "Table").Set(2, 0, 0, "lamp").Bed(-3, 7, 0, "Red").Furnish(1, 7, -2, "chest lamp").Floor("plankBirch");

    /// <summary>
    /// The foot is wider than the shaft, so its wall is at z = 4 and can't back a ladder at z = 2;
    /// the short column at z = 3 does that up to y = 2, where the shaft's own wall takes over. The
    /// ladder comes after the floors at y = 2 and 15 and opens both.
    /// </summary>
    static Model WizardTower() => new Model("wizardTower")
        .Round(4, 0, 2, "brickGrayAncient", "air").Round(3, 3, 14, "brickGray", "air").Round(5, 15, 15, "plankDarkOak", "plankDarkOak").Round(5, 16, 19, "brickWhite", "air")
        .Shape(5, 17, 18, 5, static (x, _, z) => Math.Abs(x) + Math.Abs(z) == 5 && x * z == 0 ? "glassPurple" : null).Cone(6, 20, 10, "glassPurple").Set(0, 30, 0, "blockGlowYellow")
        .Each(5, 11, 3, static (model, y) => model.Set(0, y, -3, "glassYellow").Pair(3, y + 1, 0, "glassYellow")).Round(4, 2, 2, "brickGrayAncient", "plankDarkOak")
        .Box(0, 0, 3, 0, 2, 3, "brickGray").Ladder(0, 0, 15, 2).Door(0, 0, -4).Set(2, 0, 0, "lamp").Set(-2, 0, 0, "barrel")
        .Furnish(-2, 16, -3, "bookshelf bookshelf lamp bookshelf chest").Set(3, 16, 0, "alchemyTable west").Bed(-3, 16, 1, "Purple").Floor("brickGray");

    /// <summary>
    /// Storey clears its inside, trunk included, so the trunk is set again from y = 8 to 11. In the
    /// crown, 200 keeps the sum positive, so the remainder is 0 to 2 and the radius 7.6, 8.1 or
    /// 8.6, which roughens the edge. The inner ellipsoid is left out to keep the leaves hollow.
    /// </summary>
    static Model TreeHouse() => new Model("treeHouse")
        .Box(-1, 0, -1, 1, 17, 1, "woodOak").Pair(2, 0, 0, 2, 1, 0, "woodOak").Set(0, 0, 2, "woodOak").Box(-6, 7, -6, 6, 7, 6, "plankOak").Walls(6, 6, 8, 8, "fenceWood")
        .Storey(4, 4, 8, "plankBirch", "woodDarkOak").Box(-1, 8, -1, 1, 11, 1, "woodOak").Ladder(0, 0, 7, -2).Door(0, 8, -4).Bed(-3, 8, 3, "Green").Furnish(0, 8, 3, "lamp chest workbench")
        .Shape(9, 12, 20, 9, static (x, y, z) => Masonry.IsInEllipsoid(x, y - 14, z, 7.6 + (x * 7 + y * 3 + z * 5 + 200) % 3 * 0.5, 5.5) && !Masonry.IsInEllipsoid(x, y - 14, z, 5, 3) ? (x + y * 2 + z + 60) % 4 == 0 ? "leafGreenLight" : "leafGreen" : null)
        .Box(-6, 14, 0, 6, 14, 0, "woodOak").Box(0, 14, -6, 0, 14, 6, "woodOak").Beam(1, 3, 1, 4, 6, 4, "woodOak").Beam(-1, 3, 1, -4, 6, 4, "woodOak");

    /// <summary>
    /// The airlock is a solid block hollowed out afterwards; its air reaches z = -6 and so opens
    /// the dome's shell at z = -7. It must follow the dome, which would otherwise close it again.
    /// </summary>
    static Model MoonBase() => new Model("moonBase")
        .Dome(7, 0, 7, static (x, y, z) => y < 2 || x == 0 || z == 0 ? "blockWhite" : "glassBlue").Box(-2, 0, -10, 2, 3, -6, "blockGray").Box(-1, 0, -9, 1, 2, -6, "air").Door(0, 0, -10).Pair(2, 3, -10, "blockGlowBlue")
        .Box(0, 8, 0, 0, 11, 0, "blockGray").Set(0, 12, 0, "glassRed").Bed(-4, 0, 3, "White").Bed(4, 0, 3, "White").Furnish(-2, 0, 5, "chest workbench lamp furnace chest").Dining(0, 0, 0)
        .Pair(9, 0, 0, 9, 1, 0, "blockGray").Pair(8, 2, -3, 10, 2, 3, "glassBlack").Floor("blockGray");

    /// <summary>
    /// The glowing column at z = 1 backs the ladder, which is set after the solid discs and cuts
    /// through them from y = 3 to 6 into the glass dome. The eight lights replace cells of the rim
    /// at y = 5.
    /// </summary>
    static Model FlyingSaucer() => new Model("flyingSaucer")
        .Posts(4, 4, 0, 3, "blockBlack").Round(5, 3, 3, "blockGray", "blockGray").Round(7, 4, 4, "blockGray", "blockGray").Round(9, 5, 5, "blockWhite", "blockWhite").Round(7, 6, 6, "blockWhite", "blockWhite")
        .Pair(9, 5, 0, "blockGlowYellow").Posts(6, 6, 5, 5, "blockGlowYellow").Posts(0, 9, 5, 5, "blockGlowYellow").Dome(4, 7, 4, static (_, _, _) => "glassGreen")
        .Box(0, 0, 1, 0, 6, 1, "blockGlowBlue").Ladder(0, 0, 6, 0).Pair(1, 7, -2, "chair south").Furnish(-1, 7, 2, "chest lamp chest");

    /// <summary>
    /// The fins shrink outwards: r = 3 spans y = 2 to 6, r = 4 spans 0 to 4 and r = 5 spans 0 to 2.
    /// The ladder runs inside the hull's corner at (1, 1), so air at y = 14 and 15 opens that
    /// corner to the cabin. Below the hull, the black column backs it.
    /// </summary>
    static Model Rocket() => new Model("rocket")
        .Round(2, 2, 17, "blockWhite", "air").Round(2, 2, 2, "blockBlack", "blockBlack").Round(1, 1, 1, "blockBlack", "blockGlowYellow").Round(2, 7, 8, "blockRed").Cone(2, 18, 6, "blockRed")
        .Each(3, 5, 1, static (model, r) => model.Pair(r, r == 3 ? 2 : 0, 0, r, 12 - 2 * r, 0, "blockRed").Posts(0, r, r == 3 ? 2 : 0, 12 - 2 * r, "blockRed"))
        .Box(0, 14, -2, 0, 15, -2, "glassBlue").Set(0, 11, -2, "glassBlue").Round(1, 13, 13, "blockGray", "blockGray").Box(1, 0, 2, 1, 2, 2, "blockBlack").Ladder(1, 0, 13, 1).Box(1, 14, 1, 1, 15, 1, "air").Set(0, 14, 0, "chair south").Set(-1, 14, 0, "lamp");
}
