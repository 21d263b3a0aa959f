using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>On the master, refuses players who run another version of the game.</summary>
sealed class VersionCheck(string version) : IRunnerListener
{
    void IRunnerListener.OnJoinRequest(Runner runner, AdmissionRequest request)
    {
        if (request.GameVersion != version)
            request.Refuse($"{version} / {request.GameVersion}", ShutdownReason.Incompatible);
    }
}
