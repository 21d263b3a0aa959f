namespace Tamberlyn.Session;

/// <summary>Receives a runner's events on the main thread. Implement what you need and register with <see cref="Runner.AddListener"/>.</summary>
public interface IRunnerListener
{
    /// <summary>On the master, before a joining player receives anything of the session. The player is admitted unless a listener refuses.</summary>
    void OnJoinRequest(Runner runner, AdmissionRequest request) { }

    /// <summary>
    /// This peer is connected again after a host migration, and its objects are restored. Calls and blocks sent in between were lost.
    /// The new master gets this before the others have rejoined, so it is up to each guest to ask for what it needs.
    /// </summary>
    void OnHostMigrated(Runner runner) { }

    void OnPlayerJoined(Runner runner, PlayerRef player) { }

    /// <summary>State authority over the player's objects has already passed to the master.</summary>
    void OnPlayerLeft(Runner runner, PlayerRef player) { }

    /// <summary>Called before each tick to collect the local player's input.</summary>
    void OnInput(Runner runner, TickInput input) { }

    void OnConnected(Runner runner) { }

    /// <summary>The connection was lost or closed by the server; <see cref="OnShutdown"/> follows. The message gives the cause.</summary>
    void OnDisconnected(Runner runner, ShutdownReason reason, string message) { }

    void OnConnectFailed(Runner runner, ShutdownReason reason) { }

    void OnShutdown(Runner runner, ShutdownReason reason) { }

    /// <summary>Called with the full list whenever it changes.</summary>
    void OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) { }

    void OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data) { }

    /// <summary>Reports the received fraction of a reliable transfer, 0 to 1.</summary>
    void OnReliableProgress(Runner runner, PlayerRef sender, ReliableKey key, float progress) { }

    /// <summary>Frames can be lost or reordered; the sequence number counts the speaker's frames and wraps around.</summary>
    void OnVoice(Runner runner, PlayerRef speaker, ushort sequence, ReadOnlySpan<byte> frame) { }
}
