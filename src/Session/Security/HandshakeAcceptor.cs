using System.Net;
using System.Security.Cryptography;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>
/// The server's side of all handshakes. An address gets no state, no key exchange and no answer larger than its request until it has echoed
/// a cookie. The cryptography runs on one background thread at a time, so it neither stalls the server loop nor takes more than one core.
/// </summary>
/// <param name="checkCapacity">Returns the refusal for a new connection from an endpoint, or null if there is room for it.</param>
sealed class HandshakeAcceptor(NetManager net, EncryptionLayer encryption, Identity identity, int handshakesPerSecond, Func<IPEndPoint, HandshakeStep?> checkCapacity)
{
    /// <summary>How long a client may be silent, or a completed handshake unused.</summary>
    const double TimeoutSeconds = 10;
    const double CookiePeriodSeconds = 30;
    const int MaxPending = 1024;
    const int MaxPendingPerAddress = 16;

    /// <summary>An address may use this many seconds' worth of its handshake rate at once.</summary>
    const double BurstSeconds = 5;

    readonly byte[] cookieKey = RandomNumberGenerator.GetBytes(32);
    readonly WireWriter cookieInput = new();
    readonly TaskFactory worker = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);
    readonly Dictionary<(IPAddress Address, int Port), PendingHandshake> pending = [];

    readonly AddressRateLimiter rateLimiter = new(1.0 / handshakesPerSecond, BurstSeconds * handshakesPerSecond);

    public void Receive(IPEndPoint source, HandshakePacket request, double now)
    {
        if (request.Step is not (HandshakeStep.ClientHello or HandshakeStep.ClientFinished))
            return;
        var period = (long)(now / CookiePeriodSeconds);
        var cookie = ComputeCookie(source, request.Attempt, period);
        if (request.Version != Protocol.Version)
            Send(request.Answer(HandshakeStep.WrongVersion), source);
        else if (request.Cookie != cookie && request.Cookie != ComputeCookie(source, request.Attempt, period - 1))
            Send(request.Answer(HandshakeStep.Cookie) with { Cookie = cookie }, source);
        else if (pending.TryGetValue(EncryptionLayer.Key(source), out var handshake))
            Continue(handshake, request, now);
        else if (request.Step is HandshakeStep.ClientHello)
            Begin(source, request, now);
    }

    /// <summary>Sends the answers that the worker has finished, and drops what has expired.</summary>
    public void Update(double now)
    {
        foreach (var (key, handshake) in pending)
        {
            if (now > handshake.Deadline)
            {
                handshake.IsExpired = true;
                pending.Remove(key);
                if (handshake.Channel is { } unused)
                    encryption.RemoveCipher(handshake.Source, unused.Cipher);
            }
            else if (handshake.Work is { IsCompleted: true } work)
                CompleteStep(handshake, work.Result, now);
        }
    }

    /// <summary>Hands over the endpoint's completed handshake, which is good for one connection. The caller removes its cipher from the layer.</summary>
    public SecureChannel? TakeChannel(IPEndPoint source)
    {
        var channel = pending.GetValueOrDefault(EncryptionLayer.Key(source))?.Channel;
        if (channel is not null)
            pending.Remove(EncryptionLayer.Key(source));
        return channel;
    }

    /// <summary>A request over a limit is ignored; the client repeats it.</summary>
    void Begin(IPEndPoint source, HandshakePacket request, double now)
    {
        var address = AddressGroup.Of(source.Address);
        if (pending.Count >= MaxPending || pending.Values.Count(handshake => handshake.Address.Equals(address)) >= MaxPendingPerAddress || !rateLimiter.TryTake(address))
            return;
        if (checkCapacity(source) is { } refusal)
        {
            Send(request.Answer(refusal), source);
            return;
        }
        var handshake = new PendingHandshake(new IPEndPoint(source.Address, source.Port), now + TimeoutSeconds);
        pending.Add(EncryptionLayer.Key(source), handshake);
        StartStep(handshake, request);
    }

    void Continue(PendingHandshake handshake, HandshakePacket request, double now)
    {
        if (request.Attempt != handshake.Request.Attempt)
            return;
        if (handshake.Work is not null)
        {
            handshake.Deadline = now + TimeoutSeconds;
            Send(request.Answer(HandshakeStep.InProgress), handshake.Source);
        }
        if (handshake.Answer is not { } answer)
            return;
        if (request.Step == handshake.Request.Step)
            Send(answer, handshake.Source);
        else if (request.Step is HandshakeStep.ClientFinished)
            StartStep(handshake, request);
    }

    void StartStep(PendingHandshake handshake, HandshakePacket request)
    {
        handshake.Request = request;
        handshake.Answer = null;
        handshake.Work = worker.StartNew(() => handshake.IsExpired ? null : (handshake.Tls ??= new TlsHandshake(identity, isServer: true)).Advance(request.Flight));
    }

    /// <summary>A failed handshake gets no answer, and counts against its address until it expires.</summary>
    void CompleteStep(PendingHandshake handshake, byte[]? flight, double now)
    {
        handshake.Work = null;
        if (flight is null)
            return;
        handshake.Deadline = now + TimeoutSeconds;
        if (handshake.Request.Step is HandshakeStep.ClientHello)
            handshake.Answer = handshake.Request.Answer(HandshakeStep.ServerHello, flight);
        else if (handshake.Tls!.Channel is { } channel)
        {
            handshake.Channel = channel;
            handshake.Answer = handshake.Request.Answer(HandshakeStep.Accepted);
            encryption.SetCipher(handshake.Source, channel.Cipher);
        }
        if (handshake.Answer is { } answer)
            Send(answer, handshake.Source);
    }

    void Send(HandshakePacket packet, IPEndPoint target) => net.SendUnconnectedMessage(packet.ToBytes(), target);

    UInt128 ComputeCookie(IPEndPoint source, ulong attempt, long period)
    {
        cookieInput.Clear();
        cookieInput.Write(period);
        cookieInput.Write(attempt);
        cookieInput.Write(source.Port);
        cookieInput.WriteBytes(source.Address.GetAddressBytes());
        return BitConverter.ToUInt128(HMACSHA256.HashData(cookieKey, cookieInput.Written));
    }

    sealed class PendingHandshake(IPEndPoint source, double deadline)
    {
        public IPEndPoint Source { get; } = source;
        public IPAddress Address { get; } = AddressGroup.Of(source.Address);
        public double Deadline { get; set; } = deadline;
        public bool IsExpired { get; set; }

        /// <summary>Belongs to the worker while <see cref="Work"/> is running.</summary>
        public TlsHandshake? Tls { get; set; }
        public Task<byte[]?>? Work { get; set; }

        public HandshakePacket Request { get; set; }
        public HandshakePacket? Answer { get; set; }
        public SecureChannel? Channel { get; set; }
    }
}
