using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Two players can use an item on the same cell before either sees the other's change: both place a block there, or fill a bucket from the same source.
/// A guest announces such a change, so that the master can refuse it if it comes second, and return the item.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>Call it right before the change that uses up the item.</summary>
    /// <param name="cell">The cell that is changed; the main one of a block that fills several.</param>
    /// <param name="used">The item that the change costs.</param>
    /// <param name="gained">What the player gets in exchange, such as the empty bucket.</param>
    public static void AnnounceItemUse(Vector3Int cell, BaseData used, ItemData? gained = null)
    {
        if (CurrentRunner is { IsMaster: false, HasConnections: true } runner)
            RPC_AnnounceItemUse(runner, cell, (ushort)BlockProvider.Get(cell), used.GetID(), gained?.GetID() ?? 0);
    }

    /// <summary>Whether the player's last use of an item was on this cell and has been refused.</summary>
    internal bool HasRefusedUse(PlayerRef player, Vector3Int cell) => GetPeer(player).ItemUse is { IsRefused: true } use && use.Cell == cell;

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_AnnounceItemUse(Runner? runner, Vector3Int cell, ushort expectedBlock, int usedId, int gainedId);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_ReturnItem(Runner? runner, PlayerRef target, int usedId, int gainedId);

    static void OnRPC_AnnounceItemUse(Vector3Int cell, ushort expectedBlock, int usedId, int gainedId, CallInfo call) =>
        RunInWorldOrder(call, () => Instance?.GetPeer(call.Sender).ItemUse = new ItemUse(cell, expectedBlock, (usedId, gainedId)));

    static void OnRPC_ReturnItem(int usedId, int gainedId)
    {
        if (Game.LocalPlayer.Instance is { Entity.IsCreativePlay: false } player
            && (ItemDataBase.Get(gainedId) is not { } gained || player.QuickBar.Remove(gained, 1) || player.Inventory.Remove(gained, 1)))
            player.Actions.GiveBack(GameDataBase.GetDataById(usedId));
    }

    /// <summary>Whether the change used an item on a cell that another player has changed first.</summary>
    bool IsRefusedUse(PlayerRef sender, BlockChange change)
    {
        if (GetPeer(sender).ItemUse is not { } use)
            return false;
        if (use.TryRefuse(change))
            RPC_ReturnItem(Runner, sender, use.Items.Used, use.Items.Gained);
        return use.TakeRefusal(change.Position);
    }
}
