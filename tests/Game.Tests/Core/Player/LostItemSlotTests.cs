/*
 * Lets a player die, come back for the dropped belongings and checks which slot each of them ends
 * up in. Slots are filled directly by index, then scripts move the player between the places of
 * death, where nearby drops are picked up. Worn and Carried turn the result into text that can be
 * compared. Indexes count from 0, while the scripts' slots count from 1.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

/// <summary>What a player has lost by dying returns to where it was carried.</summary>
public sealed class LostItemSlotTests : SurvivalTest
{
    static string Worn => string.Join(", ", Local.Equipment.Stacks.Select(static slot => slot.baseData!.Name));

    /// <summary>
    /// Sorted, so it compares what is carried regardless of the slot. Items without durability end
    /// in a space.
    /// </summary>
    static string[] Carried => [.. Local.CarriedStacks.Select(static slot => $"{slot.baseData!.Name} {slot.count} {(slot as SlotItem)?.durability}").Order()];

    /// <summary>
    /// The cases cover both orders of visiting the two places, and leaving the world between the
    /// visits, after which the drops must still know their slots.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void Everything_returns_to_its_slot_after_a_second_death_on_the_way_to_it(bool startsWithLatest, bool leavesMeanwhile)
    {
        const string AtFirst = "teleport 120 66 120\nwait-for x < 121", AtSecond = "teleport 150 66 120\nwait-for x > 149";
        EnterSurvival();
        Drive(AtFirst);
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        Local.QuickBar.Update(new SlotItem(CreateSlot("swordGold").baseData, 1, durability: 7, enchantment: 2), 0);
        Local.QuickBar.Update(CreateSlot("torch", 40), 4);
        // A second stack of torches shows that equal items go back to their own slots and are not
        // merged.
        Local.Inventory.Update(CreateSlot("torch", 3), 0);
        Local.Inventory.Update(CreateSlot("bread", 3), 5);
        Local.Equipment.Update(CreateSlot("helmetIron"), Equipment.HEAD);
        Local.Equipment.Update(CreateSlot("bootsIron"), Equipment.BOOTS);
        var before = Carried;
        // Somebody else's sword lies there too, and comes into reach first.
        DropEntity.Spawn(CreateSlot("swordGold"), Player.Transform.Position, 5, isRandom: false, lostBy: new());
        // Six stacks of one's own and the foreign sword make seven drops.
        Die(7);

        // Sticks and bread found on the way now occupy places that belong to lost items. They are
        // lost too, which brings the drops to 7 + 2 = 9.
        Drive(AtSecond);
        DropEntity.Spawn(CreateSlot("stick", 2), Player.Transform.Position, -1, isRandom: false);
        Drive("wait-for held = stick 2");
        DropEntity.Spawn(CreateSlot("bread"), Player.Transform.Position, -1, isRandom: false);
        Drive("wait-for item-count bread = 1");
        Die(9);

        // Seven drops lie at the first place and two at the second, so the number left tells that
        // the visited place has been emptied.
        Drive(startsWithLatest ? $"{AtSecond}\nwait-for drops = 7" : $"{AtFirst}\nwait-for drops = 2");
        if (leavesMeanwhile)
        {
            LeaveWorld();
            EnterSurvival();
        }
        Drive(startsWithLatest ? AtFirst : AtSecond);
        Drive("wait-for drops = 0\nexpect slot 1 = swordGold 1\nexpect slot 5 = torch 40");
        // Durability 7 and enchantment 2 tell the player's sword from the foreign one, which came
        // into reach first but must not take its slot.
        Assert.True(Local.QuickBar.SlotArray[0] is SlotItem { durability: 7, enchantment: 2 });
        Assert.Equal("helmetIron, bootsIron", Worn);
        Assert.Equal("bread 3", $"{Local.Inventory.SlotArray[5].baseData?.Name} {Local.Inventory.SlotArray[5].count}");
        var other = CreateSlot("swordGold") as SlotItem;
        // Nothing may be lost or doubled: all from before, the finds of the second trip and the
        // foreign sword.
        Assert.Equal(before.Append("stick 2 ").Append("bread 1 ").Append($"swordGold 1 {other!.durability}").Order(), Carried);

        void Die(int drops)
        {
            Player.DamageSelf(1000);
            Drive($"wait-for drops = {drops}\nrespawn\nwait-for dead = false");
        }
    }

    [Fact]
    public void What_the_player_has_put_into_a_slot_on_purpose_stays_there()
    {
        EnterSurvival();
        Drive("teleport 120 66 120");
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        Local.QuickBar.Update(CreateSlot("swordGold"), 0);
        Local.Equipment.Update(CreateSlot("helmetIron"), Equipment.HEAD);
        Player.DamageSelf(1000);
        Drive("wait-for drops = 2\nrespawn\nwait-for dead = false\nteleport 150 66 120");
        // Both old places are filled again before the drops come into reach. The new items stay,
        // and the old ones move to the next free slot and the inventory.
        Local.QuickBar.Update(CreateSlot("swordWood"), 0);
        Local.Equipment.Update(CreateSlot("helmetLeather"), Equipment.HEAD);
        Drive("teleport 120 66 120\nwait-for drops = 0\nexpect slot 1 = swordWood 1\nexpect slot 2 = swordGold 1");
        Assert.Equal(("helmetLeather", "helmetIron"), (Worn, Local.Inventory.Stacks.Single().baseData!.Name));
    }
}
