namespace Tamberlyn.Game;

/// <summary>Dedicated server mode, in which the game hosts one fixed world for many players.</summary>
public static partial class ServerScene
{
    /// <summary>A headless server renders nothing, so it skips lighting and meshing.</summary>
    public static bool IsHeadLessServer;
    public static bool IsServerUsed;

    // The protected area; both corners are inside it.
    public static bool IsUseAdventureArea;
    public static Vector3Int MinAdventureArea;
    public static Vector3Int MaxAdventureArea;

    /// <summary>New players appear at <see cref="SpecificPosition"/>.</summary>
    public static bool IsSpawnAtSpecificPosition;

    /// <summary>So do players with a saved position.</summary>
    public static bool IsAlwaysSpawnAtSpecificPosition;
    public static Vector3 SpecificPosition;

    /// <summary>Yaw and pitch of a player who is sent to <see cref="SpecificPosition"/>.</summary>
    public static Vector2 SpecificRotation;

    /// <summary>Zero means that the world has no fixed spawn position.</summary>
    public static void SetSpecificPosition(Vector3Int position, bool isAlways)
    {
        SpecificPosition = new Vector3(position.X, position.Y, position.Z);
        IsSpawnAtSpecificPosition = position != default;
        IsAlwaysSpawnAtSpecificPosition = IsSpawnAtSpecificPosition && isAlways;
    }

    [ModuleInitializer]
    internal static void ResetSpawnOnWorldEnd() => WorldLifetime.Ended += static () => SetSpecificPosition(default, isAlways: false);
}
