namespace Tamberlyn.Game;

/// <summary>The local player's identity in sessions.</summary>
public static partial class SessionManager
{
    public static bool isDebug;

    /// <summary>The name that others see.</summary>
    public static string Nickname = "";

    public static string UserId { get; private set; } = "";

    /// <summary>The session layer is ready to be used.</summary>
    public static bool IsInited { get; private set; }

    public static void LogSettings()
    {
        Log.D(isDebug, $"Server: {NetworkSettings.Instance.Server ?? "local network"}, port: {NetworkSettings.Instance.port}");
        IsInited = true;
    }

    /// <summary>Sets the user id to that of the identity in the data folder, which is also the one the session proves.</summary>
    public static void Auth()
    {
        if (UserId == PlayerSaveUtil.GetPlayerId())
        {
            Log.D(isDebug, $"Use Already Loaded User ID: {UserId} {Nickname}");
            return;
        }
        UserId = PlayerSaveUtil.GetPlayerId();
        Log.D(isDebug, $"User ID: {UserId}");
    }
}
