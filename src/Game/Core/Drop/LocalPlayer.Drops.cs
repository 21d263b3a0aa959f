namespace Tamberlyn.Game;

/// <summary>Throwing items away, losing them by dying, and picking them up.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>The cylinder around the player's feet in which drops are picked up, in blocks. It reaches one step down and one up.</summary>
    const float PickUpRadius = 1.4f, PickUpHalfHeight = 1.2f;

    /// <summary>How long before the change of master a death may have been that the old master has not heard of.</summary>
    const float MaxSecondsUnheard = 15;

    /// <summary>What the last death has cost; empty once some of it has been picked up.</summary>
    (Slot[] Stacks, Vector3 Position, double Time) lastLoss = ([], default, 0);

    /// <summary>Where the local player has lost items by dying and some still lie, oldest first. At most <see cref="DeathSave.MaxCount"/>.</summary>
    public Vector3[] LostItemsPositions => [.. LostItemSlots.DeathPositions.Where(static death => DropEntity.All.Any(drop => drop.IsFromDeath && LostItemSlots.IsNear(death, drop.Location)))];

    internal LostItemSlots LostItemSlots => field ??= new(QuickBar, Equipment, Inventory);

    /// <summary>Drops the held stack in front of the player when the key is pressed.</summary>
    void ThrowObject()
    {
        if (!Keys.Instance.drop.IsDown || !AcceptsInput || WorldEntity.Instance is not { modeData.noDrop: false } || HandSlot is not { } slot)
            return;
        DropEntity.Spawn(slot, Entity.ThrowPosition, PlayerEntity.ThrowTakeDelay, isRandom: true);
        QuickBar.Remove(slot, slot.count);
    }

    void DropItemsOnDeath()
    {
        if (Entity.isGodMode || NetworkManager.Instance is null || WorldEntity.Instance is not { modeData: { noPlayerDieDrop: false } mode })
            return;
        // They are picked up in this order. Armor comes before the inventory's stacks, because no drop is picked up while the inventory is full.
        Slot[] slots = mode.noDrop ? [] : [.. QuickBar.Stacks, .. Equipment.Stacks, .. Inventory.Stacks];
        var position = Entity.DeathDropPosition;
        if (slots.Length > 0)
            LostItemSlots.RememberDeath(position);
        lastLoss = (slots, position, Time.RealTimeSeconds);
        DropLastLoss();
        Inventory.ClearAll();
        Equipment.ClearAll();
        QuickBar.ClearAll();
    }

    void DropLastLoss()
    {
        if (NetworkManager.IsMasterClient)
            Array.ForEach(lastLoss.Stacks, stack => PlayerEntity.SpawnDrop(stack, lastLoss.Position, PlayerEntity.ThrowTakeDelay, Entity.GetPlayer()));
        else
            NetworkManager.SendPlayerDrops(lastLoss.Stacks);
    }

    /// <summary>Drops the things again if none of them lies there. Call it when a new master is ready.</summary>
    internal void RepeatLastLoss()
    {
        if (Time.RealTimeSeconds < lastLoss.Time + MaxSecondsUnheard && !DropEntity.All.Any(drop => drop.IsFromDeath && LostItemSlots.IsNear(lastLoss.Position, drop.Location)))
            DropLastLoss();
    }

    /// <summary>Picks up the drops within reach that fit into the containers.</summary>
    void TryPickUp()
    {
        var (drops, feet) = (DropEntity.All, Entity.Transform.Position);
        var pendingCount = 0;
        for (var i = 0; i < drops.Count; i++)
            if (drops[i].isPickUpRequested)
                pendingCount++;
        for (var i = 0; i < drops.Count; i++)
        {
            var drop = drops[i];
            var offset = drop.Location - feet;
            if (offset.X * offset.X + offset.Z * offset.Z > PickUpRadius * PickUpRadius || Math.Abs(offset.Y) > PickUpHalfHeight)
                continue;
            // Each unanswered request may need an empty slot of its own.
            if (pendingCount > 0 && pendingCount >= Inventory.GetFreeCount() + QuickBar.GetFreeCount())
                return;
            if (!drop.TriggerAction(Entity))
                continue;
            if (drop.IsFromDeath)
                lastLoss.Stacks = [];
            if (drop.isPickUpRequested)
                pendingCount++;
            // The master despawns a taken drop at once.
            if (i == drops.Count || drops[i] != drop)
                i--;
        }
    }
}
