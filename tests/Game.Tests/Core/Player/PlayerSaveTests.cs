/*
 * Covers what is kept of a player: the id and name in the preferences, and the record that a host
 * stores for a guest. The record test fills as much of a PlayerSave as it can, passes it through
 * ToStored and compares the serialized bytes, so a field that ToStored drops makes them differ.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class PlayerSaveTests : SurvivalTest
{
    [Fact]
    public void Players_keep_their_id_and_name()
    {
        var (id, name) = (PlayerSaveUtil.GetPlayerId(), PlayerSaveUtil.GetPlayerNick());
        // Closing the preferences forces the next read to come from what was stored, not from
        // memory.
        PlayerPrefs.Close();
        Assert.Equal((id, name), (PlayerSaveUtil.GetPlayerId(), PlayerSaveUtil.GetPlayerNick()));
        PlayerSaveUtil.SetPlayerNick("Tam the Great");
        // Spaces are removed from a name, so nothing is left of this one; it is logged and the
        // name before it stays.
        Logged(static () => PlayerSaveUtil.SetPlayerNick("  "));
        Assert.Equal(("TamtheGreat", "TamtheGreat"), (PlayerSaveUtil.GetPlayerNick(), SessionManager.Nickname));
    }

    /// <summary>A new field that is missing in <see cref="PlayerSave.ToStored"/> would be lost for guests only.</summary>
    [Fact]
    public void The_host_stores_all_of_an_honest_guests_record()
    {
        EnterSurvival();
        var record = new PlayerSave { id = "id", killer = "a wolf", building = new() { buildingId = GameDataBase.Instance.GetBuildingsListIncludeActiveAddons()[0].id, lastOrdered = 3 }, home = new() { bed = new(5, 70, 6), bedside = new(5, 70, 7) } };
        // Reflection sets each public number and flag to 1 (true for a flag), so a new field of
        // this kind is covered without a change here. Strings, arrays and objects are not
        // primitive and must be added by hand, or they stay at null and their loss goes unnoticed.
        foreach (var field in typeof(PlayerSave).GetFields().Where(static field => field.FieldType.IsPrimitive))
            field.SetValue(record, Convert.ChangeType(1, field.FieldType));
        var (quickbar, equipment, inventory) = (new QuickBar(), new Equipment(), new Inventory(GameDataBase.Instance.startupInventory));
        quickbar.Update(new SlotItem(CreateSlot("swordIron").baseData, 1, durability: 7, enchantment: 2), 5);
        equipment.Update(CreateSlot("bootsIron"), Equipment.BOOTS);
        inventory.Update(CreateSlot("stone", 64), Inventory.DefaultSlotCount - 1);
        (record.quickbar, record.equipment, record.inventory) = (quickbar.Save(), equipment.Save(), inventory.Save());
        var lostItems = new LostItemSlots(quickbar, equipment, inventory);
        lostItems.RememberDeath(new(5, 70, 6));
        lostItems.MarkPickedUp(quickbar.SlotArray[5]);
        record.lostItems = lostItems.Save();
        // One effect for each potion type, with values from the item data, so that they count as
        // plausible and are kept.
        record.potionEffects = [.. ItemDataBase.dataBase.OfType<ItemPotionData>().Where(static potion => potion.effectTime > 0).DistinctBy(static potion => potion.potionType)
            .Select(static potion => new PotionSave { potionType = potion.potionType, effect = potion.effectValue, remainingTime = 5, maximumTime = potion.effectTime })];

        var stored = record.ToStored("Ann");
        // The master keeps these itself.
        (record.nickname, record.playedSeconds, record.addressId, record.rotationZ) = ("Ann", 0, 0, 0);
        Assert.Equal(BinarySerializer.Serialize(record), BinarySerializer.Serialize(stored));

        // A hostile host's record would kill its owner at every arrival.
        record.potionEffects = [new() { potionType = ItemPotionData.PotionType.Health, effect = -1000, remainingTime = 1e9f, maximumTime = 1e9f }];
        Assert.Empty(record.ToStored("Ann").potionEffects!);
    }
}
