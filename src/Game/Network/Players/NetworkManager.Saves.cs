using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Clients send their records to the master, which saves them with the world.</summary>
public sealed partial class NetworkManager
{
    /// <summary>How long a guest who leaves waits for the host to save what it has paid for.</summary>
    const double MaxConfirmationSeconds = 10;

    /// <summary>What waits for the host's confirmation, oldest first.</summary>
    static readonly List<(int Request, Action Saved, Action? Lost)> unconfirmedSaves = [];

    /// <summary>Numbers this guest's requests to save its record.</summary>
    static int lastSaveRequest;

    [ModuleInitializer]
    internal static void GiveUpSavesOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        var lost = unconfirmedSaves.ToArray();
        unconfirmedSaves.Clear();
        lastSaveRequest = 0;
        foreach (var save in lost)
            SafeEvent.Raise(save.Lost);
    };

    /// <summary>Asks every client to send its record and leave. Sets <see cref="WorldEntity.awaitPlayerSaveCount"/>.</summary>
    public void SendPlayerSaveRequest() => RequestPlayerSaves(RPC_RecievePlayerSaveOriginalRequest);

    /// <summary>The same, for a host that goes on playing elsewhere.</summary>
    public void SendPlayerSaveExitRequest() => RequestPlayerSaves(RPC_RecievePlayerSaveExitOriginalRequest);

    /// <summary>Sends the local player's record to the master, together with the chest that they have changed, so that a crash can't separate the two.</summary>
    public static void ActionReceivePlayerSaveOriginalRequest() => SendRecord(saveRequest: 0);

    /// <summary>Guest only: see <see cref="WorldSaver.RunWhenSaved"/>.</summary>
    internal static void RunWhenHostSaved(Action saved, Action? lost)
    {
        unconfirmedSaves.Add((++lastSaveRequest, saved, lost));
        SendRecord(lastSaveRequest);
    }

    /// <summary>Call on a guest that has sent its last record and is about to leave.</summary>
    internal static async Task WaitForDelivery()
    {
        // The record needs a moment on its way to the host.
        await Task.Delay(500);
        for (var end = Time.RealTimeSeconds + MaxConfirmationSeconds; unconfirmedSaves.Count > 0 && CurrentRunner is { HasConnections: true } && Time.RealTimeSeconds < end;)
            await Task.Delay(10);
    }

    static void SendRecord(int saveRequest)
    {
        if (CurrentRunner is not { IsMaster: false, HasConnections: true } runner || Game.LocalPlayer.Instance is not { } player)
            return;
        var record = player.GenerateSaveData();
        record.chest = ChestInteractEntity.TakeUnsentChange();
        runner.SendReliable(runner.MasterPlayer, new ReliableKey(saveRequest, Instance!.receivedPickUps + 1, 0, PLAYER_SAVE_INVENTORY_STREAM_KEY), BinarySerializer.Serialize(record));
    }

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_RecievePlayerSaveOriginalRequest(Runner? runner, PlayerRef target);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_RecievePlayerSaveExitOriginalRequest(Runner? runner, PlayerRef target);

    /// <summary>Everything that the guest had sent up to this request is on the host's disk.</summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Frequent, ReceiversOnly = true)]
    private static partial void RPC_ConfirmSave(Runner? runner, PlayerRef target, [InRange(1, int.MaxValue)] int saveRequest);

    static void OnRPC_ConfirmSave(int saveRequest)
    {
        var confirmed = unconfirmedSaves.FindAll(save => save.Request <= saveRequest);
        unconfirmedSaves.RemoveRange(0, confirmed.Count);
        foreach (var save in confirmed)
            SafeEvent.Raise(save.Saved);
    }

    static void OnRPC_RecievePlayerSaveOriginalRequest(CallInfo call)
    {
        if (call.Runner is { Session: var session } && SessionLobby.IsOfficial(session))
            DisconnectReasonManager.Set(DisconnectReasonManager.ReasonCode.ServerStopped);
        else
            NetworkCheckServer.IsServerExited = true;
        SaveAndLeave();
    }

    /// <summary>Who stayed until the slowest player has answered would go on building in a world that keeps nothing of it.</summary>
    static void OnRPC_RecievePlayerSaveExitOriginalRequest(CallInfo call) => OnRPC_RecievePlayerSaveOriginalRequest(call);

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
            request(Runner, player);
        }
    }

    /// <summary>A record is only stored under its sender's own user id. Any record counts as the sender's answer.</summary>
    /// <param name="sender">The guest.</param>
    /// <param name="data">The record.</param>
    /// <param name="saveRequest">If not 0, the sender wants to know when the record is on disk.</param>
    /// <param name="pickUpNumber">That of the first pick-up that the record lacks, from 1. Older versions send 0.</param>
    void ReceivePlayerSave(PlayerRef sender, byte[] data, int saveRequest, int pickUpNumber)
    {
        // The sender may have left when the changes before this one have been applied.
        var (peer, userId, player, addressId) = (GetPeer(sender), GetUserId(sender), PlayerEntity.GetPlayerByRef(sender), Runner!.GetAddressId(sender));
        var nickname = player?.Nickname;
        QueueWorldChange(sender, () =>
        {
            StopAwaitingSave(peer);
            // Only a player who has been in the world may leave a record, and returns to where it was.
            if (peer.Body.Value is not { } position || WorldEntity.Instance is not { } world || !TryDeserialize<PlayerSave>(data, out var record))
                return;
            if (userId is not { Length: > 0 } || record.id != userId)
            {
                Log.Warning($"Ignored a record from {sender} that belongs to another player");
                return;
            }
            if (record.chest is { } chest)
                ChestInteractEntity.TryChangeForClient(new ChestSave(new(chest.positionX, chest.positionY, chest.positionZ), Des(Ser(chest.inventory))), sender);
            var older = world.playerSaveDictionary.GetValueOrDefault(userId);
            var stored = record.ToStored(nickname ?? older?.nickname).CopyAt(position);
            // The dead come back beside their bed, so it can't be one in which nobody has seen them.
            if (stored.home is { } home && player?.HasSleptAt(home.bed) != true)
                stored.home = older?.home;
            (stored.playedSeconds, stored.addressId) = ((int)Math.Clamp(peer.PlayedSeconds, 1, int.MaxValue), addressId);
            world.SaveRemotePlayer(stored);
            ConfirmPickUps(peer, pickUpNumber > 0 ? pickUpNumber - 1 : int.MaxValue);
            if (saveRequest > 0)
                world.Saver.RunWhenSavedForGuest(() => RPC_ConfirmSave(Runner, sender, saveRequest));
        });
    }
}
