using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using LiteNetLib;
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

        var vandals = Enumerable.Range(0, 6).Select(seed => new Vandal(peers.ServerPort, seed)).ToArray();
        var clock = Stopwatch.StartNew();
        while (clock.Elapsed.TotalSeconds < Seconds)
        {
            foreach (var vandal in vandals)
                vandal.Rage();
            Peers.Frames(1);
        }
        Assert.True(vandals.Sum(v => v.Entries) > 10, "The fuzz clients never joined");
        foreach (var vandal in vandals)
            vandal.Dispose();

        Peers.Until(() => players.All(p => p.ActivePlayers.Count == 2));
        walker.Say("still here");
        Peers.Until(() => copy.Heard.Contains("1: still here"));
        Assert.Equal(errors, Log.Errors);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - memory, long.MinValue, 30_000_000);
    }

    /// <summary>Joins like a player, sends random and corrupted messages, and reconnects when it is disconnected.</summary>
    sealed class Vandal(int port, int seed) : RawPlayer(port)
    {
        static readonly MessageKind[] usual =
        [
            MessageKind.Spawn, MessageKind.State, MessageKind.Call, MessageKind.Rest, MessageKind.Despawn, MessageKind.StateAuthority,
            MessageKind.InputAuthority, MessageKind.Received, MessageKind.Places, MessageKind.Chunk,
        ];

        readonly UdpClient bare = new();
        readonly IPEndPoint server = new(IPAddress.Loopback, port);
        readonly Random chance = new(seed);

        public void Rage()
        {
            Poll();
            var noise = new byte[chance.Next(1, 600)];
            chance.NextBytes(noise);
            bare.Send(noise, server);
            if (IsOut)
                Connect();
            for (var i = 0; i < 5 && Player > 0; i++)
                SendSomething();
        }

        public override void Dispose()
        {
            base.Dispose();
            bare.Dispose();
        }

        void SendSomething()
        {
            Writer.Clear();
            var method = DeliveryMethod.ReliableOrdered;
            var kind = chance.Next(20) == 0 ? (MessageKind)chance.Next(100) : usual[chance.Next(usual.Length)];
            if (kind is MessageKind.Places or MessageKind.Chunk)
            {
                method = kind is MessageKind.Places ? DeliveryMethod.Unreliable : DeliveryMethod.ReliableUnordered;
                Writer.Number(chance.Next(5));
                if (kind is MessageKind.Places)
                    Place((uint)chance.Next());
                else
                {
                    Writer.Write(chance.Next(3));
                    Noise();
                }
            }
            else
            {
                var message = Writer.Begin(kind);
                Fill(kind);
                Writer.End(message);
            }
            // Leave most messages well formed, so that they get past the first checks.
            if (chance.Next(15) == 0)
                Writer.SetByte(chance.Next(Writer.Length), (byte)chance.Next(256));
            Send(method);
        }

        void Fill(MessageKind kind)
        {
            var ids = new[] { 1u << Protocol.PlayerBits | 1, (uint)chance.Next(1, 40) << Protocol.PlayerBits | (uint)Player };
            switch (kind)
            {
                case MessageKind.Spawn:
                    Writer.Write(ids[1]);
                    Writer.Text(chance.Next(2) == 0 ? "Prefabs/Walker" : "../../etc/passwd");
                    Writer.Byte(2);
                    Writer.Number(Player);
                    Writer.Number(Player);
                    Writer.Write(new Vector3(chance.NextSingle() * 1e9f));
                    Writer.Write(Quaternion.Identity);
                    Writer.Number(2);
                    Writer.Number(0);
                    Writer.Number(0);
                    Writer.Number(5);
                    Writer.Number(2);
                    for (var i = 0; i < 5; i++)
                        Field();
                    break;
                case MessageKind.State:
                    Writer.Write(ids[chance.Next(2)]);
                    Writer.Number(1);
                    Writer.Number(3);
                    Field();
                    Field();
                    break;
                case MessageKind.Call:
                    Writer.Number(chance.Next(4));
                    Writer.Write(RemoteCalls.Ids.ElementAt(chance.Next(RemoteCalls.Ids.Count)));
                    Writer.Write(ids[chance.Next(2)]);
                    Noise();
                    break;
                case MessageKind.Rest:
                    Place(ids[chance.Next(2)]);
                    break;
                case MessageKind.StateAuthority or MessageKind.InputAuthority:
                    Writer.Write(ids[chance.Next(2)]);
                    Writer.Number(chance.Next(5));
                    break;
                case MessageKind.Received:
                    Writer.Number(chance.Next(5));
                    Writer.Write(chance.Next());
                    break;
                case MessageKind.Despawn:
                    Writer.Write(ids[chance.Next(2)]);
                    break;
                default:
                    Noise();
                    break;
            }
        }

        void Place(uint id)
        {
            Writer.Write(id);
            new Place((byte)chance.Next(256), new Vector3(chance.Next(-9000, 9000)), Quaternion.Identity).Write(Writer);
        }

        void Field()
        {
            var words = chance.Next(5);
            Writer.Byte((byte)words);
            for (; words > 0; words--)
                Writer.Write(chance.Next(8));
        }

        void Noise()
        {
            var noise = new byte[chance.Next(64) * 4];
            chance.NextBytes(noise);
            Writer.Bytes(noise);
        }
    }
}
