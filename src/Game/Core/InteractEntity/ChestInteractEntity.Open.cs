using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Opening and closing. The master lets one player at a time open a chest; an instance is that player's working copy.</summary>
public sealed partial class ChestInteractEntity
{
    public const int SlotCount = 40;

    /// <summary>The chest that each player has open. Master only.</summary>
    static readonly Dictionary<PlayerRef, Vector3Int> openChests = [];

    ChestInteractEntity(ChestSave save)
    {
        Position = new Vector3Int(save.positionX, save.positionY, save.positionZ);
        for (var i = 0; i < SlotCount; i++)
            Slots[i] = save.inventory?.ElementAtOrDefault(i) ?? InventorySave.FromSlot(null);
    }

    /// <summary>The chest that the local player has open, if any.</summary>
    public static ChestInteractEntity? Current { get; private set; }

    public Vector3Int Position { get; }

    /// <summary>Replace an element instead of changing it: it may be shared with the world's record.</summary>
    public InventorySave[] Slots { get; } = new InventorySave[SlotCount];

    /// <summary>Makes the chest <see cref="Current"/> unless another player has it open. On a client, that happens when the master answers.</summary>
    public static void TryOpen(Vector3Int position)
    {
        TryClose();
        if (NetworkManager.IsClient)
            NetworkManager.SendChestRequestEvent(position);
        else if (NetworkManager.Instance is { } hub && TryOpenForClient(position, hub.LocalPlayer))
            OnClientTryOpen(WorldEntity.Instance!.chestSaveDictionary.GetValueOrDefault(position) ?? new ChestSave(position));
    }

    /// <summary>Stores the contents of <see cref="Current"/> and frees the chest for other players.</summary>
    public static void TryClose()
    {
        if (Current is not { } chest)
            return;
        Current = null;
        if (NetworkManager.IsClient)
            NetworkManager.SendChestCloseEvent(chest);
        else if (NetworkManager.Instance is { } hub)
            TryCloseForClient(chest.Save(), hub.LocalPlayer);
    }

    /// <summary>Master only. Frees any other chest that the player had open.</summary>
    public static bool TryOpenForClient(Vector3Int position, PlayerRef player)
    {
        Release(player);
        if (BlockUtil.IsOutsideWorld(position) || BlockProvider.Get(position) != BlockDataBase.Instance.chest.id || openChests.ContainsValue(position))
            return false;
        openChests[player] = position;
        return true;
    }

    public static void OnClientTryOpen(ChestSave save) => Current = new ChestInteractEntity(save);

    /// <summary>Master only. Ignored unless this player has the chest open.</summary>
    public static void TryCloseForClient(ChestSave save, PlayerRef player)
    {
        if (!openChests.TryGetValue(player, out var position) || position != new Vector3Int(save.positionX, save.positionY, save.positionZ))
            return;
        Release(player);
        NetworkManager.RPC_AddChestData(NetworkManager.Instance?.Runner, position, NetworkManager.Ser(save.inventory));
    }

    /// <summary>Frees the player's open chest without storing anything.</summary>
    public static void Release(PlayerRef player) => openChests.Remove(player);

    /// <summary>Drops the contents of a chest whose block is gone. Master only.</summary>
    public static void TryDrop(Vector3Int blockPos)
    {
        Release(openChests.FirstOrDefault(entry => entry.Value == blockPos).Key);
        if (WorldEntity.Instance?.chestSaveDictionary.GetValueOrDefault(blockPos) is not { } save)
            return;
        foreach (var slot in (save.inventory ?? []).Select(static slot => slot.ToSlot()).OfType<Slot>())
            DropEntity.Spawn(slot, blockPos, takeDelay: -1, isRandom: true);
        NetworkManager.RPC_RemoveChestData(NetworkManager.Instance?.Runner, blockPos);
    }

    /// <summary>The record has no slots if all are empty.</summary>
    public ChestSave Save() => new(Position, Array.TrueForAll(Slots, static slot => slot.thingId == InventorySave.EmptyId) ? null : [.. Slots]);

    [ModuleInitializer]
    internal static void ResetOpenChestsOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        openChests.Clear();
        Current = null;
    };
}
