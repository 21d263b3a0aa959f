/*
 * Shares held items among all peers and collects view distances on the master. A peer announces
 * its own hand to the others, or asks them for theirs and gets one reply from each that has a
 * player; both paths end in the same handler. View distances are pulled: the master asks a player,
 * and the client answers with its setting. The request flags in PeerState limit how often a peer
 * is answered or heard.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>What a player's networked state does not carry: the held item and the view distance.</summary>
public sealed partial class NetworkManager
{
    /// <summary>The block or item with this id, or null.</summary>
    public static BaseData? GetDataById(int id) => id >= ItemDataBase.FirstId || id >= 0 && BlockChange.IsPlaceable(id) ? GameDataBase.GetDataById(id) : null;

    public static void SendHandPlayerEvent(int handItemId, bool isEnchanted) => RPC_RecieveHandPlayerResponseEvent(CurrentRunner, handItemId, isEnchanted);

    /// <summary>Asks the other players what they hold.</summary>
    public static void SendHandPlayersRequestEvent() => RPC_RecieveHandPlayersRequestEvent(CurrentRunner);

    /// <summary>Does nothing unless this peer is the master.</summary>
    public static void RequestViewDistance(PlayerRef player)
    {
        if (!IsMasterClient)
            return;
        // Reopens this one request and leaves the other flags set. It has to come before the call,
        // because the handler drops an answer while the flag is still set from an earlier one.
        Instance!.GetPeer(player).AnsweredRequests &= ~PeerRequests.ViewDistance;
        RPC_SendViewDistance(CurrentRunner, player);
    }

    /// <summary>
    /// Carries no player reference: receivers take the holder from the call's sender, so a peer can
    /// change only its own hand.
    /// </summary>
    [RemoteCall(To.Others, From = From.Anyone, Rate = Rate.Frequent)]
    public static partial void RPC_RecieveHandPlayerResponseEvent(Runner? runner, int itemInHandId, bool isEnchanted);

    [RemoteCall(To.Others, From = From.Anyone, Rate = Rate.Rare)]
    public static partial void RPC_RecieveHandPlayersRequestEvent(Runner? runner);

    [RemoteCall(To.Player, From = From.Anyone, Rate = Rate.Frequent)]
    public static partial void RPC_RecieveHandPlayersResponseEvent(Runner? runner, PlayerRef target, int itemInHandId, bool isEnchanted);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_SendViewDistance(Runner? runner, PlayerRef target);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_RecieveViewDistance(Runner? runner, int viewDistance);

    /// <summary>
    /// Has no effect while the sender has no player object here.
    /// </summary>
    static void OnRPC_RecieveHandPlayerResponseEvent(int itemInHandId, bool isEnchanted, CallInfo call) =>
        PlayerEntity.GetPlayerByRef(call.Sender)?.SetClientObjectInHand(itemInHandId, isEnchanted);

    static void OnRPC_RecieveHandPlayersResponseEvent(int itemInHandId, bool isEnchanted, CallInfo call) =>
        OnRPC_RecieveHandPlayerResponseEvent(itemInHandId, isEnchanted, call);

    /// <summary>A peer that is still loading does not answer: it tells everyone what it holds when its player spawns.</summary>
    static void OnRPC_RecieveHandPlayersRequestEvent(CallInfo call)
    {
        // The player is checked first, so a request that arrives during loading does not use up
        // the sender's single answer.
        if (PlayerEntity.Instance is { hand: { Id: var id, IsEnchanted: var isEnchanted } } && IsFirstRequest(call, PeerRequests.Hand))
            RPC_RecieveHandPlayersResponseEvent(call.Runner, call.Sender, id, isEnchanted);
    }

    static void OnRPC_SendViewDistance(CallInfo call)
    {
        // The master, and a peer without a hub, send nothing back.
        if (IsClient)
            RPC_RecieveViewDistance(call.Runner, (int)SettingsManager.ViewDistance);
    }

    static void OnRPC_RecieveViewDistance(int viewDistance, CallInfo call)
    {
        // An answer without a player object leaves the request open, since the flag is set only in
        // the next branch. Accepted values are clamped, so 0 or a negative number becomes 1.
        if (PlayerEntity.GetPlayerByRef(call.Sender) is not { } player)
            Log.Info("Tag object not initialized!");
        else if (IsFirstRequest(call, PeerRequests.ViewDistance))
            player.Master_UpdateViewDistance(Math.Clamp(viewDistance, 1, (int)ChunkSphere.MaxObservedRadius));
    }
}
