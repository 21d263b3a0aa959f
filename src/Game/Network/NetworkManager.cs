namespace Tamberlyn.Game;

/// <summary>The hub of all calls between the players of a world. There is none outside a world and while one is being left.</summary>
public sealed partial class NetworkManager : Component
{
    public static NetworkManager? Instance;

    /// <summary>This peer decides what concerns the whole world.</summary>
    public bool isMaster = true;

    public static bool IsMasterClient => Instance.Exists() && Instance.isMaster;

    public static bool IsClient => Instance.Exists() && !Instance.isMaster;

    /// <summary>Tells the master which chunks this player's streaming has generated, by their ids.</summary>
    public static void SendVirtualChunkRequest(int[] chunkIds) { }

    /// <summary>Runs with the next network tick on the master, at once elsewhere, never without a hub.</summary>
    public static void AddNetworkStageCallback(Action action)
    {
        if (IsMasterClient)
            MainQueue.Post(action);
        else if (IsClient)
            action();
    }
}
