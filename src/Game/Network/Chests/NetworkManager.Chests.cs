using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The master lends a chest's contents to one client at a time, and tells all peers what it has stored.</summary>
public sealed partial class NetworkManager
{
    /// <summary>In blocks. Generous, because the player's position arrives late.</summary>
    const float MaxChestDistance = 16;

    /// <summary>Packs the slots of a chest for an RPC.</summary>
    public static ulong[] Ser(InventorySave[]? slots) => [.. (slots ?? []).Take(ChestInteractEntity.SlotCount).Select(static slot => slot.AsULong())];

    /// <summary>The inverse of <see cref="Ser"/>; null for a chest without slots.</summary>
    public static InventorySave[]? Des(ulong[] words) => words.Length == 0 ? null : [.. words.Take(ChestInteractEntity.SlotCount).Select(InventorySave.FromULong)];

    /// <summary>The master does not answer while another player has the chest open.</summary>
    public static void SendChestRequestEvent(Vector3Int position) => RPC_RecieveChestRequest(CurrentRunner, position);

    public static void SendChestCloseEvent(ChestInteractEntity chestEntity) => RPC_RecieveChestClose(CurrentRunner, chestEntity.Position, Ser(chestEntity.Save().inventory));

    [RemoteCall(To.All, From = From.Master)]
    public static partial void RPC_AddChestData(Runner? runner, Vector3Int pos, ulong[] data);

    [RemoteCall(To.All, From = From.Master)]
    public static partial void RPC_RemoveChestData(Runner? runner, Vector3Int pos);

    [RemoteCall(To.Master, From = From.Anyone, ReceiversOnly = true)]
    private static partial void RPC_RecieveChestRequest(Runner? runner, Vector3Int position);

    [RemoteCall(To.Player, From = From.Master, ReceiversOnly = true)]
    private static partial void RPC_RecieveChestResponse(Runner? runner, PlayerRef target, Vector3Int position, ulong[] slots);

    [RemoteCall(To.Master, From = From.Anyone, ReceiversOnly = true)]
    internal static partial void RPC_RecieveChestClose(Runner? runner, Vector3Int position, ulong[] slots);

    static void OnRPC_AddChestData(Vector3Int pos, ulong[] data, CallInfo call) => RunInWorldOrder(call, () => WorldEntity.Instance?.StoreChest(pos, data));

    static void OnRPC_RemoveChestData(Vector3Int pos, CallInfo call) => RunInWorldOrder(call, () => ChestInteractEntity.TryRemoveChestSave(pos));

    static void OnRPC_RecieveChestRequest(Vector3Int position, CallInfo call) => RunInWorldOrder(call, () =>
    {
        if (IsSenderNear(call, position, MaxChestDistance) && ChestInteractEntity.TryOpenForClient(position, call.Sender))
            RPC_RecieveChestResponse(call.Runner, call.Sender, position, Ser(WorldEntity.Instance!.chestSaveDictionary.GetValueOrDefault(position)?.inventory));
    });

    static void OnRPC_RecieveChestResponse(Vector3Int position, ulong[] slots) => ChestInteractEntity.OnClientTryOpen(new ChestSave(position, Des(slots)));

    static void OnRPC_RecieveChestClose(Vector3Int position, ulong[] slots, CallInfo call) =>
        RunInWorldOrder(call, () => ChestInteractEntity.TryCloseForClient(new ChestSave(position, Des(slots)), call.Sender));
}
