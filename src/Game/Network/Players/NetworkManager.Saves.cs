using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Clients send their records to the master, which saves them with the world.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Asks every client to send its record and leave. Sets <see cref="WorldEntity.awaitPlayerSaveCount"/>.</summary>
    public void SendPlayerSaveRequest() => RequestPlayerSaves(RPC_RecievePlayerSaveOriginalRequest);

    /// <summary>Asks every client for its record. Sets <see cref="WorldEntity.awaitPlayerSaveCount"/>.</summary>
    public void SendPlayerSaveExitRequest() => RequestPlayerSaves(RPC_RecievePlayerSaveExitOriginalRequest);

    /// <summary>Sends the local player's record to the master.</summary>
    public static void ActionReceivePlayerSaveOriginalRequest()
    {
        if (CurrentRunner is { IsMaster: false, HasConnections: true } runner && Game.LocalPlayer.Instance is { } player)
            runner.SendReliable(runner.MasterPlayer, GetStreamKey(PLAYER_SAVE_INVENTORY_STREAM_KEY), BinarySerializer.Serialize(player.GenerateSaveData()));
    }

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_RecievePlayerSaveOriginalRequest(Runner? runner, PlayerRef target);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_RecievePlayerSaveExitOriginalRequest(Runner? runner, PlayerRef target);

    static void OnRPC_RecievePlayerSaveOriginalRequest(CallInfo call)
    {
        if (call.Runner is { Session: var session } && SessionLobby.IsOfficial(session))
            DisconnectReasonManager.Set(DisconnectReasonManager.ReasonCode.ServerStopped);
        else
            NetworkCheckServer.IsServerExited = true;
        SaveAndLeave();
    }

    static void OnRPC_RecievePlayerSaveExitOriginalRequest()
    {
        AudioManager.Existing.OrNull()?.ZeroAll();
        ActionReceivePlayerSaveOriginalRequest();
    }

    static void SaveAndLeave() => GameManager.QuitToMainMenu().Forget();

    static void StopAwaitingSave(PeerState peer)
    {
        if (peer.IsSaveAwaited)
            WorldEntity.awaitPlayerSaveCount--;
        peer.IsSaveAwaited = false;
    }

    void RequestPlayerSaves(Action<Runner?, PlayerRef> request)
    {
        WorldEntity.awaitPlayerSaveCount = 0;
        foreach (var player in PlayerEntity.All.Where(static entity => !entity.IsMine).Select(static entity => entity.GetPlayer()))
        {
            GetPeer(player).IsSaveAwaited = true;
            WorldEntity.awaitPlayerSaveCount++;
            AddNetworkStageCallback(() => request(Runner, player));
        }
    }

    /// <summary>A record is only stored under its sender's own user id. Any record counts as the sender's answer.</summary>
    void ReceivePlayerSave(PlayerRef sender, byte[] data)
    {
        var peer = GetPeer(sender);
        StopAwaitingSave(peer);
        // Whoever has never been in the world leaves no record.
        if (!peer.HasEntered && PlayerEntity.GetPlayerByRef(sender) is null)
            return;
        if (!TryDeserialize<PlayerSave>(data, out var record))
            return;
        if (GetUserId(sender) is { Length: > 0 } userId && record.id == userId)
        {
            var stored = record.ToStored(PlayerEntity.GetPlayerByRef(sender)?.Nickname ?? WorldEntity.Instance?.playerSaveDictionary.GetValueOrDefault(userId)?.nickname);
            (stored.playedSeconds, stored.addressId) = ((int)Math.Clamp(peer.PlayedSeconds, 1, int.MaxValue), Runner!.GetAddressId(sender));
            WorldEntity.Instance?.SaveRemotePlayer(stored);
        }
        else
            Log.Warning($"Ignored a record from {sender} that belongs to another player");
    }
}
