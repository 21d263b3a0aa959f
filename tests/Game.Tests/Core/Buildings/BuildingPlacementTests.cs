/*
 * Buys a cottage through the shop's interface and checks where its preview stands, or that the
 * purchase is refused without a place for it. Heights are read from the preview mesher after each
 * series of key presses.
 */
namespace Tamberlyn.Game.Tests.Core.Buildings;

public class BuildingPlacementTests : SurvivalTest
{
    [Fact]
    public void The_ghost_of_a_bought_building_follows_the_ground_until_the_player_raises_or_lowers_it()
    {
        EnterSurvival();
        var ground = PlayerCell.Y;
        // The dirt is two layers high and begins 23 blocks in front of the player, so moving the
        // ghost forward takes it up by 2.
        Drive("""
            teleport 100 ~ 100
            fill 60 ~ 123 140 ~1 150 dirt
            balance gold 500
            key L
            wait 0.2
            click object BuildingsTab
            click object cottage_action
            wait-for building = preview
            """);
        Assert.Equal(ground, Height);

        Press("W", 20);
        Assert.Equal(ground + 2, Height);
        Press("S", 20);
        Assert.Equal(ground, Height);

        // Raised by hand, the ghost must keep its level while it moves on.
        Press("Space", 1);
        Press("W", 5);
        Assert.Equal(ground + 1, Height);
    }

    [Fact]
    public void Whoever_buys_a_building_that_finds_no_ground_is_told_so()
    {
        EnterSurvival();
        // The stone ceiling covers the surroundings five blocks up; the gold must stay untouched.
        Drive("""
            fill ~-30 ~5 ~-30 ~30 ~5 ~30 stone
            balance gold 500
            key L
            wait 0.2
            click object BuildingsTab
            click object cottage_action
            wait 1
            expect "There is no room for it here."
            expect building = none
            expect gold = 500
            """);
    }

    static int Height => TemplatePreviewMesher.instance!.GetBuildPos().Y;

    static void Press(string key, int count)
    {
        for (var i = 0; i < count; i++)
            Drive($"key {key}\nwait 0.05");
    }
}
