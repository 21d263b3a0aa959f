namespace Tamberlyn.Game;

/// <summary>The session in which the current world is played.</summary>
public static partial class SessionManager
{
    /// <summary>The world is one that many groups of players enter, each with its own changes; nothing of it is saved here.</summary>
    public static bool IsGlobalOnlineWorld;

    /// <summary>Saves what this player has to save and ends the session.</summary>
    public static async Task SaveAndLeaveRoom()
    {
        if (NetworkManager.Instance.Exists())
            await NetworkManager.Instance.LeaveRoom();
    }
}
