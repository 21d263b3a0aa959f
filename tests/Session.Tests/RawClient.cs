using System.Net;
using LiteNetLib;

namespace Tamberlyn.Session.Tests;

/// <summary>A protocol-level client without a runner: it joins the session "Hill" and sends whatever a test writes.</summary>
class RawClient(int port, EncryptionLayer? layer = null) : IConnectionListener, IDisposable
{
    ServerConnection? connection;

    public Identity Identity { get; init; } = Identity.Generate();

    public string SessionName { get; init; } = "Hill";

    /// <summary>If false, the client only connects, and the test writes the first request.</summary>
    public bool SendsJoinRequest { get; init; } = true;

    public bool IsConnected => connection is { IsConnected: true };

    public NetPeer Peer => connection!.Peer!;

    public SecureChannel? Channel => connection?.Channel;

    /// <summary>The bodies of the latest ordered messages of each kind.</summary>
    public Dictionary<MessageKind, byte[]> Received { get; } = [];

    /// <summary>Why the last connection closed.</summary>
    public StartResult? CloseReason { get; private set; }

    /// <summary>0 until the join is accepted.</summary>
    public int PlayerId { get; private set; }

    public int JoinCount { get; private set; }

    public bool IsDisconnected => connection is null || CloseReason is not null;

    public WireWriter Writer { get; } = new();

    public void Connect()
    {
        PlayerId = 0;
        CloseReason = null;
        connection?.Dispose();
        connection = new ServerConnection(this, layer);
        connection.Connect(new IPEndPoint(IPAddress.Loopback, port), Identity);
    }

    public void Poll() => connection?.Poll();

    /// <summary>Runs frames and polls this client until the condition holds.</summary>
    public void RunUntil(Func<bool> isDone) => Peers.RunUntil(() =>
    {
        Poll();
        return isDone();
    });

    /// <summary>Sends what was written and empties the writer.</summary>
    public void Send(DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        connection!.Send(Writer, method is DeliveryMethod.ReliableUnordered ? (byte)1 : (byte)0, method);
        Writer.Clear();
    }

    public virtual void Dispose() => connection?.Dispose();

    public void OnConnectionClosed(ShutdownReason reason, string text) => CloseReason = new StartResult(reason, text);

    public void OnConnectionOpened()
    {
        Writer.Clear();
        if (SendsJoinRequest)
            SendRequest(MessageKind.Join, new SessionInfo { Name = SessionName }.Write);
    }

    /// <summary>Sends a request to create, join or rejoin a session.</summary>
    public void SendRequest(MessageKind kind, Action<WireWriter> writeSession, PlayerCredential? credential = null)
    {
        var request = Writer.BeginMessage(kind);
        Writer.Write(RemoteCalls.Fingerprint);
        writeSession(Writer);
        Writer.WriteVarInt(0);
        Writer.WriteCompactString("");
        credential?.Write(Writer);
        Writer.EndMessage(request);
        Send();
    }

    /// <summary>Lets in the player who has asked this master for admission. Returns false if nobody has.</summary>
    public bool TryAdmitPlayer()
    {
        if (!Received.Remove(MessageKind.AdmissionRequest, out var request))
            return false;
        var result = Writer.BeginMessage(MessageKind.AdmissionResult);
        Writer.WriteBytes(request.AsSpan(0, sizeof(long)));
        Writer.Write(ShutdownReason.Ok);
        Writer.WriteCompactString("");
        Writer.EndMessage(result);
        Send();
        return true;
    }

    public byte[] ConnectAndComputeProof(string password)
    {
        Connect();
        RunUntil(() => Received.ContainsKey(MessageKind.PasswordChallenge));
        return ComputeProof(password, Received[MessageKind.PasswordChallenge]);
    }

    public byte[] ComputeProof(string password, byte[] challengeMessage)
    {
        var salt = challengeMessage[..PasswordAuth.SaltSize];
        var key = Peers.Wait(PasswordAuth.DeriveKey(password, salt));
        return PasswordAuth.ComputeProof(key, salt, challengeMessage[salt.Length..], Channel!.ChannelBinding)!;
    }

    public void SendProof(byte[] proof)
    {
        var message = Writer.BeginMessage(MessageKind.PasswordProof);
        Writer.WriteBytes(proof);
        Writer.EndMessage(message);
        Send();
    }

    public void OnPacketReceived(ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        var batch = new WireReader(packet);
        while (method is DeliveryMethod.ReliableOrdered && batch.TryReadMessage(out var kind, out var message))
        {
            Received[kind] = message.Remaining.ToArray();
            if (kind is not MessageKind.JoinAccepted)
                continue;
            PlayerId = message.ReadVarInt(Protocol.MaxPlayerId);
            JoinCount++;
        }
    }
}
