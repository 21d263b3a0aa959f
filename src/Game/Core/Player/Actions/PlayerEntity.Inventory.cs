namespace Tamberlyn.Game;

/// <summary>What the local player carries, and how items leave and enter the containers. On remote copies the containers stay empty.</summary>
public sealed partial class PlayerEntity
{
    const float ThrowDistance = 2;
    const float PickUpDistance = 1.5f;
    const float DropTakeDelay = 1;

    public Inventory Inventory { get; } = new();

    public Equipment Equipment { get; } = new();

    public QuickBar QuickBar { get; } = new();

    /// <summary>The selected quickbar slot; null if it is empty.</summary>
    public Slot? HandSlot => playerInterface.OrNull()?.quickbarView?.GetActiveEntry()?.slot;

    public BaseData? HandData => HandSlot?.baseData;

    /// <summary>Adds the slot to the quickbar or else the inventory. Returns false if neither has room.</summary>
    public bool TryAddSlot(Slot slot) => QuickBar.TryAdd(slot) || Inventory.TryAdd(slot);

    public void LoadInventory(PlayerSave save)
    {
        QuickBar.Load(save.quickbar ?? []);
        Equipment.Load(save.equipment ?? []);
        Inventory.Load(save.inventory ?? []);
        LoadPotionEffects(save.potionEffects ?? []);
    }

    void InitInventory()
    {
        Equipment.Changed += UpdateArmor;
        foreach (var data in configData.quickbar)
            TryAddSlot(SlotProvider.Create(data, 1));
        foreach (var entry in GameDataBase.Instance.startupInventory)
            if (entry.data is not null)
                TryAddSlot(SlotProvider.Create(entry.data, entry.count));
    }

    internal void UpdateArmor() => stateData.armor = Equipment.GetAllDefense() + GetEffectValue(ItemPotionData.PotionType.Defence);

    /// <summary>Drops the held stack in front of the player when the key is pressed.</summary>
    void ThrowObject()
    {
        if (!Keys.Instance.drop.IsDown || !AcceptsInput || WorldEntity.Instance is not { modeData.noDrop: false } || HandSlot is not { } slot)
            return;
        var position = Transform.Position + Transform.Forward * ThrowDistance;
        if (BlockUtil.IsOutsideWorld(Vector3Int.CellOf(position)))
            return;
        if (NetworkManager.IsMasterClient)
            DropEntity.Spawn(slot, position, takeDelay: -1, isRandom: true);
        else
            NetworkManager.SendPlayerDrop(slot);
        playerInterface!.quickbarView!.GetActiveEntry()!.Set(null);
    }

    void DropItemsOnDeath()
    {
        if (isGodMode || NetworkManager.Instance is null || WorldEntity.Instance is not { modeData: { noPlayerDieDrop: false } mode })
            return;
        Slot[] slots = mode.noDrop ? [] : [.. Inventory.Stacks, .. Equipment.Stacks, .. QuickBar.Stacks];
        if (NetworkManager.IsMasterClient)
            Array.ForEach(slots, slot => DropEntity.Spawn(slot, Transform.Position, DropTakeDelay, isRandom: true));
        else
            NetworkManager.SendPlayerDrops(slots);
        Inventory.ClearAll();
        Equipment.ClearAll();
        QuickBar.ClearAll();
    }

    /// <summary>Picks up the drops within reach that fit into the containers.</summary>
    void TryPickUp()
    {
        if (isNetDied)
            return;
        // Backwards, because the master despawns a taken drop at once.
        for (var i = DropEntity.All.Count - 1; i >= 0; i--)
            if (DropEntity.All[i] is { CanBeTaken: true } drop && Vector3.Distance(drop.Position, Transform.Position) <= PickUpDistance
                && drop.Stack.ToSlot() is { } slot && TryAddSlot(slot))
            {
                drop.Take();
                Audio_PickUp();
            }
    }
}
