/*
 * Checks the rules for content from both sides: the registered content must have no errors, and
 * definitions broken on purpose must be reported with the right message. Blocks and items go
 * straight to DefinitionRules.Validate, while landmarks and player settings are parsed from text
 * and must throw a DataException.
 */
namespace Tamberlyn.Game.Tests.Managers.Database;

public class ContentCheckTests : GameTest
{
    public ContentCheckTests() => GameStart.RegisterContent();

    [Fact]
    public void All_content_is_valid() => Assert.Empty(ContentCheck.FindErrors().Select(error => error.Message));

    /// <summary>
    /// Each message is compared with whole entries of the result, not with parts of them. A
    /// definition may break other rules as well, such as a stone without a title, and those
    /// messages are ignored.
    /// </summary>
    public static TheoryData<string, BaseData> Errors => new()
    {
        { "light is 16, not 0 to 15", new BlockData { Name = "stone", light = 16 } },
        { "the id of water has to be 2", new BlockData { Name = "water", id = 3 } },
        { "there is no texture assets/Textures/Blocks/stone.png", new BlockData { Name = "stone", sideCount = BlockSideCount.One } },
        { "there is no texture assets/Textures/Icons/Blocks/stone.png", new BlockData { Name = "stone", sideCount = BlockSideCount.Custom } },
        { "stone has no title", new BlockData { Name = "stone" } },
        { "stone has no sound for step; 'sounds' names a folder that has them all", new BlockData { Name = "stone", material = BlockMaterial.Stone } },
        { "a drop names neither block nor item", new BlockData { Name = "stone", drops = [new DropData()] } },
        { "dropProbability is 1.5, not above 0 and up to 1", new BlockData { Name = "stone", drops = [new DropData { dropProbability = 1.5f }] } },
        { "stack is 0, not 1 to 64", new ItemResourcesData { Name = "stick", stack = 0 } },
        { "a tool needs a damage of at least 1 to dirt, wood, stone and metal, or it would be weaker than the bare hand", new ItemToolsData { Name = "axeWood", woodDamage = 2 } },
        { "what wears out needs a maxDurability and a stack of 1", new ItemToolsData { Name = "axeWood", stack = 2, maxDurability = 10 } },
    };

    [Theory]
    [MemberData(nameof(Errors))]
    public void Each_content_error_is_reported(string message, BaseData definition) => Assert.Contains(message, DefinitionRules.Validate(definition));

    /// <summary>
    /// A bare block also breaks other rules, so only the texture messages are compared, and there
    /// must be exactly one.
    /// </summary>
    [Fact]
    public void A_missing_block_texture_is_reported_once_and_not_for_the_icon_too() => Assert.Equal(
        ["there is no texture assets/Textures/Blocks/stone.png"],
        DefinitionRules.Validate(new BlockData { Name = "stone" }).Where(static message => message.StartsWith("there is no texture", StringComparison.Ordinal)));

    /// <summary>
    /// Each case spoils one property and keeps the others valid, so the message must name that one.
    /// The first turns the range around, 40 to 30; craterFloor fails at 40, the lower end of the
    /// height.
    /// </summary>
    [Theory]
    [InlineData("height must be", "height: [40, 30], radius: [60, 80]")]
    [InlineData("radius must be", "height: [40, 50], radius: [0, 80]")]
    [InlineData("spacing must be", "height: [40, 50], radius: [60, 80], spacing: 0")]
    [InlineData("craterSize must be", "height: [40, 50], radius: [60, 80], craterSize: 1")]
    [InlineData("craterFloor must be", "height: [40, 50], radius: [60, 80], craterFloor: 40")]
    [InlineData("towerRadius must be", "height: [40, 50], radius: [60, 80], towerRadius: [0, 4]")]
    public void An_impossible_landmark_is_an_error_of_its_biome(string message, string landmark)
    {
        LandmarkAssets.RegisterConverter();
        // Of the three braces, the outer two give a literal one and the inner one inserts the
        // value, as in "landmarkData: {height: [40, 30], radius: [60, 80]}".
        var biome = DataNode.Parse(new StringReader($"landmarkData: {{{landmark}}}"), "test");
        Assert.Contains(message, Assert.Throws<DataException>(() => DataReader.Fill(new BiomeData(), biome)).Message);
    }

    [Fact]
    public void A_player_who_could_not_walk_is_an_error()
    {
        // Puts a minus before the shipped speed, so that 4 would become -4, and leaves the other
        // settings as they are. If the key were renamed, nothing would be replaced and the test
        // would fail for want of an exception.
        var settings = File.ReadAllText(Assets.FindFile("Settings/Player", ".yaml")!).Replace("walkSpeed: ", "walkSpeed: -");
        Assert.Contains("walkSpeed must be above 0", Assert.Throws<DataException>(() => PlayerConfigData.Check(DataNode.Parse(new StringReader(settings), "test"))).Message);
    }
}
