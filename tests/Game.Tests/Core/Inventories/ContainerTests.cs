/*
 * Checks the rules of slot containers: how stacks fill up, what searching and removing look at,
 * and what survives saving. The containers are created directly and filled with `Update`, and no
 * world is entered. `Counts` turns the slots into text so that a whole container can be compared
 * at once.
 */
namespace Tamberlyn.Game.Tests.Core.Inventories;

public class ContainerTests : SurvivalTest
{
    public ContainerTests() => StartInLobby();

    static string Counts(Inventory container) => string.Join(' ', container.SlotArray.Select(static slot => slot.baseData is null ? 0 : slot.count));

    [Fact]
    public void Adding_tops_up_stacks_and_then_takes_the_first_empty_slot_or_changes_nothing()
    {
        (int[] Before, int Added, string After)[] cases =
        [
            ([0, 0, 0, 60, 0, 0], 10, "6 0 0 64 0 0"),
            ([60, 59, 64, 64, 64, 64], 9, "64 64 64 64 64 64"),
            ([60, 59, 64, 64, 64, 64], 10, "60 59 64 64 64 64"),
            ([60, 59, 64, 64, 64, 0], 10, "64 64 64 64 64 1"),
        ];
        // Stacks hold 64, so 60 and 59 leave room for 4 + 5 = 9. Nine stones fit, ten are refused
        // as a whole, and with an empty slot the tenth goes there.
        foreach (var (before, added, after) in cases)
        {
            var bar = new QuickBar();
            for (var i = 0; i < before.Length; i++)
                bar.Update(before[i] == 0 ? new Slot() : CreateSlot("stone", before[i]), i);
            // Success is expected exactly when the contents change, so a partial addition cannot
            // pass.
            Assert.Equal(after != string.Join(' ', before), bar.TryAdd(CreateSlot("stone", added)));
            Assert.Equal(after, Counts(bar));
        }
    }

    [Fact]
    public void Removing_and_searching_use_one_slot_only()
    {
        var (bar, stone, sword) = (new QuickBar(), CreateSlot("stone", 3), (SlotItem)CreateSlot("swordIron"));
        sword.enchantment = 1;
        bar.Update(stone, 0);
        bar.Update(CreateSlot("stone", 10), 1);
        bar.Update(sword, 2);
        // The bar holds 13 stones, yet 11 are not found, because no single slot has that many.
        Assert.Equal((true, false), (bar.IsContains(stone.baseData, 10, false), bar.IsContains(stone.baseData, 11, false)));
        Assert.Equal((true, false), (bar.IsContains(sword.baseData, 1, true), bar.IsContains(sword.baseData, 1, false)));
        Assert.True(bar.Remove(stone.baseData, 5));
        Assert.False(bar.Remove(CreateSlot("stone")));
        // Asking for five emptied the first slot with its three stones and left the ten alone. The
        // second call removed nothing, as that slot object is not in the bar.
        Assert.Equal("0 10 1 0 0 0", Counts(bar));
    }

    [Fact]
    public void Saving_keeps_wear_and_enchantment_and_survives_bad_records()
    {
        // 600 is 0x0258, 250 is 0x00FA, then follow 0x0002 for the enchantment, 0x05 for the count
        // and an empty lowest byte.
        Assert.Equal(0x025800FA00020500UL, new InventorySave { thingId = 600, durability = 250, enchantment = 2, count = 5 }.AsULong());
        var (equipment, helmet) = (new Equipment(), CreateSlot("helmetIron").baseData!);
        equipment.Update(new SlotItem(helmet, 1, durability: 1, enchantment: 0), Equipment.HEAD);
        equipment.Update(new SlotItem(CreateSlot("bootsIron").baseData, 1, durability: 50, enchantment: 3), Equipment.BOOTS);
        equipment.DecreaseDurability(10);
        var save = equipment.Save();
        // Worn out armour stays in its slot with a durability of 0.
        Assert.Equal((helmet.GetID(), 0), (save[Equipment.HEAD].thingId, save[Equipment.HEAD].durability));

        (save[1], save[2]) = (null!, new() { thingId = 60000, count = 1 });
        var loaded = new Inventory(save);
        // The missing record and the unknown id become empty slots, and only helmet and boots
        // remain.
        Assert.Equal(2, loaded.GetItemCount());
        Assert.True(loaded.SlotArray[Equipment.BOOTS] is SlotItem { durability: 48, enchantment: 3 });
        // A negative durability must not spill into the neighbouring bits and change the
        // enchantment.
        Assert.Equal(3, InventorySave.FromSlot(new SlotItem(helmet, 1, durability: -5, enchantment: 3)).ToSlot()!.EnchantmentLevel);

        // A modified guest can write any level into a chest, a drop or its own record.
        const int StrongestGem = 7;
        Assert.Equal(StrongestGem, new InventorySave { thingId = (ushort)helmet.GetID(), durability = 1, enchantment = 60000, count = 1 }.ToSlot()!.EnchantmentLevel);
        Assert.Equal(StrongestGem, new DropStack(helmet.GetID(), 1, 1, 60000).ToSlot()!.EnchantmentLevel);
    }
}
