namespace Tamberlyn.Game;

/// <summary>Which role may type a console command, and which may store it in a command block.</summary>
static class ConsoleRights
{
    /// <summary>The name must match in case.</summary>
    public static bool CanType(string command, ConsoleRole role) => ConsoleManager.FindCommand(command) is { } entry && entry.Name == command && entry.Role <= role;

    /// <summary>
    /// A script runs with the rights of its author, whoever triggers it. So only administrators and the master write scripts, with the commands
    /// that they may type. What a world's file contains counts as the master's.
    /// </summary>
    public static bool CanWriteScript(string script, ConsoleRole author) => author != ConsoleRole.Player
        && (ConsoleManager.SplitWords(script) is not [var command, ..] || ConsoleManager.FindCommand(command) is not { } entry || entry.Role <= author);
}
