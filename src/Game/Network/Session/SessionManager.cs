namespace Tamberlyn.Game;

/// <summary>The session in which the current world is played.</summary>
public static partial class SessionManager
{
    /// <summary>A shared world that many groups of players enter, each with its own changes. It is never saved locally.</summary>
    public static bool IsGlobalOnlineWorld => IsSharedTemplate && WorldOnline;

    /// <summary>Saves what this peer owns and, once that is on disk, leaves the session.</summary>
    public static async Task SaveAndLeaveRoom()
    {
        if (WorldEntity.Instance is { } world)
            await world.Saver.SaveBeforeLeaving();
        if (NetworkManager.Instance.Exists())
            await NetworkManager.Instance.LeaveRoom();
    }
}
