using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The session list, and the properties that a host publishes in it.</summary>
public static partial class SessionLobby
{
    /// <summary>Published in place of the password.</summary>
    const string LockSign = "*";

    /// <summary>The size of a session's properties is limited, so a long list is published in part. The bans themselves all hold.</summary>
    const int MaxBanlistLength = 4096;

    static readonly List<SessionListListener> searches = [];

    /// <summary>
    /// Calls back with the whole session list whenever it changes, until <see cref="StopFinding"/> or the next call: the worlds of the configured
    /// server or else the local network, and those of another address.
    /// </summary>
    /// <param name="address">May be empty.</param>
    /// <param name="reportsAddress">Whether the player is told if the address doesn't answer. A friend who isn't playing is no error.</param>
    /// <returns>Whether the search has begun; that at the address may not have.</returns>
    public static Task<bool> FindWorld(Action<IReadOnlyList<SessionInfo>> onSessionList, string address = "", bool reportsAddress = false)
    {
        StopFinding();
        // A world that both searches find is joined through this one. The address may be a stranger's, who could hold back some of what friends send each other.
        var result = Watch(NetworkSettings.Instance.Server, onSessionList, reportsFailure: true);
        if (address.Length > 0)
            Watch(address, onSessionList, reportsAddress).Forget();
        return result;
    }

    static async Task<bool> Watch(string? server, Action<IReadOnlyList<SessionInfo>> onSessionList, bool reportsFailure)
    {
        var listener = new SessionListListener(new SceneObject("Runner_Lobby").Add<Runner>(), onSessionList);
        searches.Add(listener);
        listener.Runner.AddListener(listener);
        try
        {
            var result = await listener.Runner.WatchSessions(server);
            if (!result.IsOk && reportsFailure && searches.Contains(listener))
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
        foreach (var search in searches.Where(static search => !search.Runner.IsDestroyed))
        {
            search.Runner.RemoveListener(search);
            search.Runner.Shutdown().Forget();
        }
        searches.Clear();
    }

    /// <summary>False for worlds that are still loading, and for the shared sessions of templates.</summary>
    public static bool IsListed(SessionInfo session) =>
        session.IsOpen && session.Properties.GetValueOrDefault(SessionManager.WorldNameKey) is SessionManager.WorldNameCustomSurvival;

    /// <summary>Whether the session's host is the official server, which counts as one of its players.</summary>
    public static bool IsOfficial(SessionInfo session) => session.Properties.GetValueOrDefault(SessionManager.OfficialServerKey) is true;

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

    /// <summary>Players find each other by them. Those whom one session of the world doesn't let in meet in another.</summary>
    public static Dictionary<string, object> GetGlobalWorldSessionProperties()
    {
        var properties = new Dictionary<string, object> { [SessionManager.WorldNameKey] = SessionManager.WorldName };
        if (failedEntries > 0)
            properties[nameof(failedEntries)] = failedEntries;
        return properties;
    }

    sealed class SessionListListener(Runner runner, Action<IReadOnlyList<SessionInfo>> callback) : IRunnerListener
    {
        IReadOnlyList<SessionInfo> found = [];

        public Runner Runner => runner;

        void IRunnerListener.OnSessionList(Runner _, IReadOnlyList<SessionInfo> sessions)
        {
            found = [.. sessions.Select(CountPeopleOnly)];
            // The page shows a limited number, and a hostile server can invent any.
            callback([.. searches.SelectMany(static search => search.found).DistinctBy(static session => (session.ServerId, session.Name))
                .GroupBy(static session => session.Server).OrderBy(static server => server.Count()).SelectMany(static server => server)]);
        }

        static SessionInfo CountPeopleOnly(SessionInfo session) => IsOfficial(session) && session.PlayerCount > 0
            ? session with { PlayerCount = session.PlayerCount - 1, MaxPlayers = session.MaxPlayers - 1 } : session;
    }
}
