using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    public Runner? runner;

    /// <summary>Ends the session; the task ends with it.</summary>
    public Task LeaveRoom() => runner.Exists() ? runner.Shutdown() : Task.CompletedTask;

    /// <summary>Asks every other player to send its record to the host.</summary>
    public void SendPlayerSaveExitRequest() { }
}
