using System.Net;
using System.Numerics;
using LiteNetLib.Layers;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>Tests against a guest that sends well-formed but malicious messages.</summary>
public sealed class HostileGuestTests : IDisposable
{
    readonly Peers peers = new();
    readonly Runner[] players;
    readonly RawPlayer guest;

    public HostileGuestTests()
    {
        players = peers.Together(2);
        guest = new RawPlayer(peers.ServerPort);
        guest.Connect();
        Until(() => guest.Player > 0);
    }

    uint Id => 1u << Protocol.PlayerBits | (uint)guest.Player;

    public void Dispose()
    {
        guest.Dispose();
        peers.Dispose();
    }

    [Fact]
    public void It_puts_nobody_else_in_charge_of_its_objects()
    {
        Spawn("Prefabs/Walker", inputAuthority: 2);
        Until(() => players.All(p => p.Find(Id) is not null));
        Assert.All(players, p => Assert.True(p.Find(Id)!.InputAuthority.IsNone));

        Say(MessageKind.InputAuthority, writer => writer.Number(2));
        Say(MessageKind.InputAuthority, writer => writer.Number(guest.Player));
        Until(() => players.All(p => !p.Find(Id)!.InputAuthority.IsNone));
        Assert.All(players, p => Assert.Equal(guest.Player, p.Find(Id)!.InputAuthority.Id));
    }

    [Fact]
    public void It_makes_nothing_that_is_the_masters_to_make()
    {
        Spawn("Prefabs/Sign", inputAuthority: 0);
        Until(() => guest.IsOut && players.All(p => p.ActivePlayers.Count == 2));
        Assert.All(players, p => Assert.Null(p.Find(Id)));
    }

    /// <summary>A player who receives state authority must not be kicked for invalid state written by the previous authority.</summary>
    [Fact]
    public void Its_faults_are_not_blamed_on_others()
    {
        Spawn("Prefabs/Walker", inputAuthority: 0);
        Until(() => players.All(p => p.Find(Id) is not null));
        Say(MessageKind.State, writer =>
        {
            writer.Number(1);
            writer.Number(1ul << 2);
            writer.Byte(3);
            writer.Write(new Vector3(float.NaN));
        });
        Say(MessageKind.StateAuthority, writer => writer.Number(2));
        Until(() => guest.IsOut && players.All(p => p.ActivePlayers.Count == 2));
    }

    [Fact]
    public void It_is_thrown_out_before_its_calls_fill_the_line_of_another()
    {
        var payload = new byte[500];
        while (!guest.IsOut)
        {
            for (var i = 0; i < 200; i++)
                Say(MessageKind.Call, writer =>
                {
                    writer.CutTo(writer.Length - sizeof(uint));
                    writer.Number(2);
                    writer.Bytes(payload);
                }, isSent: i == 199);
            guest.Poll();
            Peers.Frames(1);
        }
        Assert.InRange(players[1].Traffic.BytesIn, 1_000_000, 6_000_000);
        Assert.All(players, p => Assert.True(p.IsRunning));
    }

    [Fact]
    public void It_can_not_fill_the_memory_with_packets_that_never_end()
    {
        using var endless = new RawPlayer(peers.ServerPort, new Endless());
        endless.Connect();
        Peers.Until(() =>
        {
            endless.Poll();
            if (endless.Player > 0 && !endless.IsOut)
            {
                endless.Writer.Bytes(new byte[10_000]);
                endless.Send();
            }
            return endless.Player > 0 && endless.IsOut;
        });
    }

    void Spawn(string template, int inputAuthority) => Say(MessageKind.Spawn, writer =>
    {
        writer.Text(template);
        writer.Byte(0);
        writer.Number(guest.Player);
        writer.Number(inputAuthority);
        writer.Write(Vector3.Zero);
        writer.Write(Quaternion.Identity);
        var made = Assets.Load<Template>(template)!.Instantiate();
        var behaviours = made.GetAllInChildren<NetworkBehaviour>(includeInactive: true).ToArray();
        writer.Number(behaviours.Length);
        foreach (var behaviour in behaviours)
            behaviour.WriteAll(writer);
        EngineObject.DestroyNow(made);
    });

    /// <summary>Writes a message about the guest's only object, and sends it if <paramref name="flush"/> is set.</summary>
    void Say(MessageKind kind, Action<WireWriter> write, bool isSent = true)
    {
        var message = guest.Writer.Begin(kind);
        guest.Writer.Write(Id);
        write(guest.Writer);
        guest.Writer.End(message);
        if (isSent)
            guest.Send();
    }

    void Until(Func<bool> isDone) => Peers.Until(() =>
    {
        guest.Poll();
        return isDone();
    });

    /// <summary>Inflates the fragment count of each fragmented packet, so that it never completes.</summary>
    sealed class Endless() : PacketLayerBase(0)
    {
        const int CountOfPieces = 8;

        public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length) { }

        public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
        {
            if ((data[offset] & 0x80) == 0 || length < 1000)
                return;
            data = data[offset..(offset + length)];
            offset = 0;
            data[CountOfPieces] = 200;
        }
    }
}
