using System.Buffers.Binary;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Tamberlyn.Session.Tests;

/// <summary>A server that completes the handshake and then sends its clients whatever a test writes.</summary>
sealed class HostileServer : INetEventListener, IDisposable
{
    readonly NetManager net;
    readonly EncryptionLayer encryption;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly byte[] discoveryResponse = new byte[12];
    HandshakeAcceptor handshakes;

    public HostileServer(EncryptionLayer? layer = null, int port = 0)
    {
        encryption = layer ?? new EncryptionLayer();
        net = Udp.Create(this, encryption);
        ChangeIdentity();
        net.BroadcastReceiveEnabled = true;
        Assert.True(net.StartInManualMode(port));
        BinaryPrimitives.WriteUInt32LittleEndian(discoveryResponse, Protocol.Magic);
        Random.Shared.NextBytes(discoveryResponse.AsSpan(4));
    }

    public string Address => $"127.0.0.1:{net.LocalPort}";

    public WireWriter Writer { get; } = new();

    /// <summary>The connected client, after its first request.</summary>
    public NetPeer? Client { get; private set; }

    public bool IsClientGone { get; private set; }

    /// <summary>From now on, new clients meet a server with another key.</summary>
    [MemberNotNull(nameof(handshakes))]
    public void ChangeIdentity() => handshakes = new HandshakeAcceptor(net, encryption, Identity.Generate(), handshakesPerSecond: 100, static _ => null);

    public void Poll()
    {
        net.PollEvents();
        handshakes.Update(clock.Elapsed.TotalSeconds);
        net.ManualUpdate(5);
    }

    /// <summary>Sends what was written and empties the writer.</summary>
    public void Send(DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        Client!.Send(Writer.Written, 0, method);
        Writer.Clear();
    }

    /// <summary>Runs frames and polls this server until the condition holds.</summary>
    public void RunUntil(Func<bool> isDone) => Peers.RunUntil(() =>
    {
        Poll();
        return isDone();
    });

    /// <summary>Starts a runner, and lets it join a session as the guest of player 1.</summary>
    public Runner Accept(string sessionName)
    {
        var runner = Peers.CreateRunner();
        var start = runner.Start(new StartOptions { Mode = StartMode.Join, SessionName = sessionName, Server = Address });
        RunUntil(() => Client is not null);
        var message = Writer.BeginMessage(MessageKind.JoinAccepted);
        Writer.WriteVarInt(2);
        Writer.WriteVarInt(1);
        new SessionInfo { Name = sessionName }.Write(Writer);
        Writer.WriteVarInt(2);
        for (var player = 1; player <= 2; player++)
            new PlayerCredential(player, Identity.Generate().Id).Write(Writer);
        Writer.EndMessage(message);
        Send();
        RunUntil(() => start.IsCompleted);
        Assert.True(runner.IsRunning);
        return runner;
    }

    public void Dispose() => net.Stop();

    public void OnConnectionRequest(ConnectionRequest request)
    {
        if (handshakes.TakeChannel(request.RemoteEndPoint) is null)
            request.RejectForce();
        else
            request.Accept();
    }

    public void OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method) => Client ??= peer;

    public void OnNetworkReceiveUnconnected(IPEndPoint address, NetPacketReader packet, UnconnectedMessageType type)
    {
        var bytes = packet.GetRemainingBytesSpan();
        if (bytes.SequenceEqual(Protocol.DiscoveryRequest))
            net.SendUnconnectedMessage(discoveryResponse, address);
        else if (HandshakePacket.TryRead(bytes, out var request))
            handshakes.Receive(address, request, clock.Elapsed.TotalSeconds);
    }

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo info) => IsClientGone |= peer == Client;

    public void OnPeerConnected(NetPeer peer) { }
    public void OnNetworkError(IPEndPoint address, SocketError error) { }
    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) { }
}
