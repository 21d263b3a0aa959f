namespace Tamberlyn.Game;

/// <summary>Dedicated server mode, in which the game hosts one fixed world for many players.</summary>
public static partial class ServerScene
{
    /// <summary>A headless server renders nothing, so it skips lighting and meshing.</summary>
    public static bool IsHeadLessServer;
    public static bool IsServerUsed;
}
