using System.Text;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Handles a line that the local player has typed: a console command, a private message ("nickname:text") or a public one.</summary>
static class ChatSender
{
    /// <summary>A public message over this many UTF-8 bytes is cut to <see cref="MAX_MESSAGE_LENGTH"/> characters.</summary>
    const int MaxMessageBytes = 512;
    const int MAX_MESSAGE_LENGTH = 100;

    public static void Send(string text)
    {
        if (PlayerEntity.Instance is not { Nickname: var nick } || ConsoleManager.SplitWords(text).Length == 0)
            return;
        var texts = LocalizationManager.GetLocalizeData();
        if (ConsoleManager.IsMessageCommand(text))
            RunCommand(text);
        else if (NetworkManager.isMuted)
            Show(texts.muted);
        else if (ContainsForbiddenWords(text, out var word))
            Show($"{ForeignText.Isolate(word)} {texts.forbiddenWordUse}");
        else if (text.Split(':', 2) is not [var receiverNick, { Length: > 0 } message])
            SendToAll(nick, text);
        else if (PlayerEntity.GetPlayerByNick(receiverNick) is { } receiver)
        {
            Show($"{texts.you} > {ForeignText.Isolate(receiver.Nickname)}: {ForeignText.Isolate(message)}", ChatLineType.Success);
            NetworkManager.LPC_SendChatMessageEvent(receiver.GetPlayer(), nick, message);
        }
        // A whisper to a player who has just left must not become public.
        else if (NetworkManager.HasLeft(receiverNick))
            Show(string.Format(texts.chatPlayerLeft, ForeignText.Isolate(receiverNick)));
        else
            SendToAll(nick, text);
    }

    /// <summary>
    /// Runs a console command that the local player has typed, or says that it was refused. The first one that would end the world's quests only
    /// warns of it.
    /// </summary>
    public static void RunCommand(string text)
    {
        var texts = LocalizationManager.GetLocalizeData();
        Show($"{texts.you}: {ForeignText.Isolate(text)}", ChatLineType.Success);
        if (!ConsoleManager.CanType(text))
            Show(string.Format(texts.commandRefused, ConsoleManager.SplitWords(text)[0]));
        else if (ConsoleManager.EndsQuests(text) && QuestSystem.Instance is { WasLockAnnounced: false } quests)
        {
            quests.WasLockAnnounced = true;
            Show(texts.commandEndsQuests);
        }
        else
            ConsoleManager.OnEnterCommand(text, isScript: false);
    }

    static void SendToAll(string nick, string text) =>
        NetworkManager.LPC_SendChatMessageEvent(nick, Encoding.UTF8.GetByteCount(text) > MaxMessageBytes ? NetworkString.Truncate(text, MAX_MESSAGE_LENGTH) : text);

    /// <summary>A substring test against the lists of all languages. Emoji tags never match.</summary>
    static bool ContainsForbiddenWords(string message, out string word)
    {
        var lowered = message.ToLowerInvariant().Replace("sprite", "");
        foreach (var entry in GameDataBase.Instance.forbiddenWords.GetAll())
        {
            word = entry;
            if (entry.Length == 0)
                Log.Error("Empty forbidden word entry in game data base");
            else if (lowered.Contains(entry.ToLowerInvariant(), StringComparison.Ordinal))
                return true;
        }
        word = "";
        return false;
    }

    static void Show(string line, ChatLineType type = ChatLineType.Public) => PublicMessageView.Instance?.SendChatMessage(line, type);
}
