using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The session list, and the properties that a host publishes in it.</summary>
public static partial class SessionLobby
{
    /// <summary>Published in place of the password.</summary>
    const string LockSign = "*";

    /// <summary>The size of a session's properties is limited, so a long list is published in part. The bans themselves all hold.</summary>
    const int MaxBanlistLength = 4096;

    static SessionListListener? search;

    /// <summary>Calls back with the whole session list whenever it changes, until <see cref="StopFinding"/> or the next call. Returns whether the search began.</summary>
    public static async Task<bool> FindWorld(Action<IReadOnlyList<SessionInfo>> onSessionList)
    {
        StopFinding();
        var listener = search = new SessionListListener(new SceneObject("Runner_Lobby").Add<Runner>(), onSessionList);
        listener.Runner.AddListener(listener);
        try
        {
            var result = await listener.Runner.WatchSessions(NetworkSettings.Instance.Server);
            if (!result.IsOk && ReferenceEquals(search, listener))
                ShowNetworkFailReasonInLobby(result.Reason, result.Message);
            return result.IsOk;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            CrashReportLogger.Send("Network", error.ToString(), generateException: true);
            return false;
        }
    }

    public static void StopFinding()
    {
        if (search is { Runner.IsDestroyed: false })
        {
            search.Runner.RemoveListener(search);
            search.Runner.Shutdown().Forget();
        }
        search = null;
    }

    /// <summary>False for worlds that are still loading, and for the shared sessions of templates.</summary>
    public static bool IsListed(SessionInfo session) =>
        session.IsOpen && session.Properties.GetValueOrDefault(SessionManager.WorldNameKey) is SessionManager.WorldNameCustomSurvival;

    public static Dictionary<string, object> GetSessionProperties()
    {
        var properties = new Dictionary<string, object>
        {
            [SessionManager.WorldModeKey] = SessionManager.WorldMode,
            [SessionManager.WorldBiomeKey] = SessionManager.WorldBiome,
            [SessionManager.OfficialServerKey] = SessionManager.OfficialServerValue,
        };
        if (SessionManager.Password.Length > 0)
            properties[SessionManager.PasswordKey] = LockSign;
        var banlist = NetworkManager.GetBanlist() ?? "";
        properties[SessionManager.BanlistKey] = banlist.Length <= MaxBanlistLength ? banlist : banlist[..(banlist.LastIndexOf('|', MaxBanlistLength - 1) + 1)];
        properties[SessionManager.WorldNameKey] = SessionManager.WorldNameCustomSurvival;
        return properties;
    }

    public static Dictionary<string, object> GetGlobalWorldSessionProperties() => new() { [SessionManager.WorldNameKey] = SessionManager.WorldName };

    sealed record SessionListListener(Runner Runner, Action<IReadOnlyList<SessionInfo>> Callback) : IRunnerListener
    {
        void IRunnerListener.OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) => Callback(sessions);
    }
}
