using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The master lends a chest's contents to one client at a time, receives each change, and sends all peers what it has stored.</summary>
public sealed partial class NetworkManager
{
    /// <summary>In blocks. Generous, because the player's position arrives late.</summary>
    const float MaxChestDistance = 16;

    /// <summary>On a guest: the chest that it has asked for. Others don't open.</summary>
    Vector3Int? requestedChest;

    /// <summary>Packs the slots of a chest for an RPC.</summary>
    public static ulong[] Ser(InventorySave[]? slots) => slots is null ? [] :
        [.. Enumerable.Range(0, ChestInteractEntity.SlotCount).Select(index => (slots.ElementAtOrDefault(index) ?? InventorySave.FromSlot(null)).AsULong())];

    /// <summary>The inverse of <see cref="Ser"/>; null unless there is one word per slot.</summary>
    public static InventorySave[]? Des(ulong[] words) => words.Length == ChestInteractEntity.SlotCount ? Array.ConvertAll(words, InventorySave.FromULong) : null;

    /// <summary>The master answers with the contents, or with the player who has the chest open.</summary>
    public static void SendChestRequestEvent(Vector3Int position)
    {
        if (Instance is { } hub)
            hub.requestedChest = position;
        RPC_RecieveChestRequest(CurrentRunner, position);
    }

    /// <summary>Usually, the next record of the player takes the chest with it. In a global online world, the master keeps only the chest.</summary>
    public static void SendChestChangeEvent(ChestInteractEntity chest)
    {
        if (SessionManager.IsGlobalOnlineWorld)
        {
            RPC_RecieveChestChange(CurrentRunner, chest.position, Ser(chest.ToRecord().inventory));
            return;
        }
        chest.IsUnsent = true;
        Game.LocalPlayer.Instance?.SendRecordSoon();
    }

    public static void SendChestCloseEvent(ChestInteractEntity chest) => RPC_RecieveChestClose(CurrentRunner, chest.position, Ser(chest.ToRecord().inventory));

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    public static partial void RPC_AddChestData(Runner? runner, Vector3Int pos, ulong[] data);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    public static partial void RPC_RemoveChestData(Runner? runner, Vector3Int pos);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_RecieveChestRequest(Runner? runner, Vector3Int position);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_RecieveChestResponse(Runner? runner, PlayerRef target, Vector3Int position, ulong[] slots);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_RefuseChest(Runner? runner, PlayerRef target, PlayerRef user);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action, ReceiversOnly = true)]
    internal static partial void RPC_RecieveChestClose(Runner? runner, Vector3Int position, ulong[] slots);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent, ReceiversOnly = true)]
    internal static partial void RPC_RecieveChestChange(Runner? runner, Vector3Int position, ulong[] slots);

    static void OnRPC_AddChestData(Vector3Int pos, ulong[] data, CallInfo call) => RunInWorldOrder(call, () => WorldEntity.Instance?.StoreChest(pos, Des(data)));

    static void OnRPC_RemoveChestData(Vector3Int pos, CallInfo call) => RunInWorldOrder(call, () => ChestInteractEntity.OnRemoved(pos));

    static void OnRPC_RecieveChestRequest(Vector3Int position, CallInfo call) => RunInWorldOrder(call, () =>
    {
        if (!CanAct(call.Sender, position, MaxChestDistance))
            return;
        if (ChestInteractEntity.TryOpenForClient(position, call.Sender))
            RPC_RecieveChestResponse(call.Runner, call.Sender, position, Ser(WorldEntity.Instance!.chestSaveDictionary.GetValueOrDefault(position)?.inventory));
        else if (ChestInteractEntity.FindUser(position) is { IsNone: false } user && user != call.Sender)
            RPC_RefuseChest(call.Runner, call.Sender, user);
    });

    static void OnRPC_RecieveChestResponse(Vector3Int position, ulong[] slots)
    {
        if (Instance is not { } hub || hub.requestedChest != position)
            return;
        hub.requestedChest = null;
        ChestInteractEntity.OnClientTryOpen(new ChestSave(position, Des(slots)));
    }

    static void OnRPC_RefuseChest(PlayerRef user) => ChestInteractEntity.ShowInUse(user);

    static void OnRPC_RecieveChestChange(Vector3Int position, ulong[] slots, CallInfo call) =>
        RunInWorldOrder(call, () => ChestInteractEntity.TryChangeForClient(new ChestSave(position, Des(slots)), call.Sender));

    static void OnRPC_RecieveChestClose(Vector3Int position, ulong[] slots, CallInfo call) =>
        RunInWorldOrder(call, () => ChestInteractEntity.TryCloseForClient(new ChestSave(position, Des(slots)), call.Sender));
}
