namespace Tamberlyn.Game;

/// <summary>Which role may run a console command, and which may store it in a command block.</summary>
static class ConsoleRights
{
    /// <summary>The name must match in case. The exception is a script on an ordinary player's peer, which may run anything.</summary>
    public static bool CanRun(string command, ConsoleRole role, bool isScript) =>
        isScript && role == ConsoleRole.Player || ConsoleManager.FindCommand(command) is { } entry && entry.Name == command && entry.Role <= role;

    /// <summary>
    /// A script runs with the rights of whoever triggers it. What only the master may type, and harmful or moderation commands, are therefore
    /// stored only if the author may type them.
    /// </summary>
    public static bool CanWriteScript(string script, ConsoleRole author) =>
        ConsoleManager.SplitWords(script) is not [var command, ..] || ConsoleManager.FindCommand(command) is not { } entry
        || entry.Role <= author || entry is { IsModeration: false, IsHarmful: false, Role: not ConsoleRole.Master };

    /// <summary>Whether a command block of this world holds exactly this line.</summary>
    public static bool IsScriptedLine(string line) => MechanismsSystem.Instance?.scripts.Values.Any(script => MechanismsSystem.GetCommandLine(script) == line) == true;

    /// <summary>
    /// Whether a command block of this world holds the command, with that first argument if one is given. The master checks this before it
    /// accepts a request from a player who could not have typed it.
    /// </summary>
    public static bool IsScripted(string command, string? argument = null) => MechanismsSystem.Instance?.scripts.Values.Any(script =>
        ConsoleManager.SplitWords(MechanismsSystem.GetCommandLine(script)) is [var name, .. var arguments]
        && name.Equals(command, StringComparison.OrdinalIgnoreCase)
        && (argument is null || argument.Equals(arguments.FirstOrDefault(), StringComparison.OrdinalIgnoreCase))) == true;
}
