/*
 * Checks which player records survive when the limits per address and in total are reached, and
 * how long a nickname stays reserved. Store goes through the limits, while Restore takes in saved
 * records. The limits are as small as 3 and 5, so a few records are enough to push others out.
 */
namespace Tamberlyn.Game.Tests.Core.World;

public sealed class PlayerRecordsTests
{
    readonly PlayerRecords records = new(maxPerAddress: 3, maxCount: 5);

    [Fact]
    public void Strangers_push_out_no_regular_player_from_their_address_or_another()
    {
        Store("regular", playedSeconds: 3600, address: 1);
        Store("sibling", playedSeconds: 600, address: 1);
        // The strangers have 10 to 19 seconds. Three records fit the address, so beside the two
        // regulars only the last and longest stranger, with 19, remains.
        for (var identity = 0; identity < 10; identity++)
            Store($"stranger{identity}", playedSeconds: 10 + identity, address: 1);
        Assert.Equal(["regular", "sibling", "stranger9"], records.All.Keys.Order());

        // Saved before playing time was measured.
        records.Restore("old", new PlayerSave { id = "old" });
        // Each visitor has an address of its own, so here the total of 5 decides. The old record
        // stays although it has no playing time set.
        for (var identity = 0; identity < 10; identity++)
            Store($"visitor{identity}", playedSeconds: 5 + identity, address: 10 + identity);
        Assert.Equal(["old", "regular", "sibling", "stranger9", "visitor9"], records.All.Keys.Order());
        Store("regular", playedSeconds: 1, address: 1);
        Assert.Equal(1, records.All["regular"].playedSeconds);
    }

    [Fact]
    public void The_records_in_a_strangers_world_leave_room_for_new_players()
    {
        // Ten restored records exceed both the total of 5 and any real playing time, yet the two
        // new players must still fit: 10 + 2 = 12.
        for (var identity = 0; identity < 10; identity++)
            records.Restore($"invented{identity}", new PlayerSave { id = $"invented{identity}", playedSeconds = int.MaxValue });
        Store("host", playedSeconds: 1, address: 0);
        Store("friend", playedSeconds: 1, address: 1);
        Assert.Equal(12, records.All.Count);
    }

    [Fact]
    public void A_nickname_is_reserved_as_long_as_its_player_has_a_record()
    {
        Store("a", playedSeconds: 1, address: 1, "Anna");
        var anna = NicknameRules.GetSkeleton("anna");
        // The name is taken for others but not for its owner, and the skeleton of "anna" matches
        // the stored "Anna".
        Assert.Equal((true, false), (records.IsReserved(anna, "b"), records.IsReserved(anna, "a")));
        Store("a", playedSeconds: 2, address: 1, "Ben");
        Assert.Equal((false, true), (records.IsReserved(anna, "b"), records.IsReserved(NicknameRules.GetSkeleton("Ben"), "b")));
        // Three records with 3 seconds each fill the address and push out the one with 2, which
        // frees its nickname.
        for (var identity = 0; identity < 3; identity++)
            Store($"{identity}", playedSeconds: 3, address: 1);
        Assert.False(records.IsReserved(NicknameRules.GetSkeleton("Ben"), "b"));
    }

    void Store(string id, int playedSeconds, int address, string? nickname = null) =>
        records.Store(new PlayerSave { id = id, playedSeconds = playedSeconds, addressId = address, nickname = nickname });
}
