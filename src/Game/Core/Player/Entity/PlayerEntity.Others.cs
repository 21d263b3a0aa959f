namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>The local player is in the world.</summary>
    public static bool IsReady => Instance.Exists();

    /// <summary>Does something for each player of the session but the local one.</summary>
    public static void DoForOthers(Action<Session.PlayerRef> action)
    {
        if (NetworkManager.Instance.OrNull()?.Runner is not { } runner)
            return;
        foreach (var player in runner.ActivePlayers.ToArray())
            if (player != runner.LocalPlayer)
                action(player);
    }
}
