/*
 * Checks what an outsider on the network can learn or cause, from the captured bytes up to the
 * password proof. Whole sessions run through a recording proxy, the cipher and its packet layer
 * are tested directly, and raw clients or plain UDP sockets send what a proper runner would not.
 * The socket tests build on CreateHello for the first handshake packet and on Exchange, which
 * sends one packet and waits for one answer. A handshake proceeds only when the hello is repeated
 * with the cookie from that answer.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tamberlyn.Session.Tests;

/// <summary>Attacks by someone who can read and inject datagrams.</summary>
public sealed class EncryptionTests : RelayTest
{
    [Fact]
    public void A_capture_shows_no_chat_proof_or_credential()
    {
        StartServer(new ServerOptions());
        using var proxy = new LossyProxy(Peers.FirstPort, loss: 0, delay: 0);
        var identity = Identity.Generate();
        var server = $"127.0.0.1:{proxy.Port}";
        var host = Peers.Start(Peers.Host with { Server = server, SessionName = "Hidden hill", Password = "pear tree" });
        var guest = Peers.Start(Peers.Join with { Server = server, SessionName = "Hidden hill", Password = "pear tree", Identity = identity });
        var walker = SpawnWalker(guest, [host, guest]);
        walker.Say("meet me at the well");
        Peers.RunUntil(() => Copy(host, walker).Events.Contains("2: meet me at the well"));
        // A raw client joins as well because it exposes its proof, channel binding and challenge,
        // so the test knows the exact bytes to look for.
        using var prover = new RawClient(proxy.Port) { SessionName = "Hidden hill" };
        var proof = prover.ConnectAndComputeProof("pear tree");
        prover.SendProof(proof);
        prover.RunUntil(() => prover.PlayerId > 0);

        // The identity is searched for as text and as raw bytes, since either form would give the
        // player away.
        byte[][] secrets =
        [
            .. new[] { "meet me at the well", "Hidden hill", "pear tree", identity.Id }.Select(Encoding.UTF8.GetBytes),
            Convert.FromHexString(identity.Id), identity.PrivateKey.GeneratePublicKey().GetEncoded(),
            proof, prover.Channel!.ChannelBinding, prover.Received[MessageKind.PasswordChallenge],
        ];
        var capture = proxy.Captured.SelectMany(static datagram => datagram.Bytes).ToArray();
        // The search below would also succeed on an empty capture and prove nothing.
        Assert.NotEmpty(capture);
        Assert.All(secrets, secret => Assert.Equal(-1, capture.AsSpan().IndexOf(secret)));
    }

    [Fact]
    public void Replayed_and_forged_datagrams_do_not_disturb_a_session()
    {
        StartServer(new ServerOptions());
        using var proxy = new LossyProxy(Peers.FirstPort, loss: 0, delay: 0);
        var server = $"127.0.0.1:{proxy.Port}";
        Runner[] players = [Peers.Start(Peers.Host with { Server = server }), Peers.Start(Peers.Join with { Server = server })];
        var walker = SpawnWalker(players[1], players);
        // Works on a copy, since the running session adds traffic. Each datagram is sent again
        // unchanged, then with its last byte inverted, then replaced by a bare forged packet.
        foreach (var (bytes, socket, target) in proxy.Captured.ToArray())
        {
            socket.Send(bytes, target);
            socket.Send([.. bytes[..^1], (byte)~bytes[^1]], target);
            // An unreliable packet in the transport's own format, which the server would punish with a disconnect.
            socket.Send([0, 0xEE], target);
        }
        Synchronize(walker, players);
        Synchronize(walker, players);
        Assert.All(players, static player => Assert.Equal(2, player.ActivePlayers.Count));
    }

    [Fact]
    public void A_datagram_opens_once_unaltered_and_within_the_replay_window()
    {
        byte[] first = new byte[DatagramCipher.KeySize], second = [.. first[1..], 1];
        // The keys are passed in mirrored order, because one side must open with the key that the
        // other seals with. They differ only in the last byte.
        var (sender, receiver) = (new DatagramCipher(first, second), new DatagramCipher(second, first));
        var datagrams = Enumerable.Range(0, DatagramCipher.ReplayWindow + 10).Select(static _ => new byte[1 + DatagramCipher.Overhead]).ToArray();
        foreach (var datagram in datagrams)
            sender.Seal(datagram);
        // Hands over a copy, so that the sealed array is unchanged for a later attempt.
        bool Opens(byte[] datagram) => receiver.Open(datagram.ToArray()) > 0;

        // A side cannot open its own datagram, so one reflected back to its sender is rejected.
        Assert.Equal(0, sender.Open(datagrams[5].ToArray()));
        // Flips one bit in each byte in turn. This has to come before the first success, after
        // which a refusal could also mean a replay. The success that follows shows that failed
        // attempts do not use up the datagram.
        for (var i = 0; i < datagrams[5].Length; i++)
            Assert.False(Opens([.. datagrams[5][..i], (byte)(datagrams[5][i] ^ 1), .. datagrams[5][(i + 1)..]]));
        Assert.True(Opens(datagrams[5]));
        Assert.False(Opens(datagrams[5]));
        Assert.True(Opens(datagrams[4]));
        Assert.True(Opens(datagrams[^1]));
        // Opening the last datagram moved the window on, and number 3 is now ReplayWindow + 6
        // behind it. It was never opened, so only its age can be the reason for refusal.
        Assert.False(Opens(datagrams[3]));

        // Whoever was thrown out can only confirm it.
        receiver.IsClosed = true;
        foreach (var (type, opens) in new (byte, bool)[] { (1, false), (14, true) })
        {
            // The filler is 14 in both cases, so only the first byte can make the difference: a
            // closed cipher opens type 14 and refuses type 1.
            byte[] last = [type, .. Enumerable.Repeat((byte)14, 20), .. new byte[DatagramCipher.Overhead]];
            sender.Seal(last);
            Assert.Equal(opens, Opens(last));
        }
    }

    /// <summary>Each attempt to open a datagram copies it, so the allocated bytes count the attempts.</summary>
    [Fact]
    public void A_strangers_datagram_is_not_tried_against_every_silent_connection()
    {
        var layer = new EncryptionLayer();
        DatagramCipher cipher = null!;
        for (var port = 1; port <= 200; port++)
            layer.SetCipher(new IPEndPoint(IPAddress.Loopback, port), cipher = new DatagramCipher(CreateKey(), CreateKey()));
        // The cipher created last is the one watched; once it has been silent this long, the
        // earlier ones have been too.
        Peers.RunUntil(() => cipher.SilentMilliseconds > 2000);
        byte[] datagram = [DatagramCipher.Marker, .. Enumerable.Repeat((byte)7, 1000)];
        // The first run is not measured, so that one-time allocations do not count.
        Process();
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Process();
        // The limit is 2002 bytes, less than two attempts at this 1001-byte datagram would need
        // with any overhead; trying all 200 ciphers would take about 200,000.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 2 * datagram.Length);

        void Process()
        {
            // Port 9999 is not among the 200 registered ones, so no cipher belongs to this source.
            // A length of 0 afterwards means that the datagram was discarded.
            var (source, data, length) = (new IPEndPoint(IPAddress.Loopback, 9999), datagram, datagram.Length);
            layer.ProcessInboundPacket(ref source, ref data, ref length);
            Assert.Equal(0, length);
        }

        static byte[] CreateKey() => System.Security.Cryptography.RandomNumberGenerator.GetBytes(DatagramCipher.KeySize);
    }

    [Fact]
    public void A_password_proof_is_useless_on_another_connection()
    {
        Peers.Start(Peers.Host with { Password = "pear" });
        using var victim = new RawClient(Peers.ServerPort);
        using var thief = new RawClient(Peers.ServerPort);
        var proof = victim.ConnectAndComputeProof("pear");
        // Called only to connect and obtain a challenge; the computed proof is thrown away.
        thief.ConnectAndComputeProof("");
        // As a fake host could, the thief passes its own challenge on to the victim.
        thief.SendProof(victim.ComputeProof("pear", thief.Received[MessageKind.PasswordChallenge]));
        thief.RunUntil(() => thief.IsDisconnected);
        Assert.Equal(ShutdownReason.AuthenticationFailed, thief.CloseReason!.Reason);

        // The victim's proof for its own connection must still work after the thief's failure.
        victim.SendProof(proof);
        victim.RunUntil(() => victim.PlayerId > 0);
    }

    /// <summary>A public value of 0 would make the server's secret 0, whatever the password is.</summary>
    [Fact]
    public void A_degenerate_password_proof_is_refused()
    {
        Peers.Start(Peers.Host with { Password = "pear" });
        using var client = new RawClient(Peers.ServerPort);
        client.ConnectAndComputeProof("");
        var zero = new byte[PasswordAuth.NumberSize];
        // The hash is keyed with the zero secret that such a public value would lead to, so the
        // proof is consistent in itself and only a check of the value can refuse it.
        client.SendProof([.. zero, .. System.Security.Cryptography.HMACSHA256.HashData(zero, client.Channel!.ChannelBinding)]);
        client.RunUntil(() => client.IsDisconnected);

        Assert.Equal(ShutdownReason.AuthenticationFailed, client.CloseReason!.Reason);
    }

    /// <summary>
    /// Four requests come without a valid cookie: a plain hello, one without its flight, one with a
    /// cookie issued to another socket, and one claiming a later step. Each gets just a new cookie
    /// in a packet no longer than the request, so forged source addresses cannot be used to
    /// multiply traffic.
    /// </summary>
    [Fact]
    public void An_address_that_has_not_echoed_its_cookie_gets_no_more_than_it_sent()
    {
        Peers.Start(Peers.Host);
        using var other = ConnectSocket();
        using var victim = ConnectSocket();
        var hello = CreateHello();
        var othersCookie = Exchange(other, hello).Cookie;

        HandshakePacket[] requests = [hello, hello with { Flight = [] }, hello with { Cookie = othersCookie }, hello with { Step = HandshakeStep.ClientFinished }];
        foreach (var request in requests)
        {
            var answer = Exchange(victim, request);
            Assert.Equal(HandshakeStep.Cookie, answer.Step);
            Assert.True(answer.ToBytes().Length <= request.ToBytes().Length);
        }
        // The same cookie works for the socket it was issued to, so the refusal above was due to
        // the sender.
        Assert.Equal(HandshakeStep.ServerHello, Exchange(other, hello with { Cookie = othersCookie }).Step);
        // Each request was answered once; nothing further is waiting.
        Assert.Equal(0, victim.Available);
    }

    [Fact]
    public void A_connect_request_without_a_handshake_is_not_answered()
    {
        Peers.Start(Peers.Host);
        var stranger = Udp.Create(new LiteNetLib.EventBasedNetListener());
        stranger.Start();
        stranger.Connect("127.0.0.1", Peers.ServerPort, "");
        Peers.RunUntil(() => stranger.Statistics.PacketsSent > 0);
        // A complete join shows that the server has been handling packets meanwhile, so the
        // silence towards the stranger is no mere delay.
        Peers.Start(Peers.Join);
        var received = stranger.Statistics.BytesReceived;
        stranger.Stop();
        Assert.Equal(0, received);
    }

    [Fact]
    public void One_address_cannot_make_the_server_run_unlimited_key_exchanges()
    {
        var server = StartServer(new ServerOptions { HandshakesPerSecondPerAddress = 1 });
        var clock = System.Diagnostics.Stopwatch.StartNew();
        var host = Peers.Start(Peers.Host with { Server = server });
        var hello = CreateHello();
        var sockets = Enumerable.Range(0, 30).Select(_ => ConnectSocket()).ToList();
        // Every socket first obtains its own cookie, so the address limit, not the cookie check,
        // is what holds requests back.
        foreach (var socket in sockets)
            Send(socket, hello with { Cookie = Exchange(socket, hello).Cookie });
        Peers.RunUntil(() => sockets[0].Available > 0);
        Peers.RunFrames(40);

        // The bound is a burst of five plus one per elapsed second: after two seconds, at most 7
        // of the 30 sockets may have an answer.
        Assert.InRange(sockets.Count(static socket => socket.Available > 0), 1, 5 + clock.Elapsed.TotalSeconds);
        Assert.True(host.IsRunning);
        sockets.ForEach(static socket => socket.Dispose());
    }

    [Fact]
    public void A_client_that_repeats_its_request_learns_that_the_server_still_works_on_it()
    {
        Peers.Start(Peers.Host);
        var hello = CreateHello();
        // More than one, since the server may be done before a request is repeated.
        var sockets = Enumerable.Range(0, 10).Select(_ => ConnectSocket()).ToList();
        var requests = sockets.ConvertAll(socket => hello with { Cookie = Exchange(socket, hello).Cookie });
        foreach (var (socket, request) in sockets.Zip(requests))
        {
            Send(socket, request);
            Send(socket, request);
        }
        // Only the first answer of each socket is read, and one InProgress among the ten is
        // enough.
        Assert.Contains(HandshakeStep.InProgress, sockets.ConvertAll(static socket => Receive(socket).Step));
        sockets.ForEach(static socket => socket.Dispose());
    }

    [Fact]
    public void A_protocol_version_mismatch_is_reported()
    {
        Peers.Start(Peers.Host);
        using var socket = ConnectSocket();
        HandshakePacket? hello = null;
        // The callback catches the packet that the client wants to send, so the test can alter its
        // version and feed the server's answer back by hand.
        var client = new ClientHandshake(Identity.Generate(), null, bytes => hello = HandshakePacket.TryRead(bytes, out var packet) ? packet : null);
        Peers.RunUntil(() =>
        {
            client.Update();
            return hello is not null;
        });
        client.Receive(Exchange(socket, hello!.Value with { Version = Protocol.Version - 1 }));

        Assert.Equal(ShutdownReason.Incompatible, client.Failure?.Reason);
        Assert.StartsWith($"The server speaks version {Protocol.Version} ", client.Failure!.Message);
    }

    /// <summary>
    /// Advancing with no input yields the client's opening flight, as nothing has come from the
    /// server yet.
    /// </summary>
    static HandshakePacket CreateHello() => new(HandshakeStep.ClientHello, 7, 0, new TlsHandshake(Identity.Generate(), isServer: false).Advance([])!);

    /// <summary>
    /// The timeout makes a missing answer fail after 60 seconds instead of blocking the test run.
    /// </summary>
    UdpClient ConnectSocket() => new("127.0.0.1", Peers.ServerPort) { Client = { ReceiveTimeout = 60_000 } };

    static void Send(UdpClient socket, HandshakePacket packet) => socket.Send([EncryptionLayer.UnconnectedPacket, .. packet.ToBytes()]);

    static HandshakePacket Exchange(UdpClient socket, HandshakePacket request)
    {
        Send(socket, request);
        return Receive(socket);
    }

    /// <summary>
    /// Skips the leading byte that marks packets outside a connection, which Send puts in front as
    /// well.
    /// </summary>
    static HandshakePacket Receive(UdpClient socket)
    {
        IPEndPoint? source = null;
        Assert.True(HandshakePacket.TryRead(socket.Receive(ref source).AsSpan(1), out var answer));
        return answer;
    }
}
