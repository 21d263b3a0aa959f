using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Kicks and the master's ban list.</summary>
public sealed partial class NetworkManager
{
    /// <summary>A kicked player gets this long to send its save and leave, before the server ends its connection.</summary>
    const float KickGraceSeconds = 2;

    /// <summary>An address stays open to newcomers if a player who isn't banned has played from it for this long.</summary>
    const int RegularPlayerSeconds = 600;

    static readonly Dictionary<string, string> _banList = [];

    /// <summary>Players who have left or been banned, the latest last, so that the host can still ban somebody who has left. Not saved, because most addresses change hands.</summary>
    static readonly List<(string NicknameSkeleton, string UserId, long Address)> leavers = [];

    /// <summary>Whether other players lose their world when the local player leaves.</summary>
    public static bool EndsForOthers => IsMasterClient && !SessionManager.IsSharedTemplate && PlayerEntity.All.Any(static player => !player.IsMine);

    /// <summary>The user ids of the banned players, by their nickname at the time.</summary>
    public static IReadOnlyDictionary<string, string> BanList => _banList;

    /// <summary>Replaces the list with a saved one. Incomplete entries are skipped.</summary>
    public static void LoadBanList(KeyValuePair<string, string>[] banlistSave)
    {
        _banList.Clear();
        foreach (var (nick, id) in banlistSave)
            if (NicknameRules.Clean(nick ?? "") is { Length: > 0 } typeable && id is { Length: > 0 })
                _banList[typeable] = id;
        Log.D(isDebug, BanListToString());
    }

    /// <summary>Each banned id followed by "|"; null if nobody is banned.</summary>
    public static string? GetBanlist() => _banList.Count == 0 ? null : string.Concat(_banList.Values.Select(static id => $"{id}|"));

    public static string? BanListToString() => _banList.Count == 0 ? null : string.Join('\n', _banList.Select(static entry => $"{entry.Key} - {entry.Value}"));

    /// <summary>Bans a user id, kicks its player and removes the vehicle that it may have left in somebody's way. Master only.</summary>
    public static void BanPlayer(string nick, string sysinfo)
    {
        if (sysinfo.Length == 0)
            return;
        foreach (var vehicle in WorldEntity.activeVehicles.FindAll(vehicle => vehicle.OwnerId == sysinfo))
            vehicle.DespawnSelf();
        if (_banList.ContainsValue(sysinfo))
            return;
        // Players choose their nicknames, so taking a banned one must not protect anybody from a ban.
        var key = nick;
        for (var number = 2; !_banList.TryAdd(key, sysinfo); number++)
            key = $"{nick}#{number}";
        ShowChatLine($"{key} {sysinfo} banned");
        var player = FindPlayerByUserId(sysinfo);
        if (player.IsNone)
            return;
        leavers.Add((NicknameRules.GetSkeleton(nick), sysinfo, CurrentRunner!.GetAddressId(player)));
        RPC_KickClient(CurrentRunner, player);
        KickPlayer(player);
    }

    /// <summary>The user id of a player who has left, or null.</summary>
    internal static string? FindLeaver(string nick) => leavers.FindLast(leaver => leaver.NicknameSkeleton == NicknameRules.GetSkeleton(nick)).UserId;

    public static void UnbanPlayer(string nick) => ShowChatLine(_banList.Remove(nick) ? $"{nick} is no longer banned" : $"{nick} isn't banned");

    /// <summary>Makes the player save and leave. The master ignores the request unless it comes from itself or an administrator.</summary>
    public static void KickPlayer(PlayerRef player)
    {
        if (CurrentRunner is { } runner)
            RPC_KickRequest(runner, player);
    }

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare, ReceiversOnly = true)]
    public static partial void RPC_Disconnect(Runner? runner, PlayerRef target);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void RPC_KickRequest(Runner? runner, PlayerRef player);

    [ModuleInitializer]
    internal static void ResetBanListOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        _banList.Clear();
        leavers.Clear();
    };

    /// <summary>A banned player gets a new identity by deleting a file. Players with a record in this world may join, and so may newcomers who share the address with a regular player.</summary>
    static bool IsNewIdentityOfBannedPlayer(AdmissionRequest request)
    {
        if (!leavers.Exists(leaver => leaver.Address == request.AddressId && _banList.ContainsValue(leaver.UserId)) || WorldEntity.Instance?.playerSaveDictionary is not { } records)
            return false;
        // Those in a stranger's world file have no address.
        return records.GetValueOrDefault(request.UserId) is not { addressId: not 0 }
            && !records.Values.Any(record => record.addressId == request.AddressId && record.playedSeconds >= RegularPlayerSeconds && !_banList.ContainsValue(record.id));
    }

    static void OnRPC_KickRequest(PlayerRef player, CallInfo call)
    {
        if (player == call.Runner?.LocalPlayer || !MayModerate(call, "kick", player))
            return;
        RPC_Disconnect(call.Runner, player);
        Instance!.DisconnectAfterGrace(player);
    }

    static void OnRPC_Disconnect()
    {
        DisconnectReasonManager.Set(DisconnectReasonManager.ReasonCode.Kicked);
        SaveAndLeave();
    }

    static void RememberLeaver(Runner runner, PlayerRef player, PeerState peer)
    {
        if (peer.Nickname is not { } nickname || runner.GetUserId(player) is not { } userId)
            return;
        leavers.RemoveAll(leaver => leaver.UserId == userId);
        leavers.Add((NicknameRules.GetSkeleton(nickname), userId, runner.GetAddressId(player)));
    }

    static PlayerRef FindPlayerByUserId(string userId) => CurrentRunner?.ActivePlayers.FirstOrDefault(player => GetUserId(player) == userId) ?? default;

    void DisconnectAfterGrace(PlayerRef player, DisconnectReasonManager.ReasonCode reason = DisconnectReasonManager.ReasonCode.Kicked)
    {
        var peer = GetPeer(player);
        if (peer.IsKicked)
            return;
        peer.IsKicked = true;
        CoroutineUtil.RunDelayedCoroutine(this, () => Runner?.Kick(player, reason.ToString()), KickGraceSeconds);
    }
}
