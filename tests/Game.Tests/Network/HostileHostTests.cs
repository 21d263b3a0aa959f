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
