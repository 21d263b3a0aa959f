/*
 * Follows items through use, death, pickup and a second visit to the same world. Each test records
 * what is carried, kills the player with DamageSelf, waits until the drops exist, and compares
 * them or the carried stacks after the return. Carried sorts the stacks, so it proves that nothing
 * was lost or doubled but not where it lies. QuickBarNames or the slot checks of the scripts cover
 * the places. LostItemsPositions is the list of places where things still wait.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

/// <summary>One survival session from the first block to the next visit, in which no item may appear or disappear.</summary>
public sealed class SurvivalDayTests : SurvivalTest
{
    /// <summary>Every carried stack with its wear and enchantment, regardless of its slot.</summary>
    static DropStack[] Carried => [.. Local.CarriedStacks.Select(DropStack.From).OrderBy(static stack => (stack.Id, stack.Count, stack.Durability))];

    /// <summary>
    /// The names are in slot order, and empty slots leave no gap.
    /// </summary>
    static string[] QuickBarNames => [.. Local.QuickBar.Stacks.Select(static slot => slot.baseData!.Name)];

    [Fact]
    public void What_a_death_has_cost_still_lies_there_in_the_next_session()
    {
        EnterSurvival();
        Drive("teleport 120 66 120");
        var (carried, death) = (Carried, PlayerCell);
        Player.DamageSelf(1000);
        Drive($"wait-for drops = {carried.Length}\nrespawn\nwait-for dead = false\nteleport 160 66 160");

        LeaveWorld();
        EnterSurvival();
        Drive($"wait-for drops = {carried.Length}");
        Assert.Empty(Carried);
        Assert.Equal(death, Vector3Int.CellOf(Assert.Single(Local.LostItemsPositions)));
        // They lie below the place of the death, out of reach.
        Drive("fill 118 69 118 122 69 122 stone\nteleport 120 70 120\nwait 0.2");
        Assert.NotEmpty(Local.LostItemsPositions);
        Drive("fill 118 69 118 122 69 122 air\nteleport 120 66 120\nwait-for drops = 0\nwait 0.1");
        Assert.Equal(carried, Carried);
        Assert.Empty(Local.LostItemsPositions);
    }

    [Fact]
    public void What_somebody_else_has_taken_after_a_death_is_not_announced()
    {
        EnterSurvival();
        // Both cases run in one session, first with the drops left alone and then with them taken.
        foreach (var isTaken in new[] { false, true })
        {
            Drive("give stone 5");
            Player.DamageSelf(1000);
            Drive("wait-for drops > 0");
            if (isTaken)
            {
                // Iterates over a copy, since despawning changes the set of drops.
                foreach (var drop in DropEntity.All.ToArray())
                    drop.Runner!.Despawn(drop.Object);
                // Foreign dirt takes the place of the drops, so finding just any drop there must
                // not count as finding the lost things.
                DropEntity.Spawn(CreateSlot("dirt"), Player.Transform.Position, 10, isRandom: true);
            }
            Drive("respawn\nwait-for dead = false");
            Assert.Equal(isTaken, Local.LostItemsPositions.Length == 0);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_death_things_return_to_their_quickbar_slots_whatever_is_picked_up_first(bool leavesMeanwhile)
    {
        EnterSurvival();
        Drive("teleport 120 66 120");
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        // Slots count from 0 here and from 1 in the scripts, so index 1 is checked as slot 2 and
        // index 4 as slot 5.
        Local.QuickBar.Update(CreateSlot("swordIron"), 1);
        Local.QuickBar.Update(CreateSlot("torch", 40), 4);
        Player.DamageSelf(1000);
        Drive("wait-for drops > 1\nrespawn\nwait-for dead = false");
        if (leavesMeanwhile)
        {
            Drive("teleport 160 66 160");
            LeaveWorld();
            EnterSurvival();
            Drive("wait-for drops > 1");
        }
        Drive("teleport 120 66 120");
        // Five different blocks are enough to fill the first five slots, including the two that
        // the sword and the torches have to return to.
        foreach (var found in (string[])["dirt", "sand", "gravel", "clay", "stone"])
            Local.PickUpBlock(CreateSlot(found));
        Drive("wait-for drops = 0\nexpect slot 2 = \"swordIron 1\"\nexpect slot 5 = \"torch 40\"");
    }

    [Fact]
    public void Everything_is_found_again_after_a_death_and_after_leaving_the_world()
    {
        EnterSurvival();
        Local.Inventory.ClearAll();
        Local.QuickBar.Update(CreateSlot("arrowIron", 2), 5);
        Local.Equipment.Update(CreateSlot("helmetIron"), Equipment.HEAD);
        State.hunger = 10;
        // The script gives each item a use that changes its count or place. The arrow, for
        // example, goes from 2 to 1 when shot at the stone wall and back to 2 when collected
        // there.
        Drive("""
            teleport 120 66 120
            give chest
            aim 122 65 120 top
            click right
            wait 0.2
            give bedRed
            aim 118 65 120 top
            click right
            give stone 9
            aim 122 66 120
            click right
            click object BarSlot1
            click object ChestSlot1
            key Escape
            wait 0.2

            give bread 3
            aim 120 67 125
            hold right 1.4
            expect held = bread 2
            key 2
            give smallDefencePotion
            wait 1.1
            hold right 1.4
            expect held = bottleEmpty 1

            key 3
            give bowIron
            enchant 2
            fill 119 66 126 121 68 126 stone
            hold right 0.6
            wait-for drops = 1
            expect item-count arrowIron = 1
            teleport 120 66 125
            wait-for item-count arrowIron = 2
            teleport 120 66 120

            key 4
            give rod
            fill 119 64 115 121 65 117 water 248
            aim 120 65 116 top
            """);
        // A cast may catch nothing, so up to 40 are made until the first fish. Read returns text,
        // hence the comparison with "0".
        for (var cast = 0; cast < 40 && Read("item-count fishRaw") == "0"; cast++)
            Drive("click right\nexpect activity = fishing\nwait-for activity = none");
        Drive("expect item-count fishRaw = 1\naim 118 66 120\nclick right\nwait-for activity = sleeping\nclick right\nwait 0.5\nexpect activity = none");

        var quickBarNames = QuickBarNames;
        Player.DamageSelf(1000);
        // The seven stacks are helmet, bread, empty bottle, bow, arrows, rod and fish. Chest and
        // bed stand in the world, and the stone is in the chest.
        Drive("wait-for drops = 7");
        var dropped = DropEntity.All.Select(static drop => drop.Stack).OrderBy(static stack => stack.Id).ToArray();
        Assert.Empty(Carried);
        Drive("respawn\nwait-for dead = false\nteleport 120 66 120\nwait-for drops = 0");
        Assert.Equal(dropped, Carried);
        // Only the former length is compared, because things that were not in the bar, such as the
        // worn helmet, may follow after it.
        Assert.Equal(quickBarNames, QuickBarNames.Take(quickBarNames.Length));
        Assert.Equal(2, Local.CarriedStacks.Single(static slot => slot.baseData!.Name == "bowIron").EnchantmentLevel);

        LeaveWorld();
        EnterSurvival();
        Assert.Equal(dropped, Carried);
        // No stone carried and 9 in the chest together show that the transfer neither lost nor
        // copied it.
        Drive("""
            expect item-count bread = 2
            expect item-count arrowIron = 2
            expect item-count stone = 0
            expect block 118 66 120 = bedRed
            expect chest 122 66 120 = stone 9
            """);
    }
}
