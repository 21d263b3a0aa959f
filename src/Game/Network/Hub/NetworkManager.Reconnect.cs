/*
 * Decides after a shutdown whether the player is asked to rejoin. OnApplicationPause maintains
 * pausedUntil, and OnShutdown starts SetupReconnectProcessWhenInLobby, which compares it with the
 * real time. Only a shutdown during a pause, or in the short grace period after it, leads to the
 * dialog. The answer is stored in PlayerPrefs before the lobby is told to try. A server creator is
 * not asked.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Offers to reconnect when the session ended while the application was in the background.</summary>
public sealed partial class NetworkManager
{
    /// <summary>The setting that holds "true" if the lobby should rejoin the last session.</summary>
    public const string ShouldReconnectKey = "ShouldReconnect";

    /// <summary>A connection that was lost during a pause is only noticed shortly after resuming.</summary>
    const float PauseGraceSeconds = 0.5f;

    const int ReconnectDialogDelayMilliseconds = 500;

    /// <summary>
    /// In real-time seconds. Negative infinity means that there was no pause yet, so no shutdown
    /// qualifies.
    /// </summary>
    double pausedUntil = double.NegativeInfinity;

    public static string GetShutdownReasonDescription(ShutdownReason reason) => reason switch
    {
        ShutdownReason.Ok => "The session was left on request.",
        ShutdownReason.Error => "An internal error ended the session.",
        ShutdownReason.Incompatible => "The session runs another version or mode of the game.",
        ShutdownReason.ServerAlreadyPresent => "The session already has a server.",
        ShutdownReason.Disconnected => "The server or the host closed the connection.",
        ShutdownReason.SessionClosed => "The session is closed.",
        ShutdownReason.SessionNotFound => "The session does not exist.",
        ShutdownReason.ServerFull => "The server has reached its limit of players.",
        ShutdownReason.RegionUnavailable => "The region is unavailable or does not exist.",
        ShutdownReason.SessionExists => "A session with this name already exists.",
        ShutdownReason.SessionFull => "The session is full.",
        ShutdownReason.InvalidAuthentication => "The authentication values are invalid.",
        ShutdownReason.AuthenticationFailed => "The password is wrong.",
        ShutdownReason.TicketExpired => "The authentication ticket has expired.",
        ShutdownReason.ConnectionTimeout => "The connection to the server timed out.",
        ShutdownReason.AlreadyRunning => "A session is already running.",
        ShutdownReason.InvalidArguments => "The session was started with invalid settings.",
        ShutdownReason.HostMigration => "The session is moving to another host.",
        ShutdownReason.Refused => "The host refused the join request.",
        ShutdownReason.ServerKeyChanged => "The server's key has changed. Someone may be impersonating it.",
        _ => "Not in use",
    };

    /// <summary>
    /// Positive infinity lets any shutdown during the pause qualify. After resuming at 100 s the
    /// limit is 100.5, so a shutdown at 100.3 still brings up the dialog and one at 100.5 does not.
    /// </summary>
    internal void OnApplicationPause(bool isPaused) => pausedUntil = isPaused ? double.PositiveInfinity : Time.RealTimeSeconds + PauseGraceSeconds;

    /// <summary>
    /// The callback does not wait for the player's answer.
    /// </summary>
    void IRunnerListener.OnShutdown(Runner runner, ShutdownReason reason) => SetupReconnectProcessWhenInLobby(reason).Forget();

    async Task SetupReconnectProcessWhenInLobby(ShutdownReason reason)
    {
        if (NetworkCheckServer.IsServerCreator)
        {
            // Cancels an earlier wish to rejoin, but does not create the setting where there was
            // none.
            if (PlayerPrefs.HasKey(ShouldReconnectKey))
                PlayerPrefs.SetString(ShouldReconnectKey, "false");
            return;
        }
        // Must be checked before the delay, which lasts as long as the grace period. Afterwards, a
        // shutdown just after resuming would no longer qualify.
        if (Time.RealTimeSeconds >= pausedUntil)
            return;
        await Task.Delay(ReconnectDialogDelayMilliseconds);
        var isAccepted = await DialogView.ShowDialog("Want to reconnect?", $"Are you?\nExit reason:{GetShutdownReasonDescription(reason)}");
        // Declining also overwrites an earlier "true". The setting has to be written before
        // TryStartReconnect is called.
        PlayerPrefs.SetString(ShouldReconnectKey, isAccepted ? "true" : "false");
        // The lobby has usually started before the player answers.
        LobbyScene.TryStartReconnect();
    }
}
