using System.Numerics;
using LiteNetLib;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>Tests against a guest that sends well-formed but malicious messages.</summary>
public sealed class HostileGuestTests : IDisposable
{
    readonly Peers peers = new() { MaxPlayersPerAddress = 5 };
    readonly Runner[] players;
    readonly RawClient guest;

    public HostileGuestTests()
    {
        players = peers.StartSession(2);
        guest = new RawClient(peers.ServerPort);
        guest.Connect();
        RunUntil(() => guest.PlayerId > 0);
    }

    uint Id => 1u << Protocol.PlayerIdBits | (uint)guest.PlayerId;

    public void Dispose()
    {
        guest.Dispose();
        peers.Dispose();
    }

    [Fact]
    public void Guest_cannot_give_input_authority_to_another_player()
    {
        Spawn("Prefabs/Cart", inputAuthority: 2, isAvatar: false);
        RunUntil(() => players.All(p => p.Find(Id) is not null));
        Assert.All(players, p => Assert.True(p.Find(Id)!.InputAuthority.IsNone));

        SendMessage(MessageKind.InputAuthority, writer => writer.WriteVarInt(2));
        SendMessage(MessageKind.InputAuthority, writer => writer.WriteVarInt(guest.PlayerId));
        RunUntil(() => players.All(p => !p.Find(Id)!.InputAuthority.IsNone));
        Assert.All(players, p => Assert.Equal(guest.PlayerId, p.Find(Id)!.InputAuthority.Id));
    }

    [Theory]
    [InlineData("Prefabs/Sign", 0, 1)]
    [InlineData("Prefabs/Walker", 1e9f, 1)]
    [InlineData("Prefabs/Walker", 0, 1e9f)]
    [InlineData("Prefabs/Walker", 0, 1, false)]
    public void Guest_cannot_spawn_master_only_objects_or_any_outside_all_worlds_or_as_large_as_them_nor_deny_an_avatar(string template, float height, float scale, bool isAvatar = true)
    {
        Spawn(template, inputAuthority: 0, height, scale, isAvatar);
        RunUntil(() => guest.IsDisconnected && players.All(p => p.ActivePlayers.Count == 2));
        Assert.All(players, p => Assert.Null(p.Find(Id)));
    }

    /// <summary>A player who receives state authority must not be kicked for invalid state written by the previous authority.</summary>
    [Fact]
    public void Invalid_state_is_not_blamed_on_the_next_authority()
    {
        Spawn("Prefabs/Walker", inputAuthority: 0);
        RunUntil(() => players.All(p => p.Find(Id) is not null));
        SendMessage(MessageKind.State, writer =>
        {
            writer.WriteVarInt(1);
            writer.WriteVarInt(1ul << 2);
            writer.WriteByte(3);
            writer.Write(new Vector3(float.NaN));
        });
        SendMessage(MessageKind.StateAuthority, writer => writer.WriteVarInt(2));
        RunUntil(() => guest.IsDisconnected && players.All(p => p.ActivePlayers.Count == 2));
    }

    /// <summary>Everything else that the player should get would wait behind them.</summary>
    [Fact]
    public void Guest_cannot_flood_another_player_with_calls_nor_after_joining_again()
    {
        for (var round = 0; round < 3; round++)
        {
            while (!guest.IsDisconnected)
            {
                SendCalls(200);
                guest.Poll();
                Peers.RunFrames(1);
            }
            guest.Connect();
            RunUntil(() => guest.PlayerId > 0);
        }
        Assert.InRange(players[1].Traffic.BytesIn, 100_000, 700_000);
        Assert.All(players, p => Assert.True(p.IsRunning));
    }

    /// <summary>The server holds back what follows a block until that is complete.</summary>
    [Fact]
    public void Guest_cannot_save_up_a_flood_behind_a_block()
    {
        players[0].AllowReliableData(1, To.Master, From.Anyone, 10_000);
        Peers.RunFrames(20);
        new BlockHeader(1, To.Master, new ReliableKey(0, 0, 0, 1), 10_000).WriteMessage(guest.Writer, []);
        for (var i = 0; i < 20; i++)
        {
            SendCalls(100);
            Peers.RunFrames(10);
        }
        guest.Writer.Write(0);
        guest.Send(DeliveryMethod.ReliableUnordered);
        Peers.RunFrames(100);
        Assert.InRange(players[1].Traffic.BytesIn, 100_000, 450_000);
    }

    /// <summary>The server answers each refused write with the field's real value.</summary>
    [Fact]
    public void Refused_writes_cannot_draw_unlimited_corrections()
    {
        var walker = players[0].Spawn("Prefabs/Walker", default, Quaternion.Identity)!;
        walker.GetBehaviour<Walker>()!.Nick = new string('x', 16);
        Peers.RunFrames(20);
        for (var i = 1; i <= 26_000; i++)
        {
            var message = guest.Writer.BeginMessage(MessageKind.State);
            guest.Writer.Write(walker.Id);
            guest.Writer.WriteVarInt(1);
            guest.Writer.WriteVarInt(1);
            guest.Writer.WriteByte(0);
            guest.Writer.EndMessage(message);
            if (i % 1000 == 0)
                guest.Send();
        }
        for (var i = 0; i < 300; i++)
        {
            guest.Poll();
            Peers.RunFrames(1);
        }
        Assert.InRange(guest.Peer.Statistics.BytesReceived, 50_000, 450_000);
    }

    [Fact]
    public void Guest_cannot_exhaust_memory_with_incomplete_packets()
    {
        using var attacker = new RawClient(peers.ServerPort, new IncompletePacketLayer());
        attacker.Connect();
        Peers.RunUntil(() =>
        {
            attacker.Poll();
            if (attacker.PlayerId > 0 && !attacker.IsDisconnected)
            {
                attacker.Writer.WriteBytes(new byte[10_000]);
                attacker.Send();
            }
            return attacker.PlayerId > 0 && attacker.IsDisconnected;
        });
    }

    void SendCalls(int count)
    {
        var payload = new byte[500];
        for (; count > 0; count--)
            SendMessage(MessageKind.Call, writer =>
            {
                writer.Truncate(writer.Length - sizeof(uint));
                writer.WriteByte((byte)To.Player);
                writer.WriteVarInt(2);
                writer.WriteBytes(payload);
            }, flush: count == 1);
    }

    void Spawn(string template, int inputAuthority, float height = 0, float scale = 1, bool isAvatar = true) => SendMessage(MessageKind.Spawn, writer =>
    {
        writer.WriteCompactString(template);
        writer.WriteByte((byte)(isAvatar ? SpawnFlags.IsAvatar : SpawnFlags.None));
        writer.WriteVarInt(guest.PlayerId);
        writer.WriteVarInt(inputAuthority);
        writer.Write(new Vector3(0, height, 0));
        writer.Write(Quaternion.Identity * scale);
        var instance = Assets.Load<Template>(template)!.Instantiate();
        var behaviours = instance.GetAllInChildren<NetworkBehaviour>(includeInactive: true).ToArray();
        writer.WriteVarInt(behaviours.Length);
        foreach (var behaviour in behaviours)
            behaviour.WriteAll(writer);
        EngineObject.DestroyNow(instance);
    });

    /// <summary>Writes a message about the guest's only object, and sends it if <paramref name="flush"/> is set.</summary>
    void SendMessage(MessageKind kind, Action<WireWriter> write, bool flush = true)
    {
        var message = guest.Writer.BeginMessage(kind);
        guest.Writer.Write(Id);
        write(guest.Writer);
        guest.Writer.EndMessage(message);
        if (flush)
            guest.Send();
    }

    void RunUntil(Func<bool> isDone) => Peers.RunUntil(() =>
    {
        guest.Poll();
        return isDone();
    });
}
