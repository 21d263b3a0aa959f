using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>A client's requests to spawn a drop at a position and to pick one up.</summary>
public sealed partial class NetworkManager
{
    /// <summary>How far from its player a client may have a drop spawned, in blocks. Whoever has moved on since then finds it where they are.</summary>
    const float MaxDropDistance = 20;

    const float MaxTakeDelay = 10;

    /// <summary>Limits <see cref="PeerState.UnconfirmedPickUps"/>. Nobody picks up more within a few seconds.</summary>
    const int MaxUnconfirmedPickUps = 256;

    /// <summary>On a guest: how many pick-ups this master has granted it.</summary>
    int receivedPickUps;

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent)]
    internal static partial void RPC_ServerSpawnDropEntity(Runner? runner, Vector3 position, DropStack stack, [InRange(-MaxTakeDelay, MaxTakeDelay)] float takeDelay);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent)]
    internal static partial void RPC_RequestPickUp(Runner? runner, NetworkObject? drop);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Frequent)]
    private static partial void RPC_GrantPickUp(Runner? runner, PlayerRef target, DropStack stack);

    /// <summary>Master only. If the guest leaves before the stack has arrived, it lies on the ground again.</summary>
    internal static void GrantPickUp(PlayerRef guest, DropStack stack, LostItemEvent drop)
    {
        RPC_GrantPickUp(CurrentRunner, guest, stack);
        // There, guests keep their records themselves.
        if (SessionManager.IsGlobalOnlineWorld)
            return;
        var peer = Instance!.GetPeer(guest);
        peer.UnconfirmedPickUps.Enqueue(drop);
        ConfirmPickUps(peer, peer.ConfirmedPickUps + peer.UnconfirmedPickUps.Count - MaxUnconfirmedPickUps);
    }

    /// <summary>Master only: what guests have picked up and their records don't contain yet.</summary>
    internal static IEnumerable<LostItemEvent> UnconfirmedPickUps => Instance?.peers.Values.SelectMany(static peer => peer.UnconfirmedPickUps) ?? [];

    static void ConfirmPickUps(PeerState peer, int count)
    {
        while (peer.ConfirmedPickUps < count && peer.UnconfirmedPickUps.TryDequeue(out _))
            peer.ConfirmedPickUps++;
    }

    static void OnRPC_ServerSpawnDropEntity(Vector3 position, DropStack stack, float takeDelay, CallInfo call)
    {
        if (PlayerEntity.GetPlayerByRef(call.Sender) is { KnownPosition: not null } thrower && AcceptDrop(call, stack) is not null)
            DropEntity.SpawnOnMaster(stack, LimitDropPosition(thrower, position), takeDelay, source: GetAddress(call));
    }

    /// <summary>Where a guest can let something appear. The dead may lie far below the place where their body was.</summary>
    static Vector3 LimitDropPosition(PlayerEntity thrower, Vector3 position) =>
        thrower.KnownPosition is not { } known || thrower.CanReach(position, MaxDropDistance) ? position : known;

    static void OnRPC_RequestPickUp(NetworkObject? drop, CallInfo call) => drop.OrNull()?.Get<DropEntity>()?.TryGrant(call.Sender);

    static void OnRPC_GrantPickUp(DropStack stack)
    {
        if (Instance is { } hub)
            hub.receivedPickUps++;
        if (stack.ToSlot() is not { } slot || Game.LocalPlayer.Instance is not { } player)
            return;
        if (player.Entity.stateData.IsDead)
            SendPlayerDrop(slot);
        else
            player.PickUpBlock(slot);
        player.isMasterRecordOutdated = true;
    }
}
