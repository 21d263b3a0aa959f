namespace Tamberlyn.Game;

/// <summary>The mode in which the game hosts one fixed world for many players.</summary>
public static partial class ServerScene
{
    /// <summary>Nobody looks at this peer's world, so it is neither lit nor meshed.</summary>
    public static bool IsHeadLessServer;
    public static bool IsServerUsed;
}
