using System.Diagnostics;
using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>Returns why the server with this proven id must not be used, or null to go on.</summary>
delegate StartResult? ServerVerifier(string serverId);

/// <summary>The client's side of the handshake. The cryptography runs on the thread pool, so that it doesn't stall a frame.</summary>
sealed class ClientHandshake
{
    const double ResendSeconds = 0.25;

    /// <summary>The timeout is counted in unanswered requests, so that neither a long frame nor a busy server uses it up.</summary>
    const int MaxRequestsPerStep = 24;

    readonly Action<byte[]> send;
    readonly ServerVerifier? verifyServer;
    readonly Stopwatch sinceRequest = new();
    HandshakePacket request = new(HandshakeStep.ClientHello, BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong))), 0, []);
    TlsHandshake? tls;
    Task<byte[]?>? nextFlight;
    int requestCount;

    public ClientHandshake(Identity identity, ServerVerifier? verifyServer, Action<byte[]> send)
    {
        this.verifyServer = verifyServer;
        this.send = send;
        nextFlight = Task.Run(() => (tls = new TlsHandshake(identity, isServer: false)).Advance([]));
    }

    /// <summary>Set once the server has accepted the handshake.</summary>
    public SecureChannel? Channel { get; private set; }

    public StartResult? Failure { get; private set; }

    public void Update()
    {
        if (Channel is not null || Failure is not null)
            return;
        if (nextFlight is { IsCompleted: true } completed)
            BeginStep(completed.Result);
        else if (nextFlight is null && sinceRequest.Elapsed.TotalSeconds >= ResendSeconds)
            SendRequest();
    }

    public void Receive(HandshakePacket answer)
    {
        if (answer.Attempt != request.Attempt || nextFlight is not null || Failure is not null)
            return;
        switch (answer.Step, request.Step)
        {
            case (HandshakeStep.Cookie, HandshakeStep.ClientHello) when answer.Cookie != request.Cookie:
                request = request with { Cookie = answer.Cookie };
                SendRequest();
                break;
            case (HandshakeStep.ServerHello, HandshakeStep.ClientHello):
                request = request with { Step = HandshakeStep.ClientFinished };
                nextFlight = Task.Run(() => tls!.Advance(answer.Flight));
                break;
            case (HandshakeStep.Accepted, HandshakeStep.ClientFinished):
                Channel = tls!.Channel;
                break;
            case (HandshakeStep.InProgress, _):
                requestCount = 0;
                break;
            case (HandshakeStep.WrongVersion, _):
                Failure = new StartResult(ShutdownReason.Incompatible, $"The server speaks version {answer.Version} of the protocol, this game version {Protocol.Version}");
                break;
            case (HandshakeStep.ServerFull, _):
                Failure = new StartResult(ShutdownReason.ServerFull, "The server is full");
                break;
            case (HandshakeStep.TooManyConnections, _):
                Failure = new StartResult(ShutdownReason.ServerFull, "There are too many connections from this address");
                break;
        }
    }

    void BeginStep(byte[]? flight)
    {
        nextFlight = null;
        if (flight is null || request.Step is HandshakeStep.ClientFinished && tls!.Channel is null)
            Failure = new StartResult(ShutdownReason.InvalidAuthentication, "The server failed to prove its identity");
        // The server is verified before the last flight, which reveals the player's id.
        else if (tls!.Channel is { } channel)
            Failure = verifyServer?.Invoke(channel.PeerId);
        if (Failure is not null)
            return;
        request = request with { Flight = flight! };
        requestCount = 0;
        SendRequest();
    }

    void SendRequest()
    {
        sinceRequest.Restart();
        if (++requestCount > MaxRequestsPerStep)
            Failure = new StartResult(ShutdownReason.ConnectionTimeout, "The server doesn't answer");
        else
            send(request.ToBytes());
    }
}
