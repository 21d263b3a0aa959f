namespace Tamberlyn.Game;

/// <summary>The stage queue, which spreads the master's outgoing work over network updates.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Actions beyond this backlog run without pacing. Clients can cause actions, and must not delay other players' answers for long.</summary>
    internal const int MaxStageBacklog = 60;

    readonly Queue<Action> _networkStageCallback = [];

    /// <summary>
    /// On the master, queues the action; one runs per network update. What a guest has caused still counts as the guest's then (<see cref="BlockTickSystemMK2.Cause"/>).
    /// A client runs the action immediately. Without a hub it is dropped.
    /// </summary>
    public static void AddNetworkStageCallback(Action action)
    {
        if (IsMasterClient)
            Instance!._networkStageCallback.Enqueue(BlockTickSystemMK2.Cause is { } cause ? () => BlockTickSystemMK2.RunFrom(cause, action) : action);
        else if (IsClient)
            action();
    }

    void RunStageCallbacks()
    {
        for (var count = Math.Max(_networkStageCallback.Count - MaxStageBacklog, 1); count > 0 && _networkStageCallback.TryDequeue(out var action); count--)
            SafeEvent.Raise(action);
    }
}
