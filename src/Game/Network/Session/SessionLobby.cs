using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Hosts and joins sessions. A session that starts loads the world scene; one that fails leads to a dialog in the lobby.</summary>
public static partial class SessionLobby
{
    /// <summary>The setting that holds the name of the session to reconnect to.</summary>
    public const string LastSessionNameKey = "LastSessionName";

    /// <summary>The setting that holds the address of the server that listed it; empty for the local network or the configured server.</summary>
    const string LastSessionServerKey = "LastSessionServer";

    /// <summary>Prefix of the settings, one for each shared world and session server, that hold the session to which the player can return and the ids of those who were there.</summary>
    const string SharedSessionKey = "SharedSession ";

    /// <summary>Whoever leaves a shared session sooner doesn't return to it. Its last master may have spoiled it.</summary>
    const int MinSharedSessionSeconds = 30;

    const int MaxFormerPlayers = 100;

    /// <summary>Hosts every world online.</summary>
    public static bool isForceHost;

    /// <summary>Kept for a reconnect, in memory only.</summary>
    static string lastPassword = "";
    static string? lastServerId;

    /// <summary>The runner of the last start. It must not keep the world that it has left in memory.</summary>
    static readonly WeakReference<Runner> current = new(null!);

    /// <summary>How many sessions of shared worlds the player could not enter since the last success.</summary>
    static int failedEntries;

    /// <summary>Call it when the player could not enter a session. The next attempt finds another one, unless the player returns to this one by its name.</summary>
    internal static void AvoidSession()
    {
        if (SessionManager.IsGlobalOnlineWorld)
            failedEntries++;
    }

    /// <summary>Hosts the world that <see cref="SessionManager"/> describes. An online session accepts players once its world is ready.</summary>
    /// <param name="bGlobalOnlineWorld">Enters the session that all players of the world's template share, or creates it.</param>
    public static void HostGame(bool bGlobalOnlineWorld = false)
    {
        if (TryPreventAttemptCreateOfficialNameWorld())
            return;
        if (isForceHost)
            (SessionManager.WorldOnline, SessionManager.PlayerCount) = (true, NetworkManager.GLOBAL_MAX_PLAYERS);
        var isShared = bGlobalOnlineWorld && SessionManager.WorldOnline;
        NetworkCheckServer.SetServerCreator(true);
        Start(options => options with
        {
            Mode = isShared ? StartMode.JoinOrCreate : SessionManager.WorldOnline ? StartMode.Host : StartMode.Single,
            SessionName = isShared ? GetHome().FirstOrDefault("") : SessionManager.WorldName,
            FormerPlayers = isShared ? [.. GetHome().Skip(1)] : [],
            // The official server joins its own session.
            MaxPlayers = SessionManager.PlayerCount + (ServerScene.IsServerUsed ? 1 : 0),
            Properties = isShared ? GetGlobalWorldSessionProperties() : GetSessionProperties(),
            Password = isShared ? "" : SessionManager.Password,
            IsOpen = false,
            EndsWithMaster = !isShared,
            AllowsHostMigration = isShared,
            Server = ServerScene.IsServerUsed ? null : options.Server,
            MaxPlayersPerAddress = MaxPlayersPerAddress,
            EmbeddedServerPort = ServerScene.IsServerUsed ? ServerScene.Settings.port : null,
        }).Forget();
    }

    /// <param name="server">The address of the server that lists the session. Null for the local network or the configured server.</param>
    /// <param name="serverId">The key of that server, if the player has chosen the session from a list.</param>
    public static void JoinGame(string sessionName, string password = "", string? server = null, string? serverId = null)
    {
        CrashReporter.SendLog("join_online_game");
        PlayerPrefs.SetString(LastSessionNameKey, sessionName);
        PlayerPrefs.SetString(LastSessionServerKey, server ?? "");
        (lastPassword, lastServerId) = (password, serverId);
        NetworkCheckServer.SetServerCreator(false);
        // The settings of the world that was hosted before must not apply to this one, and nothing of this one is saved under its name.
        SessionManager.ResetValues();
        SessionManager.WorldName = "";
        Join().Forget();

        async Task Join() =>
            CrashReporter.SendLog($"join_status {await Start(options => options with { Mode = StartMode.Join, SessionName = sessionName, Password = password, Server = server ?? options.Server, ServerId = serverId })}");
    }

    /// <summary>Returns false if the player has never joined a session.</summary>
    public static bool TryJoinLastSession()
    {
        var name = PlayerPrefs.GetString(LastSessionNameKey);
        if (name.Length > 0)
            JoinGame(name, lastPassword, PlayerPrefs.GetString(LastSessionServerKey) is { Length: > 0 } server ? server : null, lastServerId);
        return name.Length > 0;
    }

    /// <summary>Returns true, after reporting it, if a player's online world has the name of the official server's.</summary>
    static bool TryPreventAttemptCreateOfficialNameWorld()
    {
        if (SessionManager.WorldName != SessionManager.OfficialWorldName || !SessionManager.WorldOnline || SessionManager.OfficialServerValue)
            return false;
        ReportStartFailure(new StartResult(ShutdownReason.Error));
        return true;
    }

    static async Task TryFullyInitializeMemoryPool()
    {
        while (Memory.IsInitializing)
            await Task.Delay(1);
    }

    /// <summary>Ends the previous session, also one that is still being joined: its master could change the world that opens now. Returns whether the new one started.</summary>
    static async Task<bool> Start(Func<StartOptions, StartOptions> configure)
    {
        await TryFullyInitializeMemoryPool();
        if (current.TryGetTarget(out var previous) && previous.Exists())
            previous.Shutdown().Forget();
        var runner = new SceneObject("Runner").Add<Runner>();
        current.SetTarget(runner);
        StartResult result;
        StartOptions? options = null;
        var isCancelled = false;
        try
        {
            options = configure(DefaultStartOptions with { Scene = SceneUtil.WorldSceneIndex });
            runner.AddListener(new DisconnectListener());
            runner.AddListener(new VersionCheck(options.GameVersion));
            // A host can take its time to let the player in.
            LoadingMenu.Existing.OrNull()?.SetCancelAction(() =>
            {
                isCancelled = true;
                runner.Shutdown().Forget();
            });
            result = await runner.Start(options);
            if (result.IsOk && runner is { IsOnline: true, IsMaster: true })
                WorldEntity.OnGameReadyEvent += () => Open(runner);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            result = new StartResult(ShutdownReason.Error, error.Message);
        }
        if (!current.TryGetTarget(out var latest) || latest != runner)
            return false;
        if (result.IsOk && SessionManager.IsGlobalOnlineWorld)
            WorldEntity.OnGameReadyEvent += () => RememberSharedSession(runner);
        // A hostile first master could let nobody in.
        if (result.Reason is ShutdownReason.Refused or ShutdownReason.SessionClosed)
            AvoidSession();
        if (WorldEntity.Instance is null)
            LoadingMenu.Existing.OrNull()?.SetCancelAction(null);
        if (!result.IsOk)
        {
            EngineObject.Destroy(runner.OrNull()?.SceneObject);
            if (isCancelled)
                LobbyScene.HideLoadingMenu();
            else
                ReportStartFailure(result, options, configure);
        }
        return result.IsOk;
    }

    static string GetHomeKey() => $"{SharedSessionKey}{SessionManager.WorldName} {NetworkSettings.Instance.Server}".TrimEnd();

    /// <summary>The name of the session to which the player can return, and who was there. Empty without one. Whoever ran the server could have sent anything.</summary>
    static string[] GetHome() => PlayerPrefs.GetString(GetHomeKey()).Split(' ') is var home && Guid.TryParse(home[0], out _) ? home : [];

    static void RememberSharedSession(Runner runner)
    {
        failedEntries = 0;
        // It has ended if the player was thrown out while entering.
        if (!runner.IsRunning)
            return;
        var key = GetHomeKey();
        runner.StartRoutine(Remember());

        IEnumerator Remember()
        {
            yield return Wait.Seconds(MinSharedSessionSeconds);
            while (true)
            {
                var count = runner.ActivePlayers.Count;
                // A session that its last player leaves is gone.
                if (count > 1)
                {
                    var others = runner.ActivePlayers.Where(player => player != runner.LocalPlayer).OrderBy(static player => player.Id).Select(runner.GetUserId);
                    var former = GetHome() is [var name, .. var ids] && name == runner.Session.Name ? ids : [];
                    PlayerPrefs.SetString(key, string.Join(' ', others.Concat(former).Distinct().Take(MaxFormerPlayers).Prepend(runner.Session.Name)));
                }
                yield return Wait.Until(() => runner.ActivePlayers.Count != count);
            }
        }
    }

    static void Open(Runner runner)
    {
        // The ban list is only known once the world has loaded.
        if (!SessionManager.IsGlobalOnlineWorld)
            runner.SetProperties(GetSessionProperties());
        runner.SetOpen(true);
        Log.Info($"The session '{runner.Session.Name}' is open");
    }
}
