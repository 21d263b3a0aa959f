using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

public sealed class VisitorRecordTests : GuestTest
{
    [Fact]
    public void Only_a_player_who_has_been_in_the_world_leaves_a_record_and_it_tells_for_how_long()
    {
        HostHere();
        var guest = StartGuest();
        RunUntil(static () => Runner.ActivePlayers.Count == 2);
        var player = Runner.ActivePlayers.Single(static player => player != Runner.LocalPlayer);
        var (id, records) = (NetworkManager.GetUserId(player), WorldEntity.Instance!.playerSaveDictionary);
        Assert.Null(PlayerEntity.GetPlayerByRef(player));
        // What a modified guest could send before it enters the world.
        ((IRunnerListener)NetworkManager.Instance!).OnReliableData(Runner, player, new(0, 0, 0, NetworkManager.PLAYER_SAVE_INVENTORY_STREAM_KEY), BinarySerializer.Serialize(new PlayerSave { id = id, playedSeconds = 9999 }));
        Assert.False(records.ContainsKey(id));

        guest.Drive("wait-for world = ready\ngive stone 2");
        RunUntil(() => records.ContainsKey(id));
        Assert.InRange(records[id].playedSeconds, 1, 600);
        Assert.NotEqual(0, records[id].addressId);
    }
}
