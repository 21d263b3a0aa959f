/*
 * Holds what differs between the building styles: block names for the parts of a house, the shape
 * of its roof, and plants for its surroundings. The methods in Houses read a style and choose
 * among its walls and roof shapes. Styles in All state the required values and override the
 * optional ones where the defaults don't suit.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>
/// Houses.PutGable draws Steps, Boards and Straw; Flat goes to PutFlatRoof. Steps rise one cell a
/// row, the other two gables one cell every two rows.
/// </summary>
enum Roof { Steps, Boards, Flat, Straw }

/// <summary>How the people of a land build. Floors and paths replace the ground, so that people and furniture stand on them.</summary>
sealed record HouseStyle(string Name, string[] Walls, string Post, string Foot, string Roof, Roof Shape, string Floor, string Path)
{
    public string Fence { get; init; } = "fenceWood";
    public string Lamp { get; init; } = "lanternYellowVillage lit";
    public string[] Flowers { get; init; } = ["flowerTulip", "flowerRoses", "flowerDandelion", "flowerPeony"];
    public string[] Crops { get; init; } = ["bushWheat", "bushCarrots", "bushPumpkin", "bushCabbage"];

    /// <summary>Whether houses stand on posts above wet ground.</summary>
    public bool OnPosts { get; init; }

    /// <summary>
    /// The enum needs its namespace here, because inside the record the plain name Roof means the
    /// string property. Walls must not be empty, since Houses takes a remainder by its length.
    /// Records compare arrays by reference, so two styles with equal lists in separate arrays are
    /// not equal.
    /// </summary>
    public static readonly HouseStyle[] All =
    [
        new("woodland", ["plankOak", "plankBirch", "brickWhite"], "woodOak", "stone", "plankDarkOak", Kinds.Roof.Steps, "plankSpruce", "gravel"),
        new("northern", ["woodSpruce", "plankSpruce", "plankDarkOak"], "woodSpruce", "andesite", "plankDarkOak", Kinds.Roof.Boards, "plankSpruce", "plankOak")
            { Flowers = ["bushJuniper", "flowerSage", "bushBerries"], Crops = ["bushPotatoes", "bushCabbage", "bushBeets"] },
        new("steppe", ["plankBirch", "brickYellow", "plankAcacia"], "woodBirch", "limestone", "hayDry", Kinds.Roof.Straw, "plankBirch", "plankBirch")
            { Flowers = ["flowerPoppy", "flowerCornflower", "flowerSunflower"], Crops = ["bushWheat", "bushWheat", "bushPumpkin"] },
        new("desert", ["sandstone", "limestone", "brickYellow"], "sandstone", "sandstone", "limestone", Kinds.Roof.Flat, "plankAcacia", "sandstone")
            { Fence = "BrightBrickFence", Lamp = "lanternYellowCity lit", Flowers = ["cactusSingle", "cactusRedFlower", "bushDry"], Crops = ["bushWheat", "bushWatermelon", "bushBeets"] },
        new("tropic", ["plankTropical", "plankAcacia", "plankBirch"], "woodTropical", "woodTropical", "hayNormal", Kinds.Roof.Straw, "plankTropical", "plankTropical")
            { OnPosts = true, Flowers = ["flowerOrchid", "bushFern", "flowerLily"], Crops = ["bushWatermelon", "bushPumpkin", "bushCarrots"] },
        new("southern", ["brickWhite", "limestone", "brickYellow"], "limestone", "limestone", "brickRed", Kinds.Roof.Boards, "plankAcacia", "PaleBrickBlock")
            { Fence = "fenceStone", Flowers = ["flowerLilac", "flowerSage", "flowerRoses"], Crops = ["bushWheat", "bushWatermelon", "bushCabbage"] },
    ];
}
