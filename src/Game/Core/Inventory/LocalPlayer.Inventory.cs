namespace Tamberlyn.Game;

/// <summary>What the player carries.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>True once the containers hold the start-up kit or the saved contents.</summary>
    public bool isInventoryLoaded;

    public Inventory Inventory { get; } = new();

    public Equipment Equipment { get; } = new();

    public QuickBar QuickBar { get; } = new();

    /// <summary>The selected quickbar slot; null if it is empty.</summary>
    public Slot? HandSlot => playerInterface.quickbarView?.GetActiveEntry()?.slot is { baseData: not null } slot ? slot : null;

    public BaseData? HandData => HandSlot?.baseData;

    public IEnumerable<Slot> CarriedStacks => [.. Inventory.Stacks, .. Equipment.Stacks, .. QuickBar.Stacks];

    public bool IsCanAddItem(Slot data) => QuickBar.IsCanAdd(data) || Inventory.IsCanAdd(data);

    /// <summary>Counts empty slots only, without stacking.</summary>
    public bool IsHaveEnoughSpaceInInventory(Slot[] slots) => Inventory.GetFreeCount() + QuickBar.GetFreeCount() >= slots.Length;

    /// <summary>Adds the whole slot to the quickbar or the inventory, or returns false.</summary>
    public bool TryAddSlot(Slot slot)
    {
        if (!IsCanAddItem(slot))
            return false;
        QuickBar.AddWith(Inventory, slot);
        return true;
    }

    /// <summary>Grants rewards or purchases. What does not fit is dropped in front of the player.</summary>
    public void AddToInventory(params Slot[] slots)
    {
        foreach (var slot in slots)
            QuickBar.AddWith(Inventory, slot as SlotItem ?? new SlotItem(slot));
    }

    /// <summary>Adds a slot that the player has picked up or made. If it does not fit, it is dropped in front of the player.</summary>
    public void PickUpBlock(Slot drop)
    {
        Entity.Audio_PickUp();
        if (!LostItemSlots.TryReturn(drop))
        {
            QuickBar.AddWith(Inventory, drop);
            LostItemSlots.MarkPickedUp(drop);
        }
        QuestSystem.RaiseAnyResource();
    }

    public void LoadInventory(PlayerSave save)
    {
        QuickBar.Load(save.quickbar);
        Equipment.Load(save.equipment);
        Inventory.Load(save.inventory);
        LostItemSlots.Load(save.lostItems);
        potionEffects.Load(save.potionEffects ?? []);
    }

    void InitInventory()
    {
        Equipment.Changed += UpdateArmor;
        Equipment.Changed += () => Entity.PublishArmor(Equipment);
        foreach (var container in (ReadOnlySpan<Inventory>)[Inventory, Equipment, QuickBar])
            container.Changed += () => isMasterRecordOutdated = true;
        Inventory.Fill(GameDataBase.Instance.startupInventory);
        if (Entity.IsCreativePlay)
            foreach (var data in Entity.configData.quickbar)
                TryAddSlot(SlotProvider.Create(data, 1));
        isInventoryLoaded = true;
    }

    internal void UpdateArmor() => Entity.stateData.armor = Equipment.GetAllDefense() + itemInHandDefence;
}
