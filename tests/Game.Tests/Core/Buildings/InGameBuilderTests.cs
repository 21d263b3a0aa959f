/*
 * Works the building mode's tools through the keyboard and the menus: filling and clearing boxes
 * by dragging, and placing structures from the lists. Each test sets the test build flag, which
 * decides whether the developer lists are offered, before it enters a flat world. Two tests first
 * write a file with the player's own structures and then look for its block in the world.
 */
namespace Tamberlyn.Game.Tests.Core.Buildings;

public class InGameBuilderTests : RealGameTest
{
    /// <summary>
    /// The flag belongs to the shared configuration, so it is remembered here and put back in
    /// Dispose to keep other tests unaffected.
    /// </summary>
    readonly bool wasTestBuild = Config.TestBuild;

    public override void Dispose()
    {
        Config.Instance.testBuild = wasTestBuild;
        base.Dispose();
    }

    [Fact]
    public void Dragging_fills_or_clears_a_box_and_the_list_opens_the_placement_view()
    {
        Config.Instance.testBuild = true;
        EnterWorld(FlatWorld + " mode=Building");
        // The first drag covers x from -2 to 1 and z from 4 to 5, which is why x = 2 stays air.
        // The second clears x from -2 to 0 at z = 4 and must leave the stone at x = 1.
        Drive("""
            wait-for loaded = true
            give stone 1
            key F6
            click object BuildDestroyMultiple
            key F6
            aim ~-2 ~-1 ~4 top
            press left
            aim ~1 ~-1 ~5 top
            release left
            wait 0.1
            expect block ~-2 ~ ~5 = stone
            expect block ~1 ~ ~4 = stone
            expect block ~2 ~ ~4 = air
            aim ~-2 ~ ~4 top
            press right
            aim ~ ~ ~4 top
            release right
            wait 0.1
            expect block ~-1 ~ ~4 = air
            expect block ~1 ~ ~4 = stone
            key F6
            click object Standard
            click object StructureList
            """);
        Assert.False(Local.IsNotNormalPlayer);
        Drive($"click object Structure_{ConverterDataBase.Instance!.structure[0].Name}\nexpect building = preview");
    }

    [Fact]
    public void Every_listed_structure_can_be_placed_and_only_the_building_mode_lists_those_of_the_player()
    {
        SavePlayerStructures();
        Config.Instance.testBuild = true;
        EnterWorld(FlatWorld + " mode=Building");
        Drive("wait-for loaded = true\nwait-for grounded = true");
        ConverterDataBase.Initialize();
        // This list must not show the player's structure, and each preview is closed again before
        // the next one is opened.
        foreach (var structure in ConverterDataBase.Instance!.structure)
            Drive($"key F7\nwait 0.1\nexpect no \"Mine\"\nclick object Structure_{structure.Name}\nwait 0.1\nexpect building = preview\nkey Escape\nexpect building = none");

        const string OpenList = "key F6\nclick object StructureList\nwait 0.1";
        // A structure without any data must not start a preview, while the one with a block does.
        Drive($"{OpenList}\nclick object Structure_Empty\nwait 0.1\nexpect building = none\n{OpenList}\nclick object Structure_Mine\nwait 0.1");
        // Read while the preview is open, because placing ends it.
        var cell = TemplatePreviewMesher.instance!.GetBuildPos();
        Drive("key Enter\nwait-for building = none");
        // The number is the one block in the data of the saved structure.
        Assert.Equal(7, BlockProvider.Get(cell));
    }

    [Fact]
    public void Players_without_developer_tools_can_place_their_structures_in_building_mode()
    {
        SavePlayerStructures();
        Config.Instance.testBuild = false;
        EnterWorld(FlatWorld + " mode=Building");
        // Without the flag, F6 leads straight to the player's own structures and shows none of the
        // built-in ones looked for here.
        Drive("wait-for loaded = true\nwait-for grounded = true\nkey F6\nwait 0.1\nexpect no \"igloo\"\nclick \"Mine\"\nwait 0.1");
        var cell = TemplatePreviewMesher.instance!.GetBuildPos();
        Drive("key Enter\nwait-for building = none");
        Assert.Equal(7, BlockProvider.Get(cell));
    }

    /// <summary>
    /// Saves one structure of a single block and one with neither blocks nor sizes.
    /// </summary>
    static void SavePlayerStructures() => File.WriteAllText(PlayerBuilderManager.FilePath, """
        {"structures": [{"id": 0, "name": "Mine", "data": [7], "rotation": [], "sizeX": 1, "sizeY": 1, "sizeZ": 1}, {"id": 1, "name": "Empty", "data": [], "rotation": []}]}
        """);
}
