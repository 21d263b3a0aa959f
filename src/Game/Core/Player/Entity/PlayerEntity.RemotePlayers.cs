namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    static readonly List<PlayerEntity> spawnedPlayers = [];

    [ModuleInitializer]
    internal static void ResetPlayersOnWorldEnd() => WorldLifetime.Ended += spawnedPlayers.Clear;

    /// <summary>Every spawned player, including the local one.</summary>
    public static IReadOnlyList<PlayerEntity> All => spawnedPlayers;

    /// <summary>Whether the local player has spawned.</summary>
    public static bool IsReady => Instance.Exists();

    /// <summary>Runs the action for each remote player in the session.</summary>
    public static void DoForOthers(Action<Session.PlayerRef> action)
    {
        if (NetworkManager.Instance.OrNull()?.Runner is not { } runner)
            return;
        foreach (var player in runner.ActivePlayers.ToArray())
            if (player != runner.LocalPlayer)
                action(player);
    }
}
