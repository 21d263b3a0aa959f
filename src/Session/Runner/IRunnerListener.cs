namespace Tamberlyn.Session;

/// <summary>Hears what happens to a runner, on the main thread. Implement what you need and register with <see cref="Runner.AddListener"/>.</summary>
public interface IRunnerListener
{
    void OnPlayerJoined(Runner runner, PlayerRef player) { }

    /// <summary>What the player held has passed to the master by now.</summary>
    void OnPlayerLeft(Runner runner, PlayerRef player) { }

    /// <summary>Asks for the local player's input record of the coming tick.</summary>
    void OnInput(Runner runner, TickInput input) { }

    void OnConnected(Runner runner) { }

    /// <summary>The session ended for this player against its will; the shutdown follows. The text says why, as the other side put it.</summary>
    void OnDisconnected(Runner runner, ShutdownReason reason, string message) { }

    void OnConnectFailed(Runner runner, ShutdownReason reason) { }

    void OnShutdown(Runner runner, ShutdownReason reason) { }

    /// <summary>The whole list, each time something in it changed.</summary>
    void OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) { }

    void OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data) { }

    /// <summary>The part of a block that has arrived, 0 to 1.</summary>
    void OnReliableProgress(Runner runner, PlayerRef sender, ReliableKey key, float progress) { }
}
