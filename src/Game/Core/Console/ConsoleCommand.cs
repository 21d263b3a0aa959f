namespace Tamberlyn.Game;

/// <summary>Ordered: each role may type the commands of the roles before it.</summary>
public enum ConsoleRole { Player, Admin, Master }

/// <summary>An entry of the console's command table.</summary>
/// <param name="Role">The lowest role that may type the command.</param>
/// <param name="Run">Receives the words of the line, starting with the lower-case name. Reading a missing word prints the generic error line.</param>
/// <param name="Example">Arguments that "help" shows with the name; as many as the command has.</param>
/// <param name="ExactWords">If not 0, a line with another number of words is ignored. The name counts as one.</param>
/// <param name="IsModeration">The command changes players' rights or presence.</param>
/// <param name="ConcernsOthers">The command acts on others, or they have to accept what it does to the player.</param>
/// <param name="IsHarmless">The command gives no advantage, so it ends neither the world's quests nor its achievements.</param>
/// <param name="ChangesWorld">The command changes state that the master owns, so a line that runs on another peer is repeated there.</param>
/// <param name="IsTypedOnly">No script may run the command, as anybody can have written the world's file: it changes settings for all worlds, who is an administrator, or the land.</param>
sealed record ConsoleCommand(
    string Name, ConsoleRole Role, Action<string[]> Run, string Example = "", int ExactWords = 0, bool IsModeration = false,
    bool ConcernsOthers = false, bool IsHarmless = false, bool ChangesWorld = false, bool IsTypedOnly = false)
{
    public bool IsCheat => !IsHarmless && !IsModeration;

    /// <summary>Whether the master alone runs the command for a player who triggers a command block.</summary>
    public bool IsLeftToMaster => IsModeration || ConcernsOthers;

    /// <summary>The number of words in the longest useful line, with the name.</summary>
    public int MaxWords => ConsoleManager.SplitWords(Example).Length + 1;
}
