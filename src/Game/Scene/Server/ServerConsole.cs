namespace Tamberlyn.Game;

/// <summary>
/// The terminal of the official server. A command that is typed there runs as if the server's own player had typed it into the chat.
/// The answers are chat lines of that player, which the log writes to the terminal.
/// </summary>
static class ServerConsole
{
    public static void Start() => TerminalInput.Start(Run);

    internal static void Run(string line)
    {
        if (ConsoleManager.SplitWords(line) is not [var name, ..] words)
            return;
        if (!WorldEntity.IsGameReady || !PlayerEntity.Instance.Exists())
            Log.Info("The world isn't open yet. Try again in a moment.");
        else if (!ConsoleManager.IsCommand(name))
            Log.Info($"There is no command '{name}'. Type help for a list.");
        else if (ConsoleManager.FindCommand(name) is { } command && !HasItsArguments(command, words.Length))
            Log.Info($"Usage: {name} {command.Example}".TrimEnd());
        else
            ChatSender.RunCommand(line);
    }

    /// <summary>Every command with an example needs at least one argument.</summary>
    static bool HasItsArguments(ConsoleCommand command, int wordCount) =>
        command.ExactWords != 0 ? wordCount == command.ExactWords : wordCount > 1 || command.Example.Length == 0;
}
