using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using LiteNetLib;
using LiteNetLib.Utils;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class FuzzTests : IDisposable
{
    const double Seconds = 4;
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void Garbage_harms_nobody()
    {
        var players = peers.Together(2);
        var walker = players[0].Spawn("Prefabs/Walker", default, Quaternion.Identity, players[0].LocalPlayer)!.Behaviour<Walker>()!;
        Peers.Until(() => players[1].Find(walker.Object!.Id) is not null);
        var copy = players[1].Find(walker.Object!.Id)!.Behaviour<Walker>()!;
        var errors = Log.Errors;
        var memory = GC.GetTotalMemory(forceFullCollection: true);

        var port = Enumerable.Range(peers.FirstPort, Protocol.PortCount).First(p => !IsFree(p));
        var vandals = Enumerable.Range(0, 6).Select(seed => new Vandal(port, seed)).ToArray();
        var clock = Stopwatch.StartNew();
        while (clock.Elapsed.TotalSeconds < Seconds)
        {
            foreach (var vandal in vandals)
                vandal.Rage();
            Peers.Frames(1);
        }
        Assert.True(vandals.Sum(v => v.Entries) > 10, "The vandals never got in");
        foreach (var vandal in vandals)
            vandal.Dispose();

        Peers.Until(() => players.All(p => p.ActivePlayers.Count == 2));
        walker.Say("still here");
        Peers.Until(() => copy.Heard.Contains("1: still here"));
        Assert.Equal(errors, Log.Errors);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - memory, long.MinValue, 30_000_000);
    }

    static bool IsFree(int port)
    {
        try
        {
            new UdpClient(new IPEndPoint(IPAddress.Any, port)).Dispose();
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    /// <summary>Enters like a player, sends sound messages with flaws in them, and comes back when it is thrown out.</summary>
    sealed class Vandal : IDisposable
    {
        static readonly MessageKind[] usual =
        [
            MessageKind.Spawn, MessageKind.State, MessageKind.Call, MessageKind.Rest, MessageKind.Despawn, MessageKind.StateAuthority,
            MessageKind.InputAuthority, MessageKind.Received, MessageKind.Places, MessageKind.Chunk,
        ];

        readonly EventBasedNetListener events = new();
        readonly NetManager net;
        readonly UdpClient bare = new();
        readonly IPEndPoint server;
        readonly Random chance;
        readonly WireWriter writer = new();
        NetPeer? peer;
        int player;

        public Vandal(int port, int seed)
        {
            chance = new Random(seed);
            server = new IPEndPoint(IPAddress.Loopback, port);
            net = new NetManager(events) { ChannelsCount = Protocol.Channels, IPv6Enabled = false, AutoRecycle = true };
            events.NetworkReceiveEvent += (_, packet, _, method) => Read(packet.GetRemainingBytesSpan(), method);
            events.PeerConnectedEvent += _ => Enter();
            net.Start();
        }

        public int Entries { get; private set; }

        public void Rage()
        {
            net.PollEvents();
            var noise = new byte[chance.Next(1, 600)];
            chance.NextBytes(noise);
            bare.Send(noise, server);
            if (peer is null or { ConnectionState: ConnectionState.Disconnected })
                Connect();
            for (var i = 0; i < 5 && player > 0; i++)
                Send();
        }

        public void Dispose()
        {
            net.Stop();
            bare.Dispose();
        }

        void Connect()
        {
            player = 0;
            var greeting = new NetDataWriter();
            greeting.Put(Protocol.Magic);
            greeting.Put(Protocol.Version);
            peer = net.Connect(server, greeting);
        }

        void Enter()
        {
            writer.Clear();
            var wish = writer.Begin(MessageKind.Join);
            writer.Write(RemoteCalls.Fingerprint);
            new SessionInfo { Name = "Hill" }.Write(writer);
            writer.Number(0);
            writer.End(wish);
            peer!.Send(writer.Written, 0, DeliveryMethod.ReliableOrdered);
        }

        void Read(ReadOnlySpan<byte> packet, DeliveryMethod method)
        {
            var batch = new WireReader(packet);
            while (method is DeliveryMethod.ReliableOrdered && batch.Next(out var kind, out var message))
            {
                if (kind is not MessageKind.Entered)
                    continue;
                player = message.Number(Protocol.LastPlayer);
                Entries++;
            }
        }

        void Send()
        {
            writer.Clear();
            var method = DeliveryMethod.ReliableOrdered;
            var kind = chance.Next(20) == 0 ? (MessageKind)chance.Next(100) : usual[chance.Next(usual.Length)];
            if (kind is MessageKind.Places or MessageKind.Chunk)
            {
                method = kind is MessageKind.Places ? DeliveryMethod.Unreliable : DeliveryMethod.ReliableUnordered;
                writer.Number(chance.Next(5));
                if (kind is MessageKind.Places)
                    Place((uint)chance.Next());
                else
                {
                    writer.Write(chance.Next(3));
                    Noise();
                }
            }
            else
            {
                var message = writer.Begin(kind);
                Fill(kind);
                writer.End(message);
            }
            // Most messages are sound in form, so that they get further.
            if (chance.Next(15) == 0)
                writer.SetByte(chance.Next(writer.Length), (byte)chance.Next(256));
            peer!.Send(writer.Written, method is DeliveryMethod.ReliableUnordered ? (byte)1 : (byte)0, method);
        }

        void Fill(MessageKind kind)
        {
            var ids = new[] { 1u << Protocol.PlayerBits | 1, (uint)chance.Next(1, 40) << Protocol.PlayerBits | (uint)player };
            switch (kind)
            {
                case MessageKind.Spawn:
                    writer.Write(ids[1]);
                    writer.Text(chance.Next(2) == 0 ? "Prefabs/Walker" : "../../etc/passwd");
                    writer.Byte(2);
                    writer.Number(player);
                    writer.Number(player);
                    writer.Write(new Vector3(chance.NextSingle() * 1e9f));
                    writer.Write(Quaternion.Identity);
                    writer.Number(2);
                    writer.Number(0);
                    writer.Number(0);
                    writer.Number(5);
                    writer.Number(2);
                    for (var i = 0; i < 5; i++)
                        Field();
                    break;
                case MessageKind.State:
                    writer.Write(ids[chance.Next(2)]);
                    writer.Number(1);
                    writer.Number(3);
                    Field();
                    Field();
                    break;
                case MessageKind.Call:
                    writer.Number(chance.Next(4));
                    writer.Write(RemoteCalls.Ids.ElementAt(chance.Next(RemoteCalls.Ids.Count)));
                    writer.Write(ids[chance.Next(2)]);
                    Noise();
                    break;
                case MessageKind.Rest:
                    Place(ids[chance.Next(2)]);
                    break;
                case MessageKind.StateAuthority or MessageKind.InputAuthority:
                    writer.Write(ids[chance.Next(2)]);
                    writer.Number(chance.Next(5));
                    break;
                case MessageKind.Received:
                    writer.Number(chance.Next(5));
                    writer.Write(chance.Next());
                    break;
                case MessageKind.Despawn:
                    writer.Write(ids[chance.Next(2)]);
                    break;
                default:
                    Noise();
                    break;
            }
        }

        void Place(uint id)
        {
            writer.Write(id);
            new Place((byte)chance.Next(256), new Vector3(chance.Next(-9000, 9000)), Quaternion.Identity).Write(writer);
        }

        void Field()
        {
            var words = chance.Next(5);
            writer.Byte((byte)words);
            for (; words > 0; words--)
                writer.Write(chance.Next(8));
        }

        void Noise()
        {
            var noise = new byte[chance.Next(64) * 4];
            chance.NextBytes(noise);
            writer.Bytes(noise);
        }
    }
}
