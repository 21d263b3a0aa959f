using System.Text.Unicode;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Chat lines and notices. Receivers drop a line that names anybody but its sender; only the master may send notices about others, such as bots.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>The 512 bytes of a remote call, less the length prefix of the string.</summary>
    const int MaxChatLineBytes = 508;

    /// <summary>Who joins and leaves over and over, each time under another name, would otherwise fill the chat.</summary>
    readonly Allowance presenceNotices = new(capacity: 30, refillPerMinute: 30);

    /// <summary>Nicknames of players who have left this world since the local player entered it.</summary>
    static readonly HashSet<string> departedPlayers = new(StringComparer.OrdinalIgnoreCase);

    public static bool HasLeft(string nick) => departedPlayers.Contains(nick);

    [ModuleInitializer]
    internal static void ForgetDepartedPlayersOnWorldEnd() => WorldLifetime.Ended += departedPlayers.Clear;

    /// <summary>Sends a public message, or tells the local player that it is muted.</summary>
    public static void LPC_SendChatMessageEvent(string nick, string message)
    {
        if (isMuted)
            ShowMutedNotice();
        else
            AddNetworkStageCallback(() => RPC_ReceiveChatMessageEvent(CurrentRunner, FormatChatLine(nick, message)));
    }

    public static void LPC_SendChatMessageEvent(PlayerRef target, string nick, string message) =>
        AddNetworkStageCallback(() => RPC_ReceivePrivateChatMessageEvent(CurrentRunner, target, FormatChatLine(nick, message)));

    public static void LPC_SendDeathMessageEvent(string victim, string killer, PlayerEntity.DeathCause deathCause) =>
        AddNetworkStageCallback(() => RPC_ReceiveDeathMessageEvent(CurrentRunner, victim, killer, deathCause));

    public static void LPC_SendReport(string sender, string reportedNick, string message) =>
        AddNetworkStageCallback(() => RPC_SendReport(CurrentRunner, sender, reportedNick, message));

    public static void SendJoinedMessageLocal(string nick) => ShowChatLine($"{ForeignText.Isolate(nick)} {LocalizationManager.GetLocalizeData().joinWorld}");

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Rare)]
    public static partial void RPC_ReceiveChatMessageEvent(Runner? runner, [MaxLength(MaxChatLineBytes)] string message);

    [RemoteCall(To.Player, From = From.Anyone, Rate = Rate.Rare)]
    public static partial void RPC_ReceivePrivateChatMessageEvent(Runner? runner, PlayerRef target, [MaxLength(MaxChatLineBytes)] string message);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_ReceiveDeathMessageEvent(Runner? runner, string victim, string killer, PlayerEntity.DeathCause deathCause);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare)]
    public static partial void RPC_SendReport(Runner? runner, string sender, string reportedNick, [MaxLength(MaxChatLineBytes)] string message);

    [RemoteCall(To.Others, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_SendJoinedRoomMessage(Runner? runner, string nick);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_OnPlayerLeftRoom(Runner? runner, string nick);

    static void OnRPC_ReceiveChatMessageEvent(string message, CallInfo call) => ReceiveChatMessage(message, ChatLineType.Public, call);

    static void OnRPC_ReceivePrivateChatMessageEvent(string message, CallInfo call) => ReceiveChatMessage(message, ChatLineType.Private, call);

    static void OnRPC_ReceiveDeathMessageEvent(string victim, string killer, PlayerEntity.DeathCause deathCause, CallInfo call)
    {
        // The killer's name is free text, with which a muted player could go on chatting.
        if (IsSenderNamed(call, victim) && !(deathCause is PlayerEntity.DeathCause.Murder && IsSenderMuted(call)) && AllowsNotice(call))
            ShowChatLine(PlayerEntity.FormDeathMessage(victim, CleanPhrase(killer), deathCause));
    }

    static void OnRPC_SendReport(string sender, string reportedNick, string message, CallInfo call)
    {
        if (!IsSenderNamed(call, sender) || !AllowsNotice(call))
            return;
        var report = $"{ForeignText.Isolate(sender)} reported {ForeignText.Isolate(CleanPhrase(reportedNick))}";
        ShowChatLine(message.Length == 0 ? report : $"{report} because {ForeignText.Isolate(CleanPhrase(message))}");
    }

    static void OnRPC_SendJoinedRoomMessage(string nick, CallInfo call)
    {
        if (IsSenderNamed(call, nick) && IsFirstRequest(call, PeerRequests.JoinNotice) && Instance!.presenceNotices.TryTake(1))
            SendJoinedMessageLocal(nick);
    }

    static void OnRPC_OnPlayerLeftRoom(string nick)
    {
        departedPlayers.Add(nick);
        if (Instance?.presenceNotices.TryTake(1) == true)
            ShowChatLine($"{ForeignText.Isolate(nick)} {LocalizationManager.GetLocalizeData().leftWorld}");
    }

    /// <summary>Prefixes the message with the nickname and cuts it, between characters, to what a remote call can carry.</summary>
    static string FormatChatLine(string nick, string message)
    {
        var line = $"{nick}: {message}";
        Utf8.FromUtf16(line, stackalloc byte[MaxChatLineBytes], out var fittingLength, out _);
        return line[..fittingLength];
    }

    /// <summary>Free text inside a notice. Without a colon, a new line or a wide gap, it can't look like a chat line of somebody else.</summary>
    static string CleanPhrase(string text) =>
        string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(NicknameRules.RemoveHidden).Where(static word => word.Length > 0));

    /// <summary>A long line is wrapped at a wide gap, and its rest would look like a line of somebody else.</summary>
    static string RemoveGaps(string text) =>
        string.Join(' ', string.Concat(text.Select(static letter => NicknameRules.IsBlank(letter) ? ' ' : letter)).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    static void ReceiveChatMessage(string message, ChatLineType type, CallInfo call)
    {
        if (PlayerEntity.GetPlayerByRef(call.Sender) is not { Nickname.Length: > 0 } sender || IsSenderMuted(call) || PlayerSocialManager.Existing?.IsBlocked(sender) == true)
            return;
        var prefix = $"{sender.Nickname}:";
        if (!message.StartsWith(prefix, StringComparison.Ordinal))
            return;
        var text = RemoveGaps(message[prefix.Length..]);
        ShowChatLine($"{ForeignText.Isolate(sender.Nickname)}: {ForeignText.Isolate(text)}", type);
        if (type == ChatLineType.Public)
            sender.ShowDialogBubble(text);
    }

    static bool IsSenderNamed(CallInfo call, string nick) => call.Sender == Instance?.MasterClient || PlayerEntity.GetPlayerByRef(call.Sender)?.Nickname == nick;

    /// <summary>The master also announces the deaths of bots.</summary>
    static bool AllowsNotice(CallInfo call) => IsFromMaster(call) || Instance?.GetPeer(call.Sender).Notices.TryTake(1) == true;

    static bool IsSenderMuted(CallInfo call) => Instance?.GetPeer(call.Sender) is { IsMuted: true };

    static void ShowMutedNotice() => ShowChatLine(LocalizationManager.GetLocalizeData().muted);

    /// <summary>Adds a line to the local player's chat.</summary>
    internal static void ShowChatLine(string text, ChatLineType type = ChatLineType.Public) => PublicMessageView.Instance?.SendChatMessage(text, type);
}
