using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Brings the player back to the lobby when the session ends while the world is still loading, and lets the lobby tell why.
/// Once the player is in the world, the player's own object leads back.
/// </summary>
sealed class LostSession : IRunnerListener
{
    void IRunnerListener.OnDisconnected(Runner runner, ShutdownReason reason, string message)
    {
        // Whoever ended the session on purpose has given a reason of his own.
        NetworkCheckServer.IsWasDisconnected = !DisconnectReasonManager.isNeedShowDialog;
        if (!PlayerEntity.Instance.Exists())
            PlayerControllerNetwork.LoadLobby();
    }
}
