/*
 * Checks what an identity is good for: its key file survives damage, peers see each other's ids, a
 * TLS handshake needs the private key, a server's key is pinned, and an id decides who replaces or
 * rejoins whom. Session tests start runners through the inherited Peers and drive them with waits,
 * while the handshake tests hand byte flights from one TlsHandshake to the other without a
 * network. Files live in a temporary folder that belongs to one test instance.
 */
using System.Reflection;
using Org.BouncyCastle.Asn1;
using Org.BouncyCastle.Asn1.X509;
using Org.BouncyCastle.Tls;
using Org.BouncyCastle.Tls.Crypto.Impl.BC;

namespace Tamberlyn.Session.Tests;

public sealed class IdentityTests : RelayTest
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so tests share neither this folder
    /// nor the files in it.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public override void Dispose()
    {
        // The folder goes last, because a runner started by a test can still hold a KnownServers
        // that points into it.
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_key_file_is_private_and_keeps_the_id_even_if_it_is_damaged()
    {
        var path = Path.Combine(folder, "player.key");
        var id = Identity.LoadOrCreate(path).Id;

        Assert.Matches("^[0-9a-f]{32}$", id);
        Assert.Equal(id, Identity.LoadOrCreate(path).Id);
        // The file is replaced once by 3 bytes and once by 32. Since the key itself is
        // overwritten, the same id can then only come from what an earlier load has stored beside
        // it.
        foreach (var damaged in (byte[][])[[1, 2, 3], new byte[32]])
        {
            File.WriteAllBytes(path, damaged);
            Assert.Equal(id, Identity.LoadOrCreate(path).Id);
            // Keeps the listing further down to the key and its backup. File.Delete doesn't throw
            // if there is no such file.
            File.Delete($"{path}.damaged");
        }
        // Without the backup, the id must come from the key file, so the load after the last
        // damage has to have repaired it. The listing below then shows that this load writes the
        // backup again.
        File.Delete($"{path}.bak");
        Assert.Equal(id, Identity.LoadOrCreate(path).Id);
        var files = Directory.GetFiles(folder);
        // GetFiles promises no order, hence the sort; a path sorts before the same path with a
        // suffix.
        Assert.Equal([path, $"{path}.bak"], files.Order());
        // Key and backup alike must be readable and writable by their owner alone (mode 600).
        // Windows is left out because GetUnixFileMode throws there.
        foreach (var file in files)
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void Every_peer_knows_every_id_online_and_in_single_player()
    {
        Identity[] identities = [Identity.Generate(), Identity.Generate(), Identity.Generate()];
        // ToArray runs the lazy query once and in order, so identity 0 hosts before 1 and 2 join.
        // Without it, each later enumeration would start new runners.
        var players = identities.Select((identity, i) => Peers.Start((i == 0 ? Peers.Host : Peers.Join) with { Identity = identity })).ToArray();
        Peers.RunUntil(() => players.All(static player => player.ActivePlayers.Count == 3));
        // The comparison includes the order: each peer must list the players as they joined, or
        // the ids wouldn't line up with the array.
        Assert.All(players, player => Assert.Equal(identities.Select(static identity => identity.Id), player.ActivePlayers.Select(player.GetUserId)));

        var single = Peers.Start(new StartOptions { Identity = identities[0] });
        Assert.Equal(identities[0].Id, single.GetUserId(single.LocalPlayer));
    }

    [Fact]
    public void A_certificate_is_useless_without_its_private_key()
    {
        var (victim, thief) = (Identity.Generate(), Identity.Generate());
        // Overwrites the array in place, so the thief shows the victim's certificate but still has
        // its own private key. CopyTo throws if the victim's certificate is the longer one.
        victim.Certificate.CopyTo(thief.Certificate, 0);
        var (client, server) = (new TlsHandshake(thief, isServer: false), new TlsHandshake(Identity.Generate(), isServer: true));
        // Read from the inside out: the client opens with no input, the server answers, and the
        // client replies with its last flight. None of these steps may return null yet.
        var lastFlight = client.Advance(server.Advance(client.Advance([])!)!)!;

        Assert.Null(server.Advance(lastFlight));
        Assert.Null(server.Channel);
    }

    /// <summary>A curve over numbers that are no field: whoever computes its base point searches for ever. All later handshakes would wait behind it.</summary>
    [Fact]
    public void A_server_does_not_even_look_at_keys_of_other_kinds()
    {
        // An X.509 certificate is a sequence of content, signature algorithm and signature, used
        // below as elements 0, 1 and 2.
        var certificate = Asn1Sequence.GetInstance(Identity.Generate().Certificate);
        // Describes a binary field of degree 16 with a trinomial basis and middle exponent 1, so
        // the reduction polynomial is x^16 + x + 1. That polynomial has factors, so what it yields
        // is no field.
        var field = new DerSequence(new DerObjectIdentifier("1.2.840.10045.1.2"), new DerSequence(DerInteger.ValueOf(16), new DerObjectIdentifier("1.2.840.10045.1.2.3.2"), DerInteger.ValueOf(1)));
        // The curve has the coefficients 2 and 5. Its base point [2, 0, 1] is compressed: the
        // prefix 2 is followed by x = 1 alone, so a reader has to compute y, and that is the
        // search that never ends.
        var curve = new DerSequence(DerInteger.ValueOf(1), field, new DerSequence(new DerOctetString([0, 2]), new DerOctetString([0, 5])), new DerOctetString([2, 0, 1]), DerInteger.ValueOf(7));
        var key = new SubjectPublicKeyInfo(new AlgorithmIdentifier(new DerObjectIdentifier("1.2.840.10045.2.1"), curve), [2, 0, 1]);
        // The first six elements run from the version to the subject; the forged key takes the
        // seventh place, and whatever followed it is dropped.
        Asn1Encodable[] content = [.. Asn1Sequence.GetInstance(certificate[0]).Take(6), key];
        var forged = new BcTlsCrypto().CreateCertificate(new DerSequence(new DerSequence(content), certificate[1], certificate[2]).GetEncoded());
        // The method is found by name, so renaming it still compiles but fails here at run time. A
        // delegate lets its exception through as it is, whereas MethodInfo.Invoke would wrap it
        // and break the type check at the end.
        var read = typeof(TlsHandshake).GetMethod("ReadPeerCertificate", BindingFlags.Instance | BindingFlags.NonPublic)!
            .CreateDelegate<Action<Certificate>>(new TlsHandshake(Identity.Generate(), isServer: true));
        Exception? refusal = null;
        // If the read hangs, Join gives up after 30 seconds, and a background thread doesn't keep
        // the process alive. Record.Exception is needed because an unhandled exception on a thread
        // would end the test process.
        var reader = new Thread(() => refusal = Record.Exception(() => read(new Certificate([], [new CertificateEntry(forged, null)])))) { IsBackground = true };
        reader.Start();
        Assert.True(reader.Join(TimeSpan.FromSeconds(30)));
        Assert.IsType<TlsFatalAlert>(refusal);
    }

    [Fact]
    public void A_second_connection_replaces_the_first_even_in_a_full_session_but_never_the_master()
    {
        var hostIdentity = Identity.Generate();
        var host = Peers.Start(Peers.Host with { MaxPlayers = 2, Identity = hostIdentity });
        using var stale = new RawClient(Peers.ServerPort);
        stale.Connect();
        stale.RunUntil(() => stale.PlayerId > 0);
        // The session is full with the host and the stale client, so this join can succeed only by
        // taking over the place of the client with the same identity.
        var guest = Peers.Start(Peers.Join with { Identity = stale.Identity });
        stale.RunUntil(() => stale.IsDisconnected && host.IsActive(guest.LocalPlayer));
        Assert.Equal([host.LocalPlayer, guest.LocalPlayer], host.ActivePlayers);

        // The same trick with the host's identity must fail, and the host must still be master
        // afterwards.
        Assert.Equal(ShutdownReason.Refused, Peers.Wait(Peers.CreateRunner().Start(Peers.Join with { Identity = hostIdentity })).Reason);
        Assert.True(host.IsMaster);
    }

    [Fact]
    public void A_server_key_is_pinned_on_first_use_and_a_change_is_refused_until_it_is_accepted()
    {
        var (path, serverIdentity) = (Path.Combine(folder, "known.txt"), Identity.Generate());
        var server = StartServer(new ServerOptions { Identity = serverIdentity });
        Peers.Start(Peers.Host with { Server = server, KnownServers = new KnownServers(path) });
        // A separate KnownServers on the same path, so the guest learns of the host's pin through
        // the file. The single line checked below shows that a matching key adds no second entry.
        var join = Peers.Join with { Server = server, KnownServers = new KnownServers(path) };
        Peers.Start(join);
        Assert.Equal([$"{server} {serverIdentity.Id}"], File.ReadAllLines(path));

        var (otherServer, otherPin) = ($"example.org:27640 {Identity.Generate().Id}", $"{server} {Identity.Generate().Id}");
        // The known server now has a foreign id. The KnownServers in join accepted this server a
        // moment ago, so a refusal shows that it looks at the file again.
        File.WriteAllLines(path, [otherPin, otherServer]);
        var result = Peers.Wait(Peers.CreateRunner().Start(join));
        Assert.Equal(ShutdownReason.ServerKeyChanged, result.Reason);
        Assert.Contains(server, result.Message);
        Assert.Equal([otherPin, otherServer], File.ReadAllLines(path));

        // RefusedKey comes from the failed start, so Accept has to follow it. The old line of this
        // server goes, the new one is appended, and the other server's line stays, hence the
        // swapped order below.
        join.KnownServers.Accept(join.KnownServers.RefusedKey!);
        Assert.Equal([otherServer, $"{server} {serverIdentity.Id}"], File.ReadAllLines(path));
        Peers.Start(join);
    }

    [Fact]
    public void Guests_follow_the_new_host_and_not_an_impostor_and_are_notified()
    {
        var host = Peers.Start(Peers.Host with { AllowsHostMigration = true });
        Runner[] guests = [Peers.Start(Peers.Join), Peers.Start(Peers.Join)];
        var recorder = new MigrationRecorder();
        foreach (var guest in guests)
            guest.AddListener(recorder);
        // The last of the PortCount ports counted from FirstPort, so the impostor hosts beside the
        // real host.
        var impostorPort = Peers.FirstPort + Protocol.PortCount - 1;
        var impostor = Peers.Start(Peers.Host with { FirstPort = impostorPort });
        Peers.Wait(host.Shutdown());
        Peers.RunUntil(() => recorder.Migrated.Count == 2);

        // Both guests share one recorder, so this also checks the order: the guest that takes over
        // is notified before the one that follows it.
        Assert.Equal(guests, recorder.Migrated);
        Assert.Equal(guests[0].LocalPlayer, guests[1].MasterPlayer);
        Assert.Single(impostor.ActivePlayers);
    }

    [Fact]
    public void A_stranger_cannot_rejoin_as_another_player()
    {
        var host = Peers.Start(Peers.Host with { AllowsHostMigration = true });
        var newHost = Peers.Start(Peers.Join);
        using var absent = new RawClient(Peers.ServerPort);
        absent.Connect();
        absent.RunUntil(() => absent.PlayerId > 0 && newHost.ActivePlayers.Count == 3);
        Peers.Wait(host.Shutdown());
        Peers.RunUntil(() => newHost.IsMaster && newHost.HasConnections);

        var stranger = Identity.Generate();
        // The stranger claims first the absent player's id, then its own id with the absent
        // player's number; both must leave PlayerId at 0. The rightful owner comes last, which
        // shows that the failed attempts haven't used up the place.
        foreach (var (identity, claimedId) in new[] { (stranger, absent.Identity.Id), (stranger, stranger.Id), (absent.Identity, absent.Identity.Id) })
        {
            // The usual join request is suppressed so that the Rejoin message below can be sent in
            // its stead.
            using var client = new RawClient(Peers.ServerPort) { Identity = identity, SendsJoinRequest = false };
            client.Connect();
            client.RunUntil(() => client.IsConnected);
            client.SendRequest(MessageKind.Rejoin, newHost.Session.Write, new PlayerCredential(absent.PlayerId, claimedId));
            client.RunUntil(() => client.IsDisconnected || client.PlayerId > 0);
            Assert.Equal(identity == stranger ? 0 : absent.PlayerId, client.PlayerId);
        }
    }

    sealed class MigrationRecorder : IRunnerListener
    {
        public List<Runner> Migrated { get; } = [];

        public void OnHostMigrated(Runner runner) => Migrated.Add(runner);
    }
}
