/*
 * Feeds hand-written session messages into the running game and checks that the player still gets
 * back to the lobby, keeps the saves and isn't revived by others. A test brings a session up with
 * Host and Join, or with HostHere, and Receive then passes a message to the local runner as though
 * it had come over the connection. Messages that name Player.Object need a joined player first.
 * ReturnToLobby, the save files or a driven expectation show the result.
 */
using LiteNetLib;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

public sealed class HostileHostTests : GuestTest
{
    /// <summary>The interface, and with it the way out of the world, belongs to the player's object.</summary>
    [Fact]
    public void A_host_cannot_trap_a_guest_by_removing_its_player()
    {
        Host();
        Join();
        // The payload is the object's id and then the raw id of the new holder. Once the master
        // holds the input authority, the despawn below takes the object away as well.
        Receive(MessageKind.InputAuthority, writer =>
        {
            writer.Write(Player.Object!.Id);
            writer.WriteVarInt(Runner.MasterPlayer.RawId);
        });
        Receive(MessageKind.Despawn, static writer => writer.Write(Player.Object!.Id));
        ReturnToLobby();

        Join();
        Receive(MessageKind.PlayerLeft, static writer =>
        {
            writer.WriteVarInt(Runner.LocalPlayer.RawId);
            writer.WriteVarInt(Runner.MasterPlayer.RawId);
        });
        ReturnToLobby();
    }

    /// <summary>The host of a world picks its name, which may be that of one of the guest's own.</summary>
    [Fact]
    public void A_host_cannot_make_a_guest_save_over_its_own_world()
    {
        EnterWorld($"{FlatWorld} name={WorldName}");
        Drive("set-block 130 66 130 stone");
        LeaveWorld();
        var files = ReadSaves();
        Host();
        BeginJoin();
        RunUntil(static () => NetworkManager.Instance is { RunnerAssigned: true });
        // When the hub raises this event, the guest is told that it holds the hub's state
        // authority. The handler has to be attached between the assignment of the runner and that
        // event.
        NetworkManager.Instance!.OnRecievePropertySizeEvent += static _ => Receive(MessageKind.StateAuthority, static writer =>
        {
            writer.Write(NetworkManager.Instance!.Object!.Id);
            writer.WriteVarInt(Runner.LocalPlayer.RawId);
        });
        Drive("wait-for world = ready\nset-block 131 66 130 stone");
        WorldEntity.Instance!.Saver.SaveWorldDataAsync().Forget();
        // The save was started without being awaited, so reading the folder before the flag drops
        // could miss its writes.
        RunUntil(static () => !WorldSaver.IsSaving);
        LeaveWorld();
        Assert.Equal(files, ReadSaves());

        static SortedDictionary<string, byte[]> ReadSaves() =>
            new(Directory.GetFiles(Path.Combine(App.PersistentPath, "Save")).ToDictionary(static file => file, File.ReadAllBytes));
    }

    /// <summary>The changes of a master have no limits.</summary>
    [Fact]
    public void A_session_server_cannot_give_a_hosts_world_another_master()
    {
        HostHere();
        Receive(MessageKind.PlayerLeft, static writer =>
        {
            // Neither id is the local player's: with a local raw id of 1, player 2 leaves and
            // player 3 is named as master.
            writer.WriteVarInt(Runner.LocalPlayer.RawId + 1);
            writer.WriteVarInt(Runner.LocalPlayer.RawId + 2);
        });
        ReturnToLobby();
        Assert.True(WorldSaveUtil.Exists(WorldName));
    }

    /// <summary>A host that kills and revives a guest without end would keep closing the way out.</summary>
    [Fact]
    public void A_session_server_cannot_act_in_a_guests_name()
    {
        Host($"{FlatWorld} mode=Survival");
        Join();
        Drive("wait-for loaded = true");
        Player.DamageSelf(1000);
        Drive("wait-for dead = true\nwait 1");
        Revive(Runner.LocalPlayer);
        Receive(MessageKind.InputAuthority, static writer =>
        {
            writer.Write(Player.Object!.Id);
            writer.WriteVarInt(Runner.MasterPlayer.RawId);
        });
        // The first revival names the guest itself as sender, the second the master, to whom the
        // input authority was assigned in between. The guest must still be dead after both and
        // then respawn by its own command.
        Revive(Runner.MasterPlayer);
        Drive("expect dead = true\nrespawn\nwait-for dead = false");

        static void Revive(PlayerRef sender) => Receive(MessageKind.Call, writer =>
        {
            writer.WriteVarInt(sender.RawId);
            writer.WriteByte((byte)To.All);
            writer.Write(ForgedCalls.All.Single(static call => call.Signature.Contains("RPC_ReviwePlayer")).Id);
            writer.Write(Player.Object!.Id);
        });
    }

    static void Receive(MessageKind kind, Action<WireWriter> write)
    {
        var writer = new WireWriter();
        var message = writer.BeginMessage(kind);
        write(writer);
        writer.EndMessage(message);
        ((IConnectionListener)Runner).OnPacketReceived(writer.Written, DeliveryMethod.ReliableOrdered);
    }

    void ReturnToLobby()
    {
        RunUntil(static () => LobbyScene.Instance is not null);
        Drive("wait-for object Ok\nwait 0.2\nclick object Ok\nwait-for no object Ok");
    }
}
