using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    /// <summary>Asks the object's input authority, or the master, to despawn it.</summary>
    public static void RequestDestroyEvent(NetworkObject target, bool isSendToOwner)
    {
        if (CurrentRunner is { } runner)
            RPC_RecieveDestroy(runner, isSendToOwner ? target.InputAuthority : runner.MasterPlayer, target);
    }
}
