/*
 * Runs a session server inside the test process and lets the game join, host, resume and lose
 * sessions through it. The constructor starts the server on a free port and points the static
 * network settings at it; StartBareHost then opens a session under SessionName, which the game
 * enters by a driven join. Tests of the game's own hosting go through WorldOptions, SavedWorlds,
 * SessionLobby or the menus instead. As game and bare host share one process, Runner.Instances
 * lists the host's runner beside the game's, and Dispose has to reset the static settings for the
 * next test.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

/// <summary>The real game against a bare runner, which plays a host that the game itself could not be.</summary>
public class SessionLobbyTests : RealGameTest
{
    const string SessionName = "Elsewhere";

    readonly int port = FreePort.Find();
    readonly CancellationTokenSource stopServer = new();
    readonly Task server;

    public SessionLobbyTests()
    {
        // The server runs for the length of the test, so it is started as a long-running task
        // instead of occupying a pool thread.
        server = Task.Factory.StartNew(() => SessionServer.Run(new ServerOptions { Port = port }, stopServer.Token), TaskCreationOptions.LongRunning);
        NetworkSettings.Instance.server = $"127.0.0.1:{port}";
    }

    public override void Dispose()
    {
        (NetworkSettings.Instance.server, SessionManager.Password) = ("", "");
        SessionManager.ResetValues();
        // Cancelling comes before waiting, since Wait blocks for as long as the server runs. Wait
        // also rethrows an exception that ended the server.
        stopServer.Cancel();
        server.Wait();
        base.Dispose();
    }

    [Fact]
    public void A_player_of_another_version_is_told_so()
    {
        StartInLobby();
        StartBareHost().AddListener(new VersionCheck("99.0.0"));
        Drive($"join {SessionName}");
        Assert.Contains("99.0.0 / ", WaitForDialog());
        // The one runner left is the bare host's; the game's own must be gone after the refusal.
        Assert.Single(Runner.Instances);
    }

    [Theory, InlineData(ShutdownReason.Incompatible), InlineData(ShutdownReason.Error), InlineData(ShutdownReason.Refused)]
    public void No_host_writes_the_message_that_a_refused_player_reads(ShutdownReason reason)
    {
        StartInLobby();
        StartBareHost().AddListener(new Refuser(reason));
        Drive($"join {SessionName}");
        // Refuser sends a text that contains game.example, so this word would appear if the host's
        // text reached the dialog.
        Assert.DoesNotContain("example", WaitForDialog());
    }

    [Fact]
    public void A_full_world_and_an_unreachable_address_each_have_their_own_message_and_do_not_prevent_hosting_with_bots()
    {
        StartInLobby();
        // The host itself takes the single place, so the first guest already finds the world full.
        StartBareHost(maxPlayers: 1);
        Drive($"join {SessionName}\nwait-for \"This world is full\"\nclick object Ok");
        Drive("click object Play\nwait 0.2\nclick object FindWorlds\nclick object ServerAddress\nkey Control+A\ntype \"no such host\"\nkey Enter");
        Drive("wait-for \"No answer from the server\"\nclick object Ok\nwait-for \"No worlds found\"");
        Drive("click object CreateWorld\nclick object Advanced\nexpect no \"Bots\"\nclick object Online\nwait-for object No\nwait 0.1\nclick object WorldBots\nclick object No\nwait-for world = ready");
        Assert.True(WorldEntity.Instance!.spawnBots);
    }

    [Fact]
    public void A_changed_server_key_is_only_accepted_with_a_click()
    {
        StartInLobby();
        StartBareHost();
        // A newly generated identity stands beside the server's address, so the stored pin doesn't
        // match the key that the server presents.
        var (path, oldPin) = (Path.Combine(App.PersistentPath, "known-servers.txt"), $"{NetworkSettings.Instance.server} {Identity.Generate().Id}");
        File.WriteAllLines(path, [oldPin]);
        // Enter closes the question without accepting, which the unchanged file shows. The second
        // join accepts by a click on the button and enters the world.
        Drive($"join {SessionName}\nwait-for object AcceptKey\nkey Enter\nwait-for no object AcceptKey");
        Assert.Equal([oldPin], File.ReadAllLines(path));
        Drive($"join {SessionName}\nwait-for object AcceptKey\nclick object AcceptKey\nwait-for scene {SceneUtil.WorldScene}");
    }

    [Fact]
    public void The_official_server_is_not_counted_among_its_players_and_its_restart_is_announced()
    {
        StartInLobby();
        // Passing properties also makes StartBareHost set EndsWithMaster, so the session closes
        // with this host.
        var host = StartBareHost(properties: new()
        {
            [SessionManager.OfficialServerKey] = true, [SessionManager.WorldNameKey] = SessionManager.WorldNameCustomSurvival,
        });
        // Of ten places the host holds one, which is left out of both numbers: 1 / 10 is shown as
        // 0 / 9.
        Drive("click object Play\nwait 0.2\nclick object FindWorlds\nwait-for \"0 / 9\"");
        Drive($"join {SessionName}\nwait-for scene {SceneUtil.WorldScene}");
        Begin(() => host.Shutdown());
        Drive($"wait-for scene {SceneUtil.LobbyScene}\nwait-for \"The server is restarting. You can join again in a minute.\"");
    }

    [Theory]
    [InlineData("TooManyChanges", "You changed too many blocks at once, so you were removed from this world.")]
    [InlineData("The connection is too slow", "Your connection was too slow to go on playing in this world.")]
    [InlineData("You joined this session from another game", "You have joined this world from another game.")]
    public void Who_is_disconnected_reads_the_true_reason(string message, string shown)
    {
        StartInLobby();
        var host = StartBareHost();
        Drive($"join {SessionName}\nwait-for scene {SceneUtil.WorldScene}");
        // Two runners live in this process, and the one that isn't the host's is the guest to
        // remove. Single would throw if there were more.
        host.Kick(Runner.Instances.Single(runner => runner != host).LocalPlayer, message);
        Drive($"wait-for scene {SceneUtil.LobbyScene}\nwait-for \"{shown}\"");
    }

    [Fact]
    public void A_join_that_is_not_answered_yet_ends_when_another_world_opens()
    {
        StartInLobby();
        NetworkSettings.Instance.server = "";
        Drive($"join {SessionName}");
        UseMainContext();
        WorldOptions.Parse(FlatWorld).Open();
        RunUntil(static () => Runner.Instances.Any(static runner => runner.IsRunning));
        // The pending join must have given up its runner, or two would be counted here.
        Assert.Single(Runner.Instances);
    }

    [Fact]
    public void A_guest_that_is_made_master_returns_to_the_lobby()
    {
        StartInLobby();
        // Without properties EndsWithMaster is false, so the session goes on after the host's
        // shutdown and the mastership falls to the guest.
        var host = StartBareHost();
        Drive($"join {SessionName}\nwait-for scene {SceneUtil.WorldScene}");
        Begin(() => host.Shutdown());
        Drive($"wait-for scene {SceneUtil.LobbyScene}\nwait-for \"Connection lost\"");
    }

    [Fact]
    public void Accepting_the_offer_rejoins_the_last_session_with_its_password()
    {
        StartInLobby();
        var host = StartBareHost("sesame");
        Drive($"join {SessionName} sesame\nwait-for scene {SceneUtil.WorldScene}");
        // The bare host does not spawn the hub, which would register itself.
        var guest = Runner.Instances.Single(runner => runner != host);
        guest.AddListener(NetworkManager.Instance!);
        NetworkManager.Instance!.OnApplicationPause(true);
        host.Kick(guest.LocalPlayer);
        Drive($"wait-for scene {SceneUtil.LobbyScene}\nwait-for \"Want to reconnect?\"");
        // The lobby shuts down every runner in this process, the bare host too.
        RunUntil(static () => Runner.Instances.Count == 0);
        // The offer leads back to the same name and password, so a matching session has to exist
        // again before the click.
        StartBareHost("sesame");
        Drive($"click object DialogCanvas/Ok\nwait-for scene {SceneUtil.WorldScene}");
        Assert.Equal("false", PlayerPrefs.GetString(NetworkManager.ShouldReconnectKey));
    }

    [Fact]
    public void Only_the_official_server_may_host_online_under_its_name()
    {
        StartInLobby();
        (WorldOptions.Parse(FlatWorld) with { Name = SessionManager.OfficialWorldName, IsOnline = true }).Open();
        Assert.Contains("Error reason:", WaitForDialog());
        Assert.Empty(Runner.Instances);
    }

    [Fact]
    public void A_host_publishes_a_lock_sign_instead_of_the_password_and_keeps_its_full_world_name()
    {
        // The name has 17 characters, and the save must be found under all of them, not under a
        // shortened form.
        const string Name = "Seventeen letters";
        StartInLobby();
        (WorldOptions.Parse(FlatWorld) with { Name = Name, IsOnline = true, Password = "sesame" }).Open();
        Drive("wait-for world = ready");
        var session = NetworkManager.Instance!.Runner!.Session;
        Assert.True(SessionLobby.IsListed(session) && session.HasPassword);
        Assert.Equal("*", session.Properties[SessionManager.PasswordKey]);
        LeaveWorld();
        Assert.True(WorldSaveUtil.Exists(Name));
    }

    /// <summary>A copy of a ready-made world is the player's own: only the untouched template is shared by all who enter it.</summary>
    [Theory]
    [InlineData(""), InlineData("Castle")]
    public void A_saved_world_that_is_hosted_has_a_password_and_keeps_what_is_built(string template)
    {
        StartInLobby();
        var info = new WorldInfoSave { name = "Home", playerCount = 1, type = (byte)WorldType.Flat };
        WorldSaveUtil.SaveDatFile(new WorldSave { snapshotName = template }, WorldSaveUtil.SaveInfFile(info));
        Drive("click object Play\nwait 0.2\nclick object SavedWorlds\nclick object SavedWorld1\nclick object Online");
        Drive("wait-for object Yes\nwait 0.1\nclick object Yes\nwait-for object Password\ntype \"sesame\"\nkey Enter");
        Drive("wait-for world = ready");
        var session = NetworkManager.Instance!.Runner!.Session;
        // The saved player count of 1 doesn't limit the hosted session, which offers ten places.
        Assert.Equal((true, true, 10), (SessionLobby.IsListed(session), session.HasPassword, session.MaxPlayers));
        // Three cells above the player, so the stone doesn't land in the cell where the player
        // stands.
        var above = PlayerCell + new Vector3Int(0, 3, 0);
        var cell = $"{above.X} {above.Y} {above.Z}";
        Drive($"set-block {cell} stone");
        LeaveWorld();
        Drive($"click object Continue\nwait-for object No\nwait 0.1\nclick object No\nwait-for world = ready\nexpect block {cell} = stone");
    }

    [Fact]
    public void Continue_hosts_an_online_world_online_again()
    {
        StartInLobby();
        (WorldOptions.Parse(FlatWorld) with { Name = "Home", IsOnline = true }).Open();
        Drive("wait-for world = ready");
        LeaveWorld();
        Drive("click object Continue\nwait-for object No\nwait 0.1\nclick object No\nwait-for world = ready");
        Assert.True(SessionLobby.IsListed(NetworkManager.Instance!.Runner!.Session));
    }

    /// <summary>A stranger could otherwise leave something that waits for the host to be alone.</summary>
    [Fact]
    public void A_world_that_was_online_keeps_its_limits_when_it_is_opened_alone()
    {
        StartInLobby();
        (WorldOptions.Parse(FlatWorld) with { Name = "Home", IsOnline = true }).Open();
        Drive("wait-for world = ready");
        // The second round shows that opening the world alone doesn't wipe out the mark that it
        // was once online: the runner is offline both times, yet the peer still counts as shared.
        for (var i = 0; i < 2; i++)
        {
            LeaveWorld();
            UseMainContext();
            Assert.Equal(WorldLoadResult.Started, SavedWorlds.Open("Home", isOnline: false));
            Drive("wait-for world = ready");
            Assert.Equal((false, true), (NetworkManager.Instance!.Runner!.IsOnline, WorldHost.Peer.IsShared));
        }
    }

    [Fact]
    public void A_shared_template_world_is_not_listed_and_outlives_its_first_player()
    {
        StartInLobby();
        (WorldOptions.Parse(FlatWorld) with { IsOnline = true }).Apply();
        // The template values are set after Apply, so that it can't overwrite them, and before
        // HostGame, which starts the session.
        SessionManager.BasedOnSnapshot = "Castle";
        SessionManager.IsSharedTemplate = true;
        UseMainContext();
        SessionLobby.HostGame(bGlobalOnlineWorld: true);
        Drive("wait-for world = ready");
        var session = NetworkManager.Instance!.Runner!.Session;
        Assert.True(session.IsOpen);
        Assert.False(SessionLobby.IsListed(session) || session.EndsWithMaster);
        Assert.Equal(SessionManager.WorldName, Assert.Single(session.Properties).Value);
    }

    [Fact]
    public void Settings_from_which_no_world_can_be_built_lead_back_to_the_lobby()
    {
        StartInLobby();
        UseMainContext();
        (WorldOptions.Parse(FlatWorld) with { Size = (WorldSize)20 }).Open();
        // The world scene is expected first, because the settings fail only after the scene
        // change. The lobby must then follow with a dialog to confirm.
        Drive($"wait-for scene {SceneUtil.WorldScene}\nwait-for scene {SceneUtil.LobbyScene}\nwait-for object Ok");
    }

    /// <summary>
    /// Returns the text of the first dialog found and waits until one exists, so call it after the
    /// action that opens the dialog and before anything closes it.
    /// </summary>
    static string WaitForDialog()
    {
        RunUntil(static () => SceneObject.FindFirst<DialogView>() is not null);
        return SceneObject.FindFirst<DialogView>()!.descriptionText.Value;
    }

    /// <summary>
    /// The runner is kept across scene changes, as the game loads its world and lobby scenes in the
    /// same process. The start must have succeeded before this returns, since tests join right
    /// afterwards. Whether properties were given also decides EndsWithMaster: with null, the
    /// session can outlive its host.
    /// </summary>
    static Runner StartBareHost(string password = "", int maxPlayers = 10, Dictionary<string, object>? properties = null)
    {
        UseMainContext();
        var runner = new SceneObject("Host").Add<Runner>();
        Scenes.MakePersistent(runner.SceneObject);
        var start = runner.Start(new StartOptions
        {
            Mode = StartMode.Host, SessionName = SessionName, Password = password, MaxPlayers = maxPlayers, Server = NetworkSettings.Instance.Server,
            Properties = properties ?? [], EndsWithMaster = properties is not null,
        });
        RunUntil(() => start.IsCompleted);
        Assert.True(start.Result.IsOk, start.Result.Message);
        return runner;
    }

    /// <summary>
    /// Turns down each join request with a fixed text and the given reason, so a test can tell the
    /// host's words from the game's own.
    /// </summary>
    sealed class Refuser(ShutdownReason reason) : IRunnerListener
    {
        void IRunnerListener.OnJoinRequest(Runner runner, AdmissionRequest request) => request.Refuse("Install the update from game.example", reason);
    }
}
