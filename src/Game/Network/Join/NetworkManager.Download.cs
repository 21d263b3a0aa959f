using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The messages of a joining player's world download. WorldEntity.Download.cs is the requesting side.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Elements of the state array per RPC, which keeps it below the size limit.</summary>
    const int RotationSliceLength = 64;

    /// <summary>Slices sent between two pauses; about 20 kB.</summary>
    const int RotationSlicesPerBurst = 64;
    const int RotationPauseMilliseconds = 10;

    const int _MaxUploadStreams = 2;
    const int UploadSlotPollMilliseconds = 100;

    int _CurrentUploadStreams;

    public event Action<WorldDownloadSize>? OnRecievePropertySizeEvent;

    /// <summary>The received fraction of the block array.</summary>
    public event Action<float>? OnRecievePropertyBlocksProgress;

    /// <summary>The serialized block array. It can be large, so the listener reads it on a worker.</summary>
    public event Action<byte[]>? OnRecievePropertyBlocksEvent;

    /// <summary>One slice of the state array.</summary>
    public event Action<object[]>? OnRecievePropertyRotationsEvent;

    public event Action<Vector3Int, ulong[]>? OnRecievePropertyChestEvent;

    public event Action<Vector3Int, string>? OnRecievePropertyScriptEvent;

    /// <summary>Comes first: the master answers the other requests from the state that it copies for this one.</summary>
    public static void SendPropertySizeRequest() => RPC_RecievePropertySizeRequestEvent(CurrentRunner);

    public static void SendPropertyBlocksRequest() => RPC_RecievePropertyBlocksRequest(CurrentRunner);

    public static void SendPropertyRotationsRequest() => RPC_RecievePropertyRotationsRequest(CurrentRunner);

    public static void SendPropertyChestDataRequest() => RPC_RecievePropertyChestRequest(CurrentRunner);

    public static void SendPropertyScriptDataRequest() => RPC_RecievePropertyScriptRequest(CurrentRunner);

    [RemoteCall(To.Master, From = From.Anyone)]
    private static partial void RPC_RecievePropertySizeRequestEvent(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone)]
    private static partial void RPC_RecievePropertyBlocksRequest(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone)]
    private static partial void RPC_RecievePropertyRotationsRequest(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone)]
    private static partial void RPC_RecievePropertyChestRequest(Runner? runner);

    [RemoteCall(To.Master, From = From.Anyone)]
    private static partial void RPC_RecievePropertyScriptRequest(Runner? runner);

    [RemoteCall(To.Player, From = From.Master)]
    private static partial void RpcRecievePropertySizeResponseEvent(Runner? runner, PlayerRef target, WorldDownloadSize size);

    [RemoteCall(To.Player, From = From.Master)]
    private static partial void RPC_RecievePropertyRotationsResponse(Runner? runner, PlayerRef target, byte[] dataBytes);

    [RemoteCall(To.Player, From = From.Master)]
    private static partial void RPC_RecievePropertyChestResponse(Runner? runner, PlayerRef target, Vector3Int pos, ulong[] data);

    [RemoteCall(To.Player, From = From.Master)]
    private static partial void RPC_RecievePropertyScriptResponse(Runner? runner, PlayerRef target, Vector3Int pos, string script);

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

    static void OnRPC_RecievePropertyBlocksRequest(CallInfo call)
    {
        if (GetDownload(call, PeerRequests.Blocks) is { } download)
            UploadBlocks(call, download.Blocks).Forget();
    }

    static void OnRPC_RecievePropertyRotationsRequest(CallInfo call)
    {
        if (GetDownload(call, PeerRequests.Rotations) is { } download)
            Instance!.UploadRotations(call, download.Rotations).Forget();
    }

    static void OnRPC_RecievePropertyChestRequest(CallInfo call)
    {
        foreach (var (cell, chest) in GetDownload(call, PeerRequests.Chests)?.Chests ?? [])
            QueueAnswer(call, () => RPC_RecievePropertyChestResponse(call.Runner, call.Sender, cell, Ser(chest.inventory)));
    }

    static void OnRPC_RecievePropertyScriptRequest(CallInfo call)
    {
        foreach (var (cell, script) in GetDownload(call, PeerRequests.Scripts)?.Scripts ?? [])
            QueueAnswer(call, () => RPC_RecievePropertyScriptResponse(call.Runner, call.Sender, cell, script));
    }

    static void OnRpcRecievePropertySizeResponseEvent(WorldDownloadSize size) => Instance?.OnRecievePropertySizeEvent?.Invoke(size);

    static void OnRPC_RecievePropertyRotationsResponse(byte[] dataBytes)
    {
        if (Instance?.OnRecievePropertyRotationsEvent is { } listener && TryDeserialize<object[]>(dataBytes, out var slice))
            listener(slice);
    }

    static void OnRPC_RecievePropertyChestResponse(Vector3Int pos, ulong[] data) => Instance?.OnRecievePropertyChestEvent?.Invoke(pos, data);

    static void OnRPC_RecievePropertyScriptResponse(Vector3Int pos, string script) => Instance?.OnRecievePropertyScriptEvent?.Invoke(pos, script);

    static WorldDownload? GetDownload(CallInfo call, PeerRequests request) =>
        Instance?.GetPeer(call.Sender).Download is { } download && IsFirstRequest(call, request) ? download : null;

    static bool IsConnected(CallInfo call) => call.Runner is { } runner && runner.IsActive(call.Sender);

    /// <summary>Sends the answer through the stage queue, unless the player has left by then.</summary>
    static void QueueAnswer(CallInfo call, Action send) => AddNetworkStageCallback(() =>
    {
        if (IsConnected(call))
            send();
    });

    static async Task UploadBlocks(CallInfo call, KeyValuePair<int, ushort>[] blocks)
    {
        var data = await TaskProxy.Run(() => BinarySerializer.Serialize(WorldEntity.SafeGetBlockArray(blocks)));
        QueueAnswer(call, () => call.Runner!.SendReliable(call.Sender, GetStreamKey(SEND_BLOCKS_KEY), data));
    }

    async Task UploadRotations(CallInfo call, KeyValuePair<int, byte>[] rotations)
    {
        while (_CurrentUploadStreams >= _MaxUploadStreams)
            await Task.Delay(UploadSlotPollMilliseconds);
        _CurrentUploadStreams++;
        try
        {
            var slices = await TaskProxy.Run(() =>
                rotations.Chunk(RotationSliceLength / 2).Select(static cells => BinarySerializer.Serialize(WorldEntity.SafeGetRotationsArray(cells))).ToList());
            for (var i = 0; i < slices.Count && IsConnected(call); i++)
            {
                RPC_RecievePropertyRotationsResponse(call.Runner, call.Sender, slices[i]);
                if ((i + 1) % RotationSlicesPerBurst == 0)
                    await Task.Delay(RotationPauseMilliseconds);
            }
        }
        finally
        {
            _CurrentUploadStreams--;
        }
    }
}
