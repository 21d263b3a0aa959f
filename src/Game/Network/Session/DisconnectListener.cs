using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Returns to the lobby when the session is lost, and flags the disconnect dialog.</summary>
sealed class DisconnectListener : IRunnerListener
{
    void IRunnerListener.OnDisconnected(Runner runner, ShutdownReason reason, string message)
    {
        if (FindReason(runner.Session, message) is { } code)
            DisconnectReasonManager.Set(code);
        // A deliberate disconnect has already set its own dialog.
        NetworkCheckServer.IsWasDisconnected = !DisconnectReasonManager.isNeedShowDialog;
        NetworkCheckServer.IsServerExited = NetworkCheckServer.IsWasDisconnected && message == Runner.HostEndedMessage;
        LoadingMenu.Existing.OrNull()?.Show();
        GameManager.LoadLobbyScene();
    }

    /// <summary>Null for a lost connection, and for a world that its player has closed.</summary>
    static DisconnectReasonManager.ReasonCode? FindReason(SessionInfo session, string message) => message switch
    {
        Runner.HostEndedMessage when SessionLobby.IsOfficial(session) => DisconnectReasonManager.ReasonCode.ServerRestart,
        Runner.ServerStoppedMessage => DisconnectReasonManager.ReasonCode.ServerStopped,
        Runner.ReplacedMessage => DisconnectReasonManager.ReasonCode.JoinedElsewhere,
        Runner.TooSlowMessage => DisconnectReasonManager.ReasonCode.PingDisconnect,
        _ => Enum.TryParse(message, out DisconnectReasonManager.ReasonCode code) && Enum.IsDefined(code) ? code : null,
    };
}
