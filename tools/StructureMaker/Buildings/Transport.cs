/*
 * Builds six models of vehicles and what serves them, each in one chain of calls on a new Model.
 * All runs the six methods at once and returns the finished models in an array; the methods share
 * no state. Order within a chain matters, because later calls replace cells that earlier ones
 * filled: hollows, doors, ladders and lamps therefore follow the solid parts they cut into.
 */
namespace Tamberlyn.Tools.StructureMaker.Buildings;

/// <summary>Ships, trains and what serves them.</summary>
static class Transport
{
    public static Model[] All() => [FishingBoat(), Longship(), Galleon(), Lighthouse(), Locomotive(), Balloon()];

    static Model FishingBoat() => new Model("fishingBoat")
        .Hull(2, 6, 1, "plankOak", "plankBirch half", "plankSpruce").BoardingLadder(2, 1, 2, "plankOak").Box(0, 2, 0, 0, 9, 0, "woodOak").Sail(2, 4, 7, 0, "blockWhite").Furnish(-1, 2, 4, "barrel lamp chest");

    /// <summary>
    /// The loop visits even z from −4 to 6, so the remainder by 4 alternates the colours: yellow at
    /// −4, 0 and 4, red at −2, 2 and 6.
    /// </summary>
    static Model Longship() => new Model("longship")
        .Hull(3, 11, 2, "plankDarkOak", "plankSpruce", "plankOak").BoardingLadder(3, 2, 1, "plankDarkOak").Box(0, 3, 0, 0, 14, 0, "woodDarkOak").Sail(5, 6, 12, 0, "blockRed", "blockWhite")
        .Box(0, 2, -11, 0, 7, -11, "woodDarkOak").Box(0, 8, -13, 0, 8, -11, "blockRed").Set(0, 9, -11, "blockYellow").Box(0, 3, 11, 0, 6, 11, "woodDarkOak").Set(0, 7, 10, "woodDarkOak")
        .Each(-4, 6, 2, static (model, z) => model.Pair(4, 3, z, z % 4 == 0 ? "blockYellow" : "blockRed").Pair(1, 3, z, "chair north")).Furnish(-1, 3, 9, "barrel lamp chest");

    /// <summary>
    /// The cabin is built around its own origin and then placed at 0, 5, 10. The bed and the last
    /// furniture are given in ship coordinates: y 5, z 12 is y 0, z 2 in the cabin. Whoever moves
    /// the cabin must move them as well.
    /// </summary>
    static Model Galleon() => new Model("galleon")
        .Hull(4, 14, 4, "plankDarkOak", "fenceWood", "plankOak").Place(new Model("").Storey(3, 3, 0, "plankDarkOak", "blockYellow", "plankOak", "glassYellow").Walls(3, 3, 4, 4, "fenceWood").Door(0, 0, -3), 0, 5, 10)
        .Box(0, 1, 1, 0, 24, 1, "woodDarkOak").Box(0, 4, -7, 0, 19, -7, "woodDarkOak").Sail(6, 9, 14, 1, "blockWhite").Sail(4, 17, 20, 1, "blockWhite").Sail(4, 8, 12, -7, "blockWhite").Sail(3, 15, 17, -7, "blockWhite")
        .Box(0, 23, 2, 0, 24, 4, "blockRed").Beam(0, 5, -13, 0, 7, -18, "woodDarkOak").Each(-5, 4, 3, static (model, z) => model.Pair(4, 3, z, 5, 3, z, "blockBlack"))
        .BoardingLadder(4, 4, 3, "plankDarkOak").Ladder(0, 1, 4, 0).Furnish(-1, 1, 5, "barrel chest barrel").Set(0, 1, -4, "lamp").Bed(-2, 5, 12, "Blue").Furnish(0, 5, 12, "lamp chest Table");

    /// <summary>
    /// Integer division makes bands four cells high: y 2 to 5 is white, 6 to 9 red, 10 to 13 white,
    /// 14 to 17 red. The ladder follows the platform at y 18 because it climbs through it, and the
    /// air at its head then opens the glass.
    /// </summary>
    static Model Lighthouse() => new Model("lighthouse")
        .Round(4, 0, 1, "stone", "air").Each(2, 17, 1, static (model, y) => model.Round(3, y, y, (y - 2) / 4 % 2 == 0 ? "blockWhite" : "blockRed", "air"))
        .Round(4, 18, 18, "blockBlack", "blockBlack").Round(4, 19, 19, "fenceStone").Round(2, 19, 21, "glassWhite", "air").Box(0, 19, 0, 0, 21, 0, "blockGlowYellow").Cone(3, 22, 4, "blockRed")
        .Round(4, 2, 2, "stone").Door(0, 0, -4).Set(0, 2, -3, "blockWhite").Box(0, 0, 3, 0, 1, 3, "stone").Ladder(0, 0, 18, 2).Box(0, 19, 2, 0, 20, 2, "air").Set(0, 8, -3, "glassWhite").Set(0, 12, -3, "glassWhite").Bed(-2, 0, 1, "Blue").Set(2, 0, 0, "lamp").Floor("plankOak");

    /// <summary>
    /// Wheels are centred on z −6, −2, 2 and 6 and are three cells long, which leaves one free cell
    /// between them. Their white hubs come after the black, or they would be covered. Two crossed
    /// boxes make the boiler, so its long edges look rounded.
    /// </summary>
    static Model Locomotive() => new Model("locomotive")
        .Pair(2, 0, -10, 2, 0, 8, "slabStone").Box(-2, 2, -8, 2, 2, 7, "blockRed").Box(-1, 1, -9, 1, 2, -9, "blockRed").Box(-2, 4, -7, 2, 6, 1, "blockSage").Box(-1, 3, -7, 1, 7, 1, "blockSage")
        .Box(-1, 4, -8, 1, 6, -8, "blockBlack").Set(0, 5, -9, "blockGlowYellow").Box(0, 8, -6, 0, 10, -6, "blockBlack").Box(0, 11, -6, 0, 12, -5, "cloud").Set(0, 8, -2, "blockYellow")
        .Each(-6, 6, 4, static (model, z) => model.Pair(3, 0, z - 1, 3, 2, z + 1, "blockBlack").Pair(3, 1, z, "blockWhite"))
        .Place(new Model("").Walls(2, 2, 0, 4, "blockRed").Pair(2, 2, -1, 2, 3, 1, "glassWhite").Box(-3, 5, -3, 3, 5, 3, "blockBlack").Box(0, 0, 2, 0, 2, 2, "air").Furnish(-1, 0, -1, "lamp furnace chest"), 0, 3, 4)
        .Set(0, 1, 8, "stepStone north").Set(0, 0, 9, "stepStone north");

    /// <summary>
    /// The patterns "is var" just name r and outer inside the expression. The radius grows from 2.8
    /// at y 6 to 7.4 at y 15 and shrinks to about 2.9 at y 22; at y 23 Max makes it 0 and no cell
    /// passes. Above y 19 the shell is thicker, so that y 22 is a full disc and closes the top.
    /// Angles round to 0 to 8, and as both ends are even, the red stripe has no seam.
    /// </summary>
    static Model Balloon() => new Model("balloon")
        .Box(-2, 0, -2, 2, 0, 2, "plankOak").Walls(2, 2, 1, 1, "hayDry").Posts(2, 2, 2, 5, "woodBirch").Set(0, 1, -2, "gateWood north").Furnish(-1, 1, 1, "chest lamp barrel")
        .Shape(8, 6, 23, 8, static (x, y, z) => double.Hypot(x, z) is var r && (y < 14 ? 2.8 + (y - 6) * 0.56 : 7.4 * Math.Sqrt(Math.Max(0, 1 - Math.Pow((y - 15) / 7.6, 2)))) is var outer && r < outer && r > outer - (y > 19 ? 3.5 : 1.5)
            ? (int)((Math.Atan2(x, z) + Math.PI) / Math.PI * 4 + 0.5) % 2 == 0 ? "blockRed" : "blockYellow" : null).Box(-2, 6, 0, 2, 6, 0, "woodBirch").Set(0, 6, 0, "blockGlowYellow");
}
