namespace Tamberlyn.Game;

/// <summary>Selects the color of a chat line.</summary>
public enum ChatLineType
{
    /// <summary>Public messages, system notices and console output.</summary>
    Public,

    /// <summary>A received private message.</summary>
    Private,

    /// <summary>The sender's echo of a private message or a console command.</summary>
    Success,

    Error,
}
