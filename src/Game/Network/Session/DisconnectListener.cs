using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Returns to the lobby if the session ends while the world is still loading, and flags the disconnect dialog.
/// Once the player has spawned, the player's network object handles the return instead.
/// </summary>
sealed class DisconnectListener : IRunnerListener
{
    void IRunnerListener.OnDisconnected(Runner runner, ShutdownReason reason, string message)
    {
        // A deliberate disconnect has already set its own dialog.
        NetworkCheckServer.IsWasDisconnected = !DisconnectReasonManager.isNeedShowDialog;
        NetworkCheckServer.IsServerExited = NetworkCheckServer.IsWasDisconnected && message == Runner.HostEndedMessage;
        if (!PlayerEntity.Instance.Exists())
            PlayerControllerNetwork.LoadLobby();
    }
}
