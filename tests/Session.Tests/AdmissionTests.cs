/*
 * Drives real runners and hand-controlled raw clients against hosts and relay servers to check who
 * is let in, refused or replaced. Joins that must succeed go through Peers.Start; where the
 * outcome itself is examined, a new runner is started and Peers.Wait returns its StartResult. Raw
 * clients take the roles a runner would not play, such as a host that never answers or one that
 * sends unreadable data. The listeners at the end let a test decide on join requests and read the
 * session list.
 */
using System.Net;

namespace Tamberlyn.Session.Tests;

/// <summary>Who gets into a session, and which sessions a server accepts.</summary>
public sealed class AdmissionTests : RelayTest
{
    /// <summary>
    /// Used where a test must recognise a player or let the same player join again. xUnit creates
    /// the class anew for each test, so tests do not share it.
    /// </summary>
    readonly Identity identity = Identity.Generate();

    [Fact]
    public void The_password_still_applies_after_a_host_migration()
    {
        var host = Peers.Start(Peers.Host with { Password = "pear", AllowsHostMigration = true });
        var join = Peers.Join with { Password = "pear" };
        Runner[] guests = [Peers.Start(join), Peers.Start(join)];
        Peers.RunUntil(() => guests[0].ActivePlayers.Count == 3);
        Peers.Wait(host.Shutdown());
        // The old host has to be gone from both guests' lists, and both must be connected again,
        // before a join can test the migrated session.
        Peers.RunUntil(() => guests.All(static guest => guest.HasConnections && guest.ActivePlayers.Count == 2));

        Assert.Equal(ShutdownReason.AuthenticationFailed, Peers.Wait(Peers.CreateRunner().Start(join with { Password = "plum" })).Reason);
        // Two remaining guests plus this one make three; the refused runner took no place.
        Assert.Equal(3, Peers.Start(join).ActivePlayers.Count);
    }

    /// <summary>
    /// The listener is asked even when the password is wrong, and its refusal takes precedence: the
    /// first join fails as Incompatible with the listener's text, not as AuthenticationFailed. The
    /// second join shows that a request the listener leaves alone is admitted.
    /// </summary>
    [Fact]
    public void The_master_decides_with_the_id_the_version_and_the_password()
    {
        var host = Peers.Start(Peers.Host with { Password = "pear" });
        var seen = new List<(string, string, bool)>();
        host.AddListener(new Gatekeeper(request =>
        {
            seen.Add((request.UserId, request.GameVersion, request.IsPasswordCorrect));
            if (request.GameVersion != "2")
                request.Refuse("Please update", ShutdownReason.Incompatible);
        }));
        var join = Peers.Join with { Identity = identity, GameVersion = "1", Password = "plum" };

        Assert.Equal(new StartResult(ShutdownReason.Incompatible, "Please update"), Peers.Wait(Peers.CreateRunner().Start(join)));
        Peers.Start(join with { GameVersion = "2", Password = "pear" });
        Assert.Equal([(identity.Id, "1", false), (identity.Id, "2", true)], seen);
    }

    [Theory]
    [InlineData(false, ShutdownReason.Refused)]
    [InlineData(true, ShutdownReason.Error)]
    public void A_refused_player_receives_nothing_of_the_session(bool listenerThrows, ShutdownReason reason)
    {
        var host = Peers.Start(Peers.Host);
        // Gives the session an object that could be sent to the newcomer; in an empty session, an
        // empty Received would prove little.
        SpawnWalker(host, [host]);
        if (listenerThrows)
            LogGuard.Expect("broken ban list");
        // The throw is evaluated as an argument, so Refuse is never entered in that case and the
        // exception leaves the listener, which must still end in a refusal. Otherwise the text is
        // 2000 euro signs, 6000 bytes in UTF-8, to show that a very long message still arrives as
        // Refused.
        host.AddListener(new Gatekeeper(request => request.Refuse(listenerThrows ? throw new IOException("broken ban list") : new string('€', 2000))));
        using var banned = new RawClient(Peers.ServerPort);
        banned.Connect();
        banned.RunUntil(() => banned.IsDisconnected);

        Assert.Equal(reason, banned.CloseReason!.Reason);
        Assert.Empty(banned.Received);
        Assert.Single(host.ActivePlayers);
    }

    [Fact]
    public void The_next_master_decides_if_the_first_leaves_without_answering()
    {
        var server = StartServer(new ServerOptions());
        // Acts as a host that answers admission requests only when the test tells it to, which a
        // real runner would do by itself.
        using var silentMaster = new RawClient(Peers.FirstPort) { SendsJoinRequest = false };
        silentMaster.Connect();
        silentMaster.RunUntil(() => silentMaster.IsConnected);
        silentMaster.SendRequest(MessageKind.Host, new SessionInfo { Name = "Hill", MaxPlayers = 5 }.Write);
        silentMaster.RunUntil(() => silentMaster.PlayerId > 0);

        var firstJoin = Peers.CreateRunner().Start(Peers.Join with { Server = server });
        // TryAdmitPlayer is the condition itself, so it is called again until it reports success.
        silentMaster.RunUntil(silentMaster.TryAdmitPlayer);
        Assert.True(Peers.Wait(firstJoin).IsOk);

        var secondJoin = Peers.CreateRunner().Start(Peers.Join with { Server = server });
        silentMaster.RunUntil(() => silentMaster.Received.ContainsKey(MessageKind.AdmissionRequest));
        // The request has reached the master but has no answer, so the join must be neither
        // accepted nor refused yet.
        Assert.False(secondJoin.IsCompleted);
        // With the silent master gone, the player admitted first is the one left to take over and
        // decide on the waiting join.
        silentMaster.Dispose();
        Assert.True(Peers.Wait(secondJoin).IsOk);
    }

    [Fact]
    public void Only_its_own_host_can_replace_a_session_whose_host_has_crashed()
    {
        var layer = new CrashingLayer();
        var options = Peers.Host with { Server = StartServer(new ServerOptions()), Identity = Identity.Generate() };
        using var host = new RawClient(Peers.FirstPort, layer) { SendsJoinRequest = false, Identity = options.Identity };
        host.Connect();
        host.RunUntil(() => host.IsConnected);
        host.SendRequest(MessageKind.Host, new SessionInfo { Name = "Hill" }.Write);
        host.RunUntil(() => host.PlayerId > 0);
        // The right identity alone does not replace a session: while the old host still responds,
        // even its own identity gets SessionExists.
        Assert.Equal(ShutdownReason.SessionExists, Peers.Wait(Peers.CreateRunner().Start(options)).Reason);

        // From here the host falls silent without saying goodbye, so the server still knows the
        // session. A different identity is tried first, because the successful start below
        // replaces the crashed host.
        layer.HasCrashed = true;
        Assert.Equal(ShutdownReason.SessionExists, Peers.Wait(Peers.CreateRunner().Start(options with { Identity = Identity.Generate() })).Reason);
        Assert.True(Peers.Start(options).IsMaster);
    }

    [Fact]
    public void One_address_can_hold_only_a_few_sessions()
    {
        var options = Peers.Host with { Server = StartServer(new ServerOptions { MaxSessionsPerAddress = 2 }) };
        var first = Peers.Start(options);
        Peers.Start(options with { SessionName = "Dale" });
        Assert.Equal(ShutdownReason.ServerFull, Peers.Wait(Peers.CreateRunner().Start(options with { SessionName = "Moor" })).Reason);

        // Shutting down one session must free its place, so the name refused a moment ago now
        // starts.
        Peers.Wait(first.Shutdown());
        Peers.Start(options with { SessionName = "Moor" });
    }

    /// <summary>
    /// With two connections allowed, the host and the onlooker already fill the server, yet the
    /// guest gets in. The next join is refused because host and guest now hold both places, and the
    /// guest must not have been pushed out by it.
    /// </summary>
    [Fact]
    public void Onlookers_keep_no_player_out()
    {
        var server = StartServer(new ServerOptions { MaxConnections = 2 });
        Peers.Start(Peers.Host with { Server = server });
        Peers.Wait(Peers.CreateRunner().WatchSessions(server));
        var join = Peers.Join with { Server = server };
        var guest = Peers.Start(join);
        Assert.Equal(ShutdownReason.ServerFull, Peers.Wait(Peers.CreateRunner().Start(join)).Reason);
        Assert.True(guest.IsRunning);
    }

    /// <summary>Copied player objects cost as little as identities.</summary>
    [Fact]
    public void One_address_can_take_only_some_places_of_a_session()
    {
        var host = Peers.Start(Peers.Host with { MaxPlayersPerAddress = 2 });
        Runner[] guests = [Peers.Start(Peers.Join with { Identity = identity }), Peers.Start(Peers.Join)];
        foreach (var guest in guests)
            SpawnWalker(guest, [host]);
        // Both places of this address are taken by the two guests; the host does not use one up.
        AssertRefused(Peers.Join, new StartResult(ShutdownReason.SessionFull, Runner.AddressFullMessage));

        // Succeeds although the address is full, because the identity is that of the first guest:
        // the player returns to a held place instead of asking for a third.
        Peers.Start(Peers.Join with { Identity = identity });
        using var elsewhere = new LossyProxy(Peers.ServerPort, loss: 0, delay: 0) { SourceAddress = IPAddress.Parse("127.0.0.2") };
        var neighbour = Peers.Start(Peers.Join with { Server = $"127.0.0.1:{elsewhere.Port}" });
        Peers.RunUntil(() => host.IsActive(neighbour.LocalPlayer));
        var address = host.GetAddressId(guests[1].LocalPlayer);
        // The id must be nonzero and differ from that of the neighbour at the other address.
        Assert.DoesNotContain(address, (long[])[0, host.GetAddressId(neighbour.LocalPlayer)]);
        Peers.Wait(guests[1].Shutdown());
        var returning = Peers.Start(Peers.Join);
        Peers.RunUntil(() => host.IsActive(returning.LocalPlayer));
        // The id belongs to the address, not to the player: it is the same after its holder has
        // left and a new runner has joined from there.
        Assert.Equal(address, host.GetAddressId(returning.LocalPlayer));
    }

    [Fact]
    public void One_address_cannot_join_over_and_over()
    {
        Peers.Start(Peers.Host with { MaxPlayersPerAddress = 1 });
        // The same identity each time keeps the limit of one player from being the obstacle. Four
        // joins must pass; the check leaves open at which later one ServerFull first appears,
        // since that depends on timing.
        var results = Enumerable.Range(0, 10).Select(_ => Peers.Wait(Peers.CreateRunner().Start(Peers.Join with { Identity = identity })).Reason).ToArray();
        Assert.Equal(Enumerable.Repeat(ShutdownReason.Ok, 4), results[..4]);
        Assert.Contains(ShutdownReason.ServerFull, results);
    }

    [Fact]
    public void One_address_can_try_only_a_few_passwords_and_locks_out_no_friend()
    {
        Peers.Start(Peers.Host with { Password = "pear" });
        var friend = Peers.Join with { Password = "pear", Identity = Identity.Generate() };
        for (var mistake = 0; mistake < 3; mistake++)
            AssertRefused(friend with { Password = "plum" }, new StartResult(ShutdownReason.AuthenticationFailed, "The password is wrong"));
        // A correct password must still work after three mistakes. It also makes this identity
        // known to the host, which the later join from the blocked address relies on.
        Peers.Wait(Peers.Start(friend).Shutdown());

        var guesses = Enumerable.Range(0, 20).Select(i => Peers.CreateRunner().Start(Peers.Join with { Password = $"{i}" })).ToArray();
        Peers.Wait(Task.WhenAll(guesses));
        // Three earlier mistakes and these seven make ten wrong passwords from one address. The
        // other 13 guesses are not told whether theirs was wrong.
        Assert.Equal(7, guesses.Count(static guess => guess.Result.Message == "The password is wrong"));
        // Without the known identity even the correct password is turned away here, while the next
        // two joins get in: one by its identity, one by coming from another address.
        AssertRefused(friend with { Identity = null }, new StartResult(ShutdownReason.AuthenticationFailed, Runner.TooManyGuessesMessage));
        Peers.Start(friend);
        using var elsewhere = new LossyProxy(Peers.ServerPort, loss: 0, delay: 0) { SourceAddress = IPAddress.Parse("127.0.0.2") };
        Peers.Start(friend with { Identity = null, Server = $"127.0.0.1:{elsewhere.Port}" });
    }

    /// <summary>
    /// An IPv4 address equals its IPv6-mapped form, and IPv6 addresses count as one if their first
    /// 64 bits agree: 2001:db8:1:2 matches whatever follows, 2001:db8:1:3 does not.
    /// </summary>
    [Theory]
    [InlineData("192.0.2.7", "192.0.2.7", true)]
    [InlineData("192.0.2.7", "192.0.2.8", false)]
    [InlineData("192.0.2.7", "::ffff:192.0.2.7", true)]
    [InlineData("2001:db8:1:2::1", "2001:db8:1:2:3:4:5:6", true)]
    [InlineData("2001:db8:1:2::1", "2001:db8:1:3::1", false)]
    public void The_addresses_of_one_machine_count_as_one(string address, string other, bool isSame) =>
        Assert.Equal(isSame, AddressGroup.Of(IPAddress.Parse(address)).Equals(AddressGroup.Of(IPAddress.Parse(other))));

    /// <summary>
    /// Compares the message as well as the reason, which tells apart refusals that share a reason,
    /// such as a wrong password and too many guesses.
    /// </summary>
    static void AssertRefused(StartOptions options, StartResult expected) => Assert.Equal(expected, Peers.Wait(Peers.CreateRunner().Start(options)));

    /// <summary>Invalid UTF-8 would triple in size when the server writes it into the session list.</summary>
    [Theory]
    [InlineData(MessageKind.Host, 0xFF, 1, 16_000, 6)]
    [InlineData(MessageKind.Host, 0xFF, 200, 1, 1)]
    [InlineData(MessageKind.Host, 'a', 1, 16_000, 18)]
    [InlineData(MessageKind.SessionUpdate, 'a', 1, 16_000, 18)]
    public void Invalid_or_oversized_session_properties_cost_only_their_sender(object kind, int filler, int keyBytes, int valueBytes, int count)
    {
        // An invalid byte such as 0xFF becomes a three-byte replacement character when decoded and
        // written again. Six values of 16,000 bytes thus grow from 96,000 to 288,000 bytes, as
        // much as the 18 valid values of the other cases.
        var server = StartServer(new ServerOptions());
        var host = Peers.Start(Peers.Host with { Server = server });
        using var attacker = new RawClient(Peers.FirstPort) { SendsJoinRequest = false };
        attacker.Connect();
        attacker.RunUntil(() => attacker.IsConnected);
        // A host request carries the properties at once. For an update, a valid session has to
        // exist first, so a plain one is opened and the bad properties follow.
        if (kind is MessageKind.Host)
            attacker.SendRequest(MessageKind.Host, WriteSession);
        else
        {
            attacker.SendRequest(MessageKind.Host, new SessionInfo { Name = "Junk" }.Write);
            var update = attacker.Writer.BeginMessage(MessageKind.SessionUpdate);
            WriteSession(attacker.Writer);
            attacker.Writer.EndMessage(update);
            attacker.Send();
        }
        attacker.RunUntil(() => attacker.IsDisconnected);
        Assert.Equal("Sent data that can't be read", attacker.CloseReason!.Message);

        var lobby = Peers.CreateRunner();
        var list = new ListRecorder();
        lobby.AddListener(list);
        Peers.Wait(lobby.WatchSessions(server));
        // The pattern demands exactly one entry, so the junk session must be gone and the list
        // still readable for others.
        Peers.RunUntil(() => list.Latest is [{ Name: "Hill" }]);
        Assert.True(host.IsRunning);

        void WriteSession(WireWriter writer)
        {
            const byte IsOpen = 1, StringValue = 3;
            writer.WriteCompactString("Junk");
            writer.WriteBytes([IsOpen, 1, 1, (byte)count]);
            for (var i = 0; i < count; i++)
            {
                // The length includes the letter written before the filler. That letter makes keys
                // distinct, A to R for 18 properties, so none is a duplicate.
                writer.WriteVarInt(keyBytes + 1);
                writer.WriteBytes([(byte)('A' + i), .. Enumerable.Repeat((byte)filler, keyBytes), StringValue]);
                writer.WriteVarInt(valueBytes);
                writer.WriteBytes([.. Enumerable.Repeat((byte)filler, valueBytes)]);
            }
        }
    }

    /// <summary>Sends nothing more once it has crashed, not even a disconnect.</summary>
    sealed class CrashingLayer : EncryptionLayer
    {
        /// <summary>
        /// Volatile, so that a thread sending packets sees the change the test makes.
        /// </summary>
        public volatile bool HasCrashed;

        /// <summary>
        /// The base call still does its work; setting the length to 0 afterwards leaves nothing to
        /// send.
        /// </summary>
        public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
        {
            base.ProcessOutBoundPacket(ref endPoint, ref data, ref offset, ref length);
            if (HasCrashed)
                length = 0;
        }
    }

    /// <summary>
    /// Returning without calling Refuse lets the player in.
    /// </summary>
    sealed class Gatekeeper(Action<AdmissionRequest> decide) : IRunnerListener
    {
        public void OnJoinRequest(Runner runner, AdmissionRequest request) => decide(request);
    }

    sealed class ListRecorder : IRunnerListener
    {
        /// <summary>
        /// Each list replaces the one before. It starts empty, not null, so a test can match
        /// against it before the first list arrives.
        /// </summary>
        public IReadOnlyList<SessionInfo> Latest { get; private set; } = [];

        public void OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) => Latest = sessions;
    }
}
