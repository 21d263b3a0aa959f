using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The messages of a joining player's world download. WorldEntity.Download.cs is the requesting side.</summary>
public sealed partial class NetworkManager
{
    public event Action<WorldDownloadSize>? OnRecievePropertySizeEvent;

    /// <summary>The received fraction of the block array.</summary>
    public event Action<float>? OnRecievePropertyBlocksProgress;

    /// <summary>The serialized block array. It can be large, so the listener reads it on a worker.</summary>
    public event Action<byte[]>? OnRecievePropertyBlocksEvent;

    /// <summary>Also that of the chests and scripts.</summary>
    public event Action<float>? OnRecievePropertyRotationsProgress;

    /// <summary>The serialized state array.</summary>
    public event Action<byte[]>? OnRecievePropertyRotationsEvent;

    /// <summary>The serialized chests.</summary>
    public event Action<byte[]>? OnRecievePropertyChestEvent;

    /// <summary>The serialized scripts.</summary>
    public event Action<byte[]>? OnRecievePropertyScriptEvent;

    /// <summary>Comes first: the master answers the other requests from the state that it copies for this one.</summary>
    public static void SendPropertySizeRequest() => RPC_RecievePropertySizeRequestEvent(CurrentRunner);

    public static void SendPropertyBlocksRequest() => RPC_RecievePropertyBlocksRequest(CurrentRunner);

    public static void SendPropertyRotationsRequest() => RPC_RecievePropertyRotationsRequest(CurrentRunner);

    public static void SendPropertyChestDataRequest() => RPC_RecievePropertyChestRequest(CurrentRunner);

    public static void SendPropertyScriptDataRequest() => RPC_RecievePropertyScriptRequest(CurrentRunner);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare)]
    private static partial void RPC_RecievePropertySizeRequestEvent(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare)]
    private static partial void RPC_RecievePropertyBlocksRequest(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare)]
    private static partial void RPC_RecievePropertyRotationsRequest(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare)]
    private static partial void RPC_RecievePropertyChestRequest(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare)]
    private static partial void RPC_RecievePropertyScriptRequest(Runner? runner);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare)]
    private static partial void RpcRecievePropertySizeResponseEvent(Runner? runner, PlayerRef target, WorldDownloadSize size);

    static void OnRPC_RecievePropertySizeRequestEvent(CallInfo call)
    {
        if (!IsFirstRequest(call, PeerRequests.Size))
            return;
        var peer = Instance!.GetPeer(call.Sender);
        // Changes that the server relayed before this player joined may still be queued, and must be part of the copy.
        RunInWorldOrder(call, () =>
        {
            var download = peer.Download = WorldEntity.Instance!.CopyForDownload();
            var size = new WorldDownloadSize(download.Blocks.Length * 2, download.Rotations.Length * 2, download.Chests.Length, download.Scripts.Length);
            QueueAnswer(call, () => RpcRecievePropertySizeResponseEvent(call.Runner, call.Sender, size));
        });
    }

    static void OnRPC_RecievePropertyBlocksRequest(CallInfo call) =>
        Upload(call, PeerRequests.Blocks, SEND_BLOCKS_KEY, static download => BlockEdits.SafeGetBlockArray(download.Blocks)).Forget();

    static void OnRPC_RecievePropertyRotationsRequest(CallInfo call) =>
        Upload(call, PeerRequests.Rotations, SEND_ROTATIONS_KEY, static download => BlockEdits.SafeGetRotationsArray(download.Rotations)).Forget();

    static void OnRPC_RecievePropertyChestRequest(CallInfo call) => Upload(call, PeerRequests.Chests, SEND_CHESTS_KEY, static download => download.Chests).Forget();

    static void OnRPC_RecievePropertyScriptRequest(CallInfo call) => Upload(call, PeerRequests.Scripts, SEND_SCRIPTS_KEY, static download => download.Scripts).Forget();

    static void OnRpcRecievePropertySizeResponseEvent(WorldDownloadSize size) => Instance?.OnRecievePropertySizeEvent?.Invoke(size);

    static bool IsConnected(CallInfo call) => call.Runner is { } runner && runner.IsActive(call.Sender);

    /// <summary>Sends the answer through the stage queue, unless the player has left by then.</summary>
    static void QueueAnswer(CallInfo call, Action send) => AddNetworkStageCallback(() =>
    {
        if (IsConnected(call))
            send();
    });

    /// <summary>
    /// Sends a part of the player's download, once. The runner paces a stream. Thousands of RPCs in its place could take the master over the server's rate limit.
    /// </summary>
    static async Task Upload(CallInfo call, PeerRequests request, int kind, Func<WorldDownload, object> getPart)
    {
        if (Instance?.GetPeer(call.Sender).Download is not { } download || !IsFirstRequest(call, request))
            return;
        var data = await TaskProxy.Run(() => BinarySerializer.Serialize(getPart(download)));
        QueueAnswer(call, () => call.Runner!.SendReliable(call.Sender, GetStreamKey(kind), data));
    }
}
