namespace Tamberlyn.Game;

/// <summary>
/// The contents of a chest while a player has it open. The static members are the chest service: the master owns the records in
/// <see cref="WorldEntity.chestSaveDictionary"/>, and every peer keeps a copy.
/// </summary>
public sealed partial class ChestInteractEntity(ChestSave save)
{
    public const int SlotCount = Inventory.DefaultSlotCount;

    public readonly Vector3Int position = new(save.positionX, save.positionY, save.positionZ);
    public readonly Inventory inventory = new(save.inventory);

    /// <summary>When its user was last near enough. Master only.</summary>
    float lastReachTime = Time.Now;

    bool IsLeftBehind => Time.Now - lastReachTime > MaxCloseDelay;

    /// <summary>Whose change (<see cref="DropEntity.CurrentSource"/>) has broken the block while a client had the chest open. It spills when that client has returned the contents.</summary>
    long? breaker;

    /// <summary>Removes the stored contents of the chest at this position.</summary>
    public static bool TryRemoveChestSave(Vector3Int pos) => WorldEntity.Instance?.chestSaveDictionary.Remove(pos) ?? false;

    /// <summary>Master only: spills the contents of a chest whose block is gone, and closes its window.</summary>
    public static void TryDrop(Vector3Int pos)
    {
        if (Current?.position == pos)
            TryClose();
        // A client may be moving items right now, so only its last message tells what is left.
        if (FindOpenChest(pos) is { } open)
            open.breaker = DropEntity.CurrentSource;
        else
            GetInteractEntity(pos).SpawnDropFromChest();
        TryRemoveNatureChest(pos);
        NetworkManager.RPC_RemoveChestData(NetworkManager.Instance?.Runner, pos);
    }

    /// <summary>Runs on every peer when the master has removed a chest.</summary>
    public static void OnRemoved(Vector3Int pos)
    {
        TryRemoveChestSave(pos);
        if (Current?.position == pos)
            TryClose();
    }

    /// <summary>The record has no slots if all are empty.</summary>
    public ChestSave ToRecord() => new(position, inventory.IsEmpty() ? null : inventory.Save());

    /// <summary>Master only: a new working copy of the stored record, or else of the generated loot, or else an empty chest.</summary>
    static ChestInteractEntity GetInteractEntity(Vector3Int pos) =>
        new(WorldEntity.Instance?.chestSaveDictionary.GetValueOrDefault(pos) ?? natureChests.GetValueOrDefault(pos) ?? new ChestSave(pos));

    /// <summary>Master only: stores the contents on every peer.</summary>
    void Save()
    {
        if (breaker is null)
            NetworkManager.RPC_AddChestData(NetworkManager.Instance?.Runner, position, NetworkManager.Ser(ToRecord().inventory));
    }

    void SpawnDropFromChest()
    {
        foreach (var slot in inventory.Stacks)
            PlayerEntity.SpawnDrop(slot, position, PlayerEntity.ThrowTakeDelay, source: breaker ?? DropEntity.CurrentSource);
    }
}
