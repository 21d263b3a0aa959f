/*
 * Runs a host in a second process and joins it as a guest, then inspects what the host has written
 * about this guest. HostAndJoin must come first. SaveAndReadRecord then makes the host save and
 * reads the guest's entry straight from the host's world file.
 */
using Tamberlyn.Common.Tests;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Saves;

public sealed class GuestRecordTests : GuestTest
{
    [Fact]
    public void A_guests_record_reaches_the_hosts_save_without_leaving()
    {
        var host = HostAndJoin();
        Drive("give glassBlue 9");
        // The loop outlasts one save period by a second, so the guest's periodic record is sent
        // while it stays connected.
        for (var end = Time.Now + SessionManager.SaveWorldPeriod + 1; Time.Now < end;)
            RunFrames(1, seconds: 0.1);
        // The record is older than this step.
        Drive("teleport 133 66 128");
        host.Drive($"wait-for position-of {Player.Nickname} = 133 66 128 within 1");
        Assert.Equal(9, SaveAndReadRecord(host).quickbar![0].count);
        // The host follows a step that is faster than anybody walks with a little delay.
        RunUntil(() => Math.Abs(SaveAndReadRecord(host).positionX - 133) < 1.5f);
    }

    /// <summary>A few bytes can declare as many empty slots as the sender likes. Stored as they were, they made the host's world unreadable.</summary>
    [Fact]
    public void The_host_stores_no_more_of_a_guests_record_than_a_player_can_have()
    {
        const int EmptySlots = 125_536;
        var host = HostAndJoin();
        // Every part breaks another limit: an overlong name, an unknown thing, far too many slots,
        // 50 equal effects and an unknown building.
        var forged = BinarySerializer.Serialize(new PlayerSave
        {
            id = SessionManager.UserId, nickname = new string('x', 30_000),
            quickbar = [new() { thingId = 2, count = 7 }, new() { thingId = 60_000, count = 1 }], equipment = [], inventory = new InventorySave[EmptySlots],
            potionEffects = [.. Enumerable.Repeat(new PotionSave { potionType = ItemPotionData.PotionType.Speed, effect = 1, remainingTime = 1 }, 50)],
            building = new() { buildingId = "unknown" },
        });
        // The key is that of a player's inventory record, so the host handles these bytes like a
        // regular one.
        Runner.SendReliable(Runner.MasterPlayer, new ReliableKey(0, 0, 0, NetworkManager.PLAYER_SAVE_INVENTORY_STREAM_KEY), ForgedRecord.PackNulls(forged, EmptySlots));

        var stored = SaveAndReadRecord(host);
        // The valid count of 7 survives, the name is the guest's real one, and each slot array
        // gets its regular length, whether it was too long or too short.
        Assert.Equal((Player.Nickname, 7, QuickBar.SlotCount, Equipment.SlotCount, Inventory.DefaultSlotCount),
            (stored.nickname, stored.quickbar![0].count, stored.quickbar.Length, stored.equipment!.Length, stored.inventory!.Length));
        // The unknown thing becomes an empty slot, the equal effects shrink to one, and the
        // building is dropped.
        Assert.Equal((InventorySave.EmptyId, 1, null), (stored.quickbar[1].thingId, stored.potionEffects!.Length, stored.building));
    }

    GameProcess HostAndJoin()
    {
        var host = Host();
        host.Drive("teleport 128 66 128");
        Join();
        Drive("teleport 126 66 128");
        return host;
    }

    PlayerSave SaveAndReadRecord(GameProcess host)
    {
        // The block change arrives after the record.
        Drive("set-block 130 66 130 stone");
        // Seeing the block on the host proves that everything sent before it has arrived, so the
        // save contains the record.
        RunUntil(() => host.Read("block 130 66 130") == "stone");
        host.Drive("save");
        var save = RecordFile.Read<WorldSave>(Path.Combine(host.DataFolder, "Save", $"{WorldName}.dat"));
        return WorldState.ReadFrom(save).Players[SessionManager.UserId];
    }
}
