/*
 * Builds dwellings as chains of Masonry calls, each of which changes the model and hands it on.
 * Order matters, because a later block replaces an earlier one: shells come first, then openings,
 * ladders and furniture. Floor comes last where it is used, since it looks at what stands at y = 0
 * and lays blocks at y = -1. All builds fresh models at each call.
 */
namespace Tamberlyn.Tools.StructureMaker.Buildings;

/// <summary>Houses, from a hut to a palace.</summary>
static class Homes
{
    public static Model[] All() => [StarterHut(), Cottage(), Farmhouse(), Villa(), Manor(), Palace()];

    /// <summary>
    /// The doorway is two cells of air in the −z wall, cut after the walls are up. Without a call
    /// to Floor, the hut stands on the ground as it is.
    /// </summary>
    static Model StarterHut() => new Model("starterHut")
        .Box(-1, 0, -1, 1, 1, 1, "air").Walls(2, 2, 0, 1, "plankBirch").Pair(2, 1, 0, "air").Box(0, 0, -2, 0, 1, -2, "air")
        .Walls(2, 2, 2, 2, "plankBirch").Box(-1, 3, -1, 1, 3, 1, "plankBirch");

    /// <summary>
    /// The roof starts at y = 3, level with the ceiling, and peaks at y = 7. The gable window and
    /// the chimney must follow it: the chimney at x = 2 breaks through the slope at y = 5 and ends
    /// at y = 8, one above the ridge.
    /// </summary>
    static Model Cottage() => new Model("cottage")
        .Storey(3, 3, 0, "brickWhite", "woodOak").GableRoof(3, 3, 3, "hayDry", "plankOak").Box(-2, 3, -2, 2, 3, 2, "plankSpruce").Set(0, 5, -3, "glassYellow")
        .Box(2, 4, 2, 2, 8, 2, "brickRed").Door(0, 0, -3).Bed(-2, 0, 2, "Red").Furnish(-1, 0, 2, "lamp chest workbench furnace").Set(2, 0, -2, "Table").Set(2, 0, -1, "chair south")
        .Pair(2, 0, -4, 3, 0, -4, "leafGreen").Floor("plankOak");

    /// <summary>
    /// The porch is cleared with air down to y = 0, which also makes Floor lay planks under it. The
    /// ladder ends at y = 3, in the ceiling of the lower storey, and so cuts the hole through which
    /// one climbs to y = 4.
    /// </summary>
    static Model Farmhouse() => new Model("farmhouse")
        .Storey(5, 4, 0, "stone", "woodDarkOak").Storey(5, 4, 4, "plankBirch", "woodDarkOak").GableRoof(5, 4, 7, "brickRed", "plankBirch").Box(0, 9, -4, 0, 10, -4, "glassWhite")
        .Box(-5, 0, -7, 5, 2, -5, "air").Box(-5, 3, -7, 5, 3, -5, "plankDarkOak half").Pair(5, 0, -7, 5, 2, -7, "woodOak").Pair(2, 0, -7, 4, 0, -7, "fenceWood").Door(0, 0, -4).Ladder(4, 0, 3, 3)
        .Furnish(-4, 0, 3, "furnace workbench barrel chest lamp").Dining(-2, 0, 0).Bed(-4, 4, 3, "Green").Bed(-2, 4, 3, "Yellow").Furnish(-1, 4, 3, "lamp bookshelf chest")
        .Box(-3, 8, 2, -3, 13, 2, "stone").Box(6, 0, 0, 7, 0, 2, "hayNormal").Set(6, 1, 1, "hayNormal").Floor("plankOak");

    /// <summary>
    /// A slab at y = 0 carries the house and holds the pool, so rooms start at y = 1 and Floor
    /// isn't needed. The upper storey is a part of its own, shifted by 3 to cover x = -1 to 7; the
    /// rest of the lower ceiling becomes a terrace with a glass rail, reached through the gap at x
    /// = -1.
    /// </summary>
    static Model Villa() => new Model("villa")
        .Box(-8, 0, -9, 8, 0, 5, "blockWhite").Storey(7, 4, 1, "blockWhite", "blockGray", "blockGray", "glassBlue").Box(-5, 1, -4, -2, 3, -4, "glassBlue").Box(2, 1, -4, 5, 3, -4, "glassBlue")
        .Place(new Model("").Storey(4, 4, 0, "plankAcacia", "blockWhite", "blockWhite", "glassBlue").Box(-5, 4, -5, 5, 4, 5, "blockWhite half").Box(-2, 0, -4, 2, 2, -4, "glassBlue"), 3, 5, 0)
        .Box(-7, 5, -4, -2, 5, -4, "glassWhite").Box(-7, 5, -4, -7, 5, 4, "glassWhite").Box(-1, 5, 0, -1, 6, 0, "air").Dining(-4, 5, 1)
        .Box(-7, 0, -8, -2, 0, -6, "water").Pair(8, 1, -9, 8, 2, -9, "leafGreen").Door(0, 1, -4).Ladder(6, 1, 4, 3)
        .Furnish(-6, 1, 3, "lamp bookshelf bookshelf chest furnace workbench").Dining(3, 1, 0).Bed(1, 5, 3, "Cyan").Furnish(2, 5, 3, "lamp chest");

    /// <summary>
    /// The portico is placed at y = 7 because its columns end at y = 6. Upstairs, the partitions at
    /// x = ±4 begin at z = -1, which leaves a passage along the front to both bedrooms.
    /// </summary>
    static Model Manor() => new Model("manor")
        .Storey(10, 5, 0, "brickRed", "blockWhite").Storey(10, 5, 4, "brickRed", "blockWhite").Walls(10, 5, 3, 3, "blockWhite").HipRoof(10, 5, 8, "brickBlack")
        .Place(new Model("").Box(-4, 0, -2, 4, 0, 1, "blockWhite").GableRoof(3, 1, 1, "brickBlack", "blockWhite"), 0, 7, -7)
        .Pair(3, 0, -8, 3, 6, -8, "limestone").Pair(1, 0, -8, 1, 6, -8, "limestone").Pair(7, 9, 0, 7, 15, 0, "brickRed").Pair(5, 0, -7, 10, 0, -7, "leafGreenDark")
        .Door(0, 0, -5).Ladder(0, 0, 3, 4).Pair(4, 4, -1, 4, 6, 4, "plankBirch").Dining(-6, 0, 0).Dining(6, 0, 0)
        .Furnish(-9, 0, 4, "lamp bookshelf bookshelf bookshelf chest").Furnish(5, 0, 4, "furnace workbench barrel chest lamp")
        .Bed(-8, 4, 4, "Purple").Bed(8, 4, 4, "Blue").Furnish(-7, 4, 4, "lamp chest").Furnish(6, 4, 4, "chest lamp").Floor("plankDarkOak");

    /// <summary>
    /// The index i gives the corners of the minarets: i % 2 picks x = -11 or 11, i / 2 picks z = -9
    /// or 9, so i = 2 stands at (-11, 9). The dome's function gets y of the model, not of the dome,
    /// so y == 11 is its second layer.
    /// </summary>
    static Model Palace() => new Model("palace")
        .Storey(9, 7, 0, "sandstone", "blockWhite", "blockWhite", "glassGreen").Storey(9, 7, 4, "sandstone", "blockWhite", "blockWhite", "glassGreen").Battlements(9, 7, 8, "blockWhite")
        .Round(5, 8, 9, "blockWhite").Dome(5, 10, 6, static (_, y, _) => y == 11 ? "glassBlue" : "blockYellow").Box(0, 17, 0, 0, 19, 0, "blockGlowYellow")
        .Each(0, 3, 1, static (model, i) => model.Place(Minaret(), i % 2 * 22 - 11, 0, i / 2 * 18 - 9))
        .Box(-3, 0, -8, 3, 9, -8, "blockWhite").Box(-1, 0, -8, 1, 4, -8, "air").Set(0, 5, -8, "air").Set(0, 7, -8, "glassBlue").Door(0, 0, -7)
        .Posts(4, 3, 0, 2, "blockWhite").Set(0, 0, 5, "chair south").Pair(2, 0, 5, "lamp").Dining(-6, 0, 0).Dining(6, 0, 0).Ladder(7, 0, 3, 6)
        .Bed(-7, 4, 6, "Red").Bed(-4, 4, 6, "Orange").Furnish(-2, 4, 6, "lamp chest chest bookshelf lamp").Floor("blockWhite");

    /// <summary>
    /// The shaft is a plus of five cells, since its corners lie 1.41 from the axis and Round stops
    /// at 1.4. The balcony replaces the shaft at y = 11.
    /// </summary>
    static Model Minaret() => new Model("").Round(1, 0, 14, "blockWhite", "blockWhite").Round(2, 11, 11, "sandstone", "sandstone").Cone(2, 15, 4, "blockYellow");
}
