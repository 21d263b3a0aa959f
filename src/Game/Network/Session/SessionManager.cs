namespace Tamberlyn.Game;

/// <summary>The session in which the current world is played.</summary>
public static partial class SessionManager
{
    /// <summary>A shared world that many groups of players enter, each with its own changes. It is never saved locally.</summary>
    public static bool IsGlobalOnlineWorld;

    /// <summary>Saves the local player's data and leaves the session.</summary>
    public static async Task SaveAndLeaveRoom()
    {
        if (NetworkManager.Instance.Exists())
            await NetworkManager.Instance.LeaveRoom();
    }
}
