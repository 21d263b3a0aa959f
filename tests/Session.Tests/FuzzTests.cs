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
    const double Seconds = 4, MaxSeconds = 60;
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void Malformed_packets_do_not_disturb_other_players()
    {
        var players = peers.StartSession(2);
        foreach (var player in players)
            player.AllowReliableData(1, To.AllInOrder, From.Anyone, 5000);
        var walker = players[0].Spawn("Prefabs/Walker", default, Quaternion.Identity, players[0].LocalPlayer)!.GetBehaviour<Walker>()!;
        Peers.RunUntil(() => players[1].Find(walker.Object!.Id) is not null);
        var copy = players[1].Find(walker.Object!.Id)!.GetBehaviour<Walker>()!;
        var errors = Log.ErrorCount;
        var memory = GC.GetTotalMemory(forceFullCollection: true);

        var fuzzers = Enumerable.Range(0, 6).Select(seed => new FuzzClient(peers.ServerPort, seed)).ToArray();
        var clock = Stopwatch.StartNew();
        // On a busy machine, joining takes longer.
        while (clock.Elapsed.TotalSeconds < Seconds || fuzzers.Sum(v => v.JoinCount) <= 10 && clock.Elapsed.TotalSeconds < MaxSeconds)
        {
            foreach (var fuzzer in fuzzers)
                fuzzer.Fuzz();
            Peers.RunFrames(1);
        }
        Assert.True(fuzzers.Sum(v => v.JoinCount) > 10, "The fuzz clients never joined");
        foreach (var fuzzer in fuzzers)
            fuzzer.Dispose();

        Peers.RunUntil(() => players.All(p => p.ActivePlayers.Count == 2));
        walker.Say("still here");
        Peers.RunUntil(() => copy.Events.Contains("1: still here"));
        Assert.Equal(errors, Log.ErrorCount);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - memory, long.MinValue, 30_000_000);
    }

    /// <summary>Joins like a player, sends random and corrupted messages, and reconnects when it is disconnected.</summary>
    sealed class FuzzClient(int port, int seed) : RawClient(port)
    {
        static readonly MessageKind[] commonKinds =
        [
            MessageKind.Spawn, MessageKind.State, MessageKind.Call, MessageKind.RestPose, MessageKind.Despawn, MessageKind.StateAuthority,
            MessageKind.InputAuthority, MessageKind.Block, MessageKind.Poses, MessageKind.Voice,
        ];

        readonly UdpClient rawSocket = new();
        readonly IPEndPoint server = new(IPAddress.Loopback, port);
        readonly Random random = new(seed);

        public void Fuzz()
        {
            Poll();
            var noise = new byte[random.Next(1, 600)];
            random.NextBytes(noise);
            rawSocket.Send(noise, server);
            if (IsDisconnected)
                Connect();
            for (var i = 0; i < 5 && PlayerId > 0; i++)
                SendRandomMessage();
        }

        public override void Dispose()
        {
            base.Dispose();
            rawSocket.Dispose();
        }

        void SendRandomMessage()
        {
            Writer.Clear();
            var method = DeliveryMethod.ReliableOrdered;
            var kind = random.Next(20) == 0 ? (MessageKind)random.Next(100) : commonKinds[random.Next(commonKinds.Length)];
            if (random.Next(10) == 0)
            {
                method = DeliveryMethod.ReliableUnordered;
                Writer.Write(random.Next(-3, 30));
                WriteNoise();
            }
            else if (kind is MessageKind.Poses or MessageKind.Voice)
            {
                method = DeliveryMethod.Unreliable;
                Writer.WriteByte((byte)kind);
                Writer.WriteVarInt(random.Next(5));
                WritePose((uint)random.Next());
            }
            else
            {
                var message = Writer.BeginMessage(kind);
                WriteBody(kind);
                Writer.EndMessage(message);
            }
            // Leave most messages well formed, so that they get past the first checks.
            if (random.Next(15) == 0)
                Writer.SetByte(random.Next(Writer.Length), (byte)random.Next(256));
            Send(method);
        }

        void WriteBody(MessageKind kind)
        {
            var ids = new[] { 1u << Protocol.PlayerIdBits | 1, (uint)random.Next(1, 40) << Protocol.PlayerIdBits | (uint)PlayerId };
            switch (kind)
            {
                case MessageKind.Spawn:
                    Writer.Write(ids[1]);
                    Writer.WriteCompactString(random.Next(2) == 0 ? "Prefabs/Walker" : "../../etc/passwd");
                    Writer.WriteByte((byte)(SpawnFlags.HasTransform | SpawnFlags.IsAvatar));
                    Writer.WriteVarInt(PlayerId);
                    Writer.WriteVarInt(PlayerId);
                    Writer.Write(new Vector3(random.NextSingle() * 1e9f));
                    Writer.Write(Quaternion.Identity);
                    Writer.WriteVarInt(2);
                    Writer.WriteVarInt(0);
                    Writer.WriteVarInt(0);
                    Writer.WriteVarInt(5);
                    Writer.WriteVarInt(2);
                    for (var i = 0; i < 5; i++)
                        WriteField();
                    break;
                case MessageKind.State:
                    Writer.Write(ids[random.Next(2)]);
                    Writer.WriteVarInt(1);
                    Writer.WriteVarInt(3);
                    WriteField();
                    WriteField();
                    break;
                case MessageKind.Call:
                    Writer.WriteByte((byte)random.Next(9));
                    Writer.WriteVarInt(random.Next(4));
                    Writer.Write(RemoteCalls.All.ElementAt(random.Next(RemoteCalls.All.Count)).Id);
                    Writer.Write(ids[random.Next(2)]);
                    WriteNoise();
                    break;
                case MessageKind.RestPose:
                    WritePose(ids[random.Next(2)]);
                    break;
                case MessageKind.StateAuthority or MessageKind.InputAuthority:
                    Writer.Write(ids[random.Next(2)]);
                    Writer.WriteVarInt(random.Next(5));
                    break;
                case MessageKind.Block:
                    Writer.WriteVarInt(random.Next(5));
                    Writer.WriteByte((byte)To.AllInOrder);
                    Writer.Write(new ReliableKey(0, 0, 0, 1));
                    Writer.WriteVarInt(random.Next(2) * 5000);
                    break;
                case MessageKind.Despawn:
                    Writer.Write(ids[random.Next(2)]);
                    break;
                default:
                    WriteNoise();
                    break;
            }
        }

        void WritePose(uint id)
        {
            Writer.Write(id);
            new NetworkPose((byte)random.Next(256), new Vector3(random.Next(-9000, 9000)), Quaternion.Identity).Write(Writer);
        }

        void WriteField()
        {
            var words = random.Next(5);
            Writer.WriteByte((byte)words);
            for (; words > 0; words--)
                Writer.Write(random.Next(8));
        }

        void WriteNoise()
        {
            var noise = new byte[random.Next(64) * 4];
            random.NextBytes(noise);
            Writer.WriteBytes(noise);
        }
    }
}
