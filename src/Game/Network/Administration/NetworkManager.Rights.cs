using System.Text.Json;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Administrators and muted players. Requests go to the master, which checks the caller and tells every peer the result, so that each can
/// ignore a muted player's chat. Both marks end when the player leaves.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>Nicknames whose voices this peer has muted. May hold duplicates. Loaded at once, so that a first change can't overwrite the stored list.</summary>
    public List<string> mutedPlayers = LoadMutedList();

    /// <summary>The local player has administrator rights.</summary>
    public static bool isAdmin => Instance is { } hub && hub.GetPeer(hub.LocalPlayer).IsAdmin;

    /// <summary>The local player's chat is blocked.</summary>
    public static bool isMuted => Instance is { } hub && hub.GetPeer(hub.LocalPlayer).IsMuted;

    /// <summary>Mutes the player's voice on this peer and, with the right to do so, the player's chat for everyone.</summary>
    public static void LPC_MutePlayer(string nick, bool value)
    {
        if (PlayerEntity.GetPlayerByNick(nick) is not { } player)
            return;
        SetVoiceMuted(player.Nickname, value);
        var target = player.GetPlayer();
        AddNetworkStageCallback(() => RPC_MutePlayer(CurrentRunner, target, value));
    }

    /// <summary>Mutes or unmutes a player's voice on this peer only, and stores the list. Repeating it has no further effect.</summary>
    public static void SetVoiceMuted(string nick, bool value)
    {
        PlayerEntity.GetPlayerByNick(nick)?.SetMuted(value);
        if (!value)
            RemoveFromMutedList(nick, saveList: true);
        else if (!IsPlayerMuted(nick))
            AddToMutedList(nick, saveList: true);
    }

    public static void LPC_MakeAdmin(string nick, bool value)
    {
        if (PlayerEntity.GetPlayerByNick(nick)?.GetPlayer() is { } target)
            AddNetworkStageCallback(() => RPC_MakeAdmin(CurrentRunner, target, value));
    }

    public ConsoleRole GetConsoleRole(PlayerRef player) => player == MasterClient ? ConsoleRole.Master : GetPeer(player).IsAdmin ? ConsoleRole.Admin : ConsoleRole.Player;

    public static bool IsPlayerMuted(string nick) => Instance is { } hub && hub.mutedPlayers.Contains(nick);

    public static void AddToMutedList(string nick, bool saveList) => ChangeMutedList(list => list.Add(nick), saveList);

    /// <summary>Removes the first occurrence only.</summary>
    public static void RemoveFromMutedList(string nick, bool saveList) => ChangeMutedList(list => list.Remove(nick), saveList);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_MutePlayer(Runner? runner, PlayerRef player, bool value);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_MakeAdmin(Runner? runner, PlayerRef player, bool value);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Frequent)]
    private static partial void RPC_SetPlayerRights(Runner? runner, PlayerRef player, bool isAdmin, bool isMuted);

    static void OnRPC_MutePlayer(PlayerRef player, bool value, CallInfo call)
    {
        if (MayModerate(call, value ? "mute" : "unmute", player))
            SetRights(call.Runner, player, Instance!.GetPeer(player).IsAdmin, value);
    }

    static void OnRPC_MakeAdmin(PlayerRef player, bool value, CallInfo call)
    {
        if (MayModerate(call, value ? "add_admin" : "remove_admin", player))
            SetRights(call.Runner, player, value, Instance!.GetPeer(player).IsMuted);
    }

    static void OnRPC_SetPlayerRights(PlayerRef player, bool isAdmin, bool isMuted)
    {
        if (Instance is not { Runner: { } runner } hub || !runner.IsActive(player))
            return;
        var peer = hub.GetPeer(player);
        if (isMuted && !peer.IsMuted && player == hub.LocalPlayer)
            ShowMutedNotice();
        if (!isMuted && peer.IsMuted && player == hub.LocalPlayer)
            ShowChatLine(LocalizationManager.GetLocalizeData().unmuted);
        if (isAdmin && !peer.IsAdmin && player == hub.LocalPlayer)
            ShowChatLine(LocalizationManager.GetLocalizeData().madeAdmin);
        (peer.IsAdmin, peer.IsMuted) = (isAdmin, isMuted);
    }

    /// <summary>The log answers the commands that are typed into the terminal of the official server.</summary>
    static void SetRights(Runner? runner, PlayerRef player, bool isAdmin, bool isMuted)
    {
        RPC_SetPlayerRights(runner, player, isAdmin, isMuted);
        Log.Info($"{PlayerEntity.GetPlayerByRef(player)?.Nickname ?? $"{player}"}: administrator {(isAdmin ? "yes" : "no")}, muted {(isMuted ? "yes" : "no")}");
    }

    static bool HasRole(CallInfo call, ConsoleRole role) => Instance is { } hub && !hub.GetPeer(call.Sender).IsKicked && hub.GetConsoleRole(call.Sender) >= role;

    /// <summary>Whether the sender may type the console command. What a command block does to others for a guest comes from the master.</summary>
    internal static bool MayRun(CallInfo call, string command) => call.IsLocal || ConsoleManager.FindCommand(command) is { } entry && HasRole(call, entry.Role);

    /// <summary>Like <see cref="MayRun"/>, for a command against a player. No other peer has rights over the master.</summary>
    static bool MayModerate(CallInfo call, string command, PlayerRef target) =>
        call.Runner is { } runner && runner.IsActive(target) && (call.IsLocal || target != runner.MasterPlayer) && MayRun(call, command);

    static List<string> LoadMutedList()
    {
        try
        {
            return SettingsManager.MutedPlayers is { Length: > 0 } json ? JsonSerializer.Deserialize<List<string>>(json) ?? [] : [];
        }
        catch (JsonException error)
        {
            Log.Warning($"The stored list of muted players is unreadable: {error.Message}");
            return [];
        }
    }

    static void ChangeMutedList(Action<List<string>> change, bool saveList)
    {
        if (Instance is not { } hub)
            return;
        change(hub.mutedPlayers);
        if (saveList)
            SettingsManager.MutedPlayers = JsonSerializer.Serialize(hub.mutedPlayers);
    }

    /// <summary>Repeats the current rights for a player who has just joined.</summary>
    void ResendRights()
    {
        foreach (var (player, peer) in peers.Where(static entry => entry.Value.IsAdmin || entry.Value.IsMuted).ToArray())
            RPC_SetPlayerRights(Runner, player, peer.IsAdmin, peer.IsMuted);
    }
}
