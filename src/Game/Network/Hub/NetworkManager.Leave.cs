namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    /// <summary>Leaves the session. The task completes when the runner has shut down.</summary>
    public Task LeaveRoom() => runner.Exists() ? runner.Shutdown() : Task.CompletedTask;

    /// <summary>Asks every other player to send their save data to the host.</summary>
    public void SendPlayerSaveExitRequest() { }
}
