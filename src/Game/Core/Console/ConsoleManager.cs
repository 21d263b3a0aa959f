using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>
/// Runs console commands on this peer. Lines come from the chat and from command blocks; their output goes to the local chat.
/// The commands are listed in ConsoleManager.Commands.cs.
/// </summary>
public static partial class ConsoleManager
{
    /// <summary>On the master, the guest for whom it runs a line; null for the local player. The output is not for the master's chat.</summary>
    static PlayerEntity? guest;

    /// <summary>Whoever typed the line or triggered the command block.</summary>
    static PlayerEntity Player => guest ?? PlayerEntity.Instance!;
    static LocalPlayer Local => LocalPlayer.Instance!;

    /// <summary>
    /// Whether a typed line is a command, so that it is never sent to other players. "night" and "kill" are also words of a sentence: with more
    /// words than the command has arguments, the line is a message.
    /// </summary>
    public static bool IsMessageCommand(string message) => SplitWords(message) is [var first, ..] words && IsCommand(first)
        && (first.Contains('_') || words.Length <= Commands[first].MaxWords);

    /// <summary>Case-sensitive.</summary>
    public static bool IsCommand(string value) => FindCommand(value)?.Name == value;

    /// <summary>Whether the local player may type this command here.</summary>
    public static bool CanType(string command) => (Config.TestBuild || !SessionManager.IsGlobalOnlineWorld)
        && SplitWords(command) is [var name, ..] && NetworkManager.Instance is { } hub && ConsoleRights.CanType(name, hub.GetConsoleRole(hub.LocalPlayer));

    /// <summary>Whether typing this line would end the world's quests.</summary>
    public static bool EndsQuests(string command) => !Config.TestBuild && QuestSystem.Existing is { currentQuest: not null }
        && SplitWords(command) is [var name, ..] && FindCommand(name) is { IsCheat: true } && CanType(command);

    /// <summary>
    /// Runs one line. It is ignored if the command is unknown, or typed without the right to. Of a script that a guest triggers, the guest's peer runs
    /// what concerns its own player, and the master the rest (<see cref="RunForGuest"/>).
    /// </summary>
    public static void OnEnterCommand(string command, bool isScript)
    {
        Log.Info(command);
        var words = SplitWords(command);
        if (words.Length == 0 || NetworkManager.Instance is not { } hub)
            return;
        var role = hub.GetConsoleRole(hub.LocalPlayer);
        if (FindCommand(words[0]) is not { } entry || (isScript ? entry.IsTypedOnly : !ConsoleRights.CanType(words[0], role)))
            return;
        if (!isScript && !Config.TestBuild)
        {
            if (SessionManager.IsGlobalOnlineWorld)
                return;
            if (entry.IsCheat)
                QuestSystem.LockQuests();
        }
        if (entry.IsCheat)
            SocialManager.IsEnable = false;
        if (!isScript || role == ConsoleRole.Master || !entry.IsLeftToMaster)
            Run(entry, words);
        if (!isScript && role != ConsoleRole.Master && entry.ChangesWorld)
            NetworkManager.SendWorldCommand(command);
    }

    /// <summary>Runs a guest's line on the master, if it concerns more than the guest's own player. The caller has checked the right to.</summary>
    internal static void RunForGuest(string command, PlayerEntity player)
    {
        var words = SplitWords(command);
        if (words.Length == 0 || FindCommand(words[0]) is not { IsTypedOnly: false } entry || !entry.IsLeftToMaster && !entry.ChangesWorld)
            return;
        guest = player;
        Run(entry, words);
        guest = null;
    }

    /// <summary>Ignores case.</summary>
    internal static ConsoleCommand? FindCommand(string name) => Commands.GetValueOrDefault(name);

    internal static string[] SplitWords(string line) => line.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Lists what the local player may type.</summary>
    static void ShowHelp()
    {
        var role = NetworkManager.Instance!.GetConsoleRole(NetworkManager.Instance.LocalPlayer);
        foreach (var command in Commands.Values.Where(command => command.Role <= role))
            Print($"{command.Name} {command.Example}".TrimEnd());
    }

    static void Run(ConsoleCommand entry, string[] words)
    {
        if (entry.ExactWords != 0 && words.Length != entry.ExactWords)
            return;
        words[0] = words[0].ToLowerInvariant();
        try
        {
            entry.Run(words);
        }
        catch (Exception error)
        {
            Log.Warning(error.ToString());
            Print($"{words[0]} {LocalizationManager.GetLocalizeData().error}");
        }
    }

    static void Print(string line)
    {
        if (guest is null)
            PublicMessageView.Instance?.SendChatMessage(line, ChatLineType.Public);
    }

    static void WrongFormat() => Print("Wrong format");

    static bool TryParseInt(string text, out int value) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);

    static bool TryParseByte(string text, out byte value) => byte.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);

    /// <summary>Accepts a decimal point or comma, so that a script means the same on every player's device.</summary>
    static bool TryParseFloat(string text, out float value) =>
        float.TryParse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    static bool TryParseVector3(string text, out Vector3Int point)
    {
        point = default;
        if (text.Split(',', StringSplitOptions.RemoveEmptyEntries) is not [var first, var second, var third]
            || !TryParseInt(first, out var x) || !TryParseInt(second, out var y) || !TryParseInt(third, out var z))
            return false;
        point = new Vector3Int(x, y, z);
        return true;
    }

    /// <summary>A handler for a command whose first argument is an integer.</summary>
    static Action<string[]> WithInt(Action<int> action) => words =>
    {
        if (TryParseInt(words[1], out var value))
            action(value);
        else
            WrongFormat();
    };

    /// <summary>A handler for a command that spawns something, by an id from 0 to 255, in the local player's cell.</summary>
    static Action<string[]> WithSpawnId(Action<int, Vector3Int> spawn) => words =>
    {
        if (!TryParseByte(words[1], out var id))
            Print("Incorrect format");
        else if (guest is null || NetworkManager.HasRoomForAgents())
            spawn(id, Vector3Int.CellOf(Player.Transform.Position + Vector3.UnitY / 2));
    };

    /// <summary>A handler for a command whose first argument is 0 or 1.</summary>
    static Action<string[]> WithFlag(Action<bool> action) => words =>
    {
        if (words is [_, "0" or "1", ..])
            action(words[1] == "1");
        else
            Print($"Wrong format: {words[0]} [0/1]");
    };

    /// <summary>A handler for a command whose first argument is the nickname of a player in the session.</summary>
    static Action<string[]> WithPlayer(Action<PlayerEntity> action) => words =>
    {
        if (PlayerEntity.GetPlayerByNick(words[1]) is { } player)
            action(player);
        else
            PrintNotInGame(words[1]);
    };
}
