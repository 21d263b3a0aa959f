using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>A joining player's ban check, its own saved record and the world's rules.</summary>
public sealed partial class NetworkManager
{
    /// <summary>The user id that the player proved when it connected, or an empty string if there is no such player.</summary>
    public static string GetUserId(PlayerRef player) => CurrentRunner?.GetUserId(player) ?? "";

    /// <summary>Asks the master for the local player's record. The answer reaches <see cref="WorldEntity.BuildClientLoaded"/>.</summary>
    public static void SendRequestData() => RPC_ReceiveData(CurrentRunner);

    /// <summary>Tells a client the current game mode. Does nothing unless this peer is the master.</summary>
    public static void SendWorldData(PlayerRef target)
    {
        if (IsMasterClient && WorldEntity.Instance is { } world)
            RPC_RecieveWorldData(CurrentRunner, target, world.mode);
    }

    public static void SendWorldAdventureAreaRequest() => RPC_RecieveWorldAdventureAreaRequest(CurrentRunner);

    /// <summary>A client's first call. It catches a ban that was made while the client was being admitted.</summary>
    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare, ReceiversOnly = true)]
    public static partial void RPC_BanStatusRequest(Runner? runner);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare)]
    private static partial void RPC_LoadClient(Runner? runner, PlayerRef target);

    /// <summary>Tells a player that it is banned.</summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_KickClient(Runner? runner, PlayerRef target);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_ReceiveData(Runner? runner);

    /// <summary>The answer for a player without a record. A record travels as a stream.</summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare)]
    private static partial void RPC_UpdateClientData(Runner? runner, PlayerRef target);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_RecieveWorldData(Runner? runner, PlayerRef target, WorldMode mode);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_RecieveWorldAdventureAreaRequest(Runner? runner);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare)]
    private static partial void RPC_RecieveWorldAdventureAreaResponse(Runner? runner, PlayerRef target, [InRange(int.MinValue, int.MaxValue)] Vector3Int min, [InRange(int.MinValue, int.MaxValue)] Vector3Int max);

    static void OnRPC_BanStatusRequest(CallInfo call)
    {
        if (IsFirstRequest(call, PeerRequests.BanStatus))
            Instance!.BanStatusResponseLPC(call.Sender);
    }

    static void OnRPC_LoadClient() => WorldEntity.Instance?.AllowLoad();

    static void OnRPC_KickClient()
    {
        DisconnectReasonManager.Set(DisconnectReasonManager.ReasonCode.Banned);
        WorldEntity.Instance?.RefuseLoad();
    }

    static void OnRPC_ReceiveData(CallInfo call)
    {
        if (!IsFirstRequest(call, PeerRequests.ClientData) || WorldEntity.Instance is not { } world)
            return;
        Instance!.GetPeer(call.Sender).Download = null;
        SendWorldData(call.Sender);
        try
        {
            if (!world.playerSaveDictionary.TryGetValue(GetUserId(call.Sender), out var record))
                RPC_UpdateClientData(call.Runner, call.Sender);
            else if (!call.Runner!.SendReliable(call.Sender, GetStreamKey(UPDATE_CLIENT_DATA_STREAM_KEY), BinarySerializer.Serialize(record.ToStored(record.nickname))))
                throw new InvalidOperationException("The record can't be sent");
        }
        catch (Exception error)
        {
            // A player who started afresh would overwrite the record with its next save.
            Log.Error($"Error happens! {error}");
            call.Runner!.Kick(call.Sender, nameof(DisconnectReasonManager.ReasonCode.UnreadableRecord));
        }
    }

    static void OnRPC_UpdateClientData() => WorldEntity.Instance?.BuildClientLoaded(null);

    static void OnRPC_RecieveWorldData(WorldMode mode)
    {
        if (WorldEntity.Instance is { } world && WorldModeData.GetTemplate(mode) is { } template)
            world.SetMode(mode, template);
    }

    static void OnRPC_RecieveWorldAdventureAreaRequest(CallInfo call)
    {
        if (IsFirstRequest(call, PeerRequests.AdventureArea) && WorldEntity.Instance is { } world)
            RPC_RecieveWorldAdventureAreaResponse(call.Runner, call.Sender, world.minAdventureArea, world.maxAdventureArea);
    }

    static void OnRPC_RecieveWorldAdventureAreaResponse(Vector3Int min, Vector3Int max)
    {
        if (WorldEntity.Instance is { } world)
            (world.minAdventureArea, world.maxAdventureArea) = (min, max);
    }

    static void ReceiveClientData(byte[] data)
    {
        if (TryDeserialize<PlayerSave>(data, out var record))
            WorldEntity.Instance?.BuildClientLoaded(record);
        else
            WorldEntity.Instance?.RefuseLoad();
    }

    void IRunnerListener.OnJoinRequest(Runner runner, AdmissionRequest request)
    {
        if (_banList.ContainsValue(request.UserId) || IsNewIdentityOfBannedPlayer(request))
            request.Refuse(nameof(DisconnectReasonManager.ReasonCode.Banned));
    }

    void BanStatusResponseLPC(PlayerRef target)
    {
        if (_banList.ContainsValue(GetUserId(target)))
        {
            RPC_KickClient(Runner, target);
            DisconnectAfterGrace(target);
            return;
        }
        ResendRights();
        RPC_LoadClient(Runner, target);
    }
}
