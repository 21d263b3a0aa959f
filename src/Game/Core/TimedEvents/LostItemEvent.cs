namespace Tamberlyn.Game;

/// <summary>Puts back a stack that lay where a player had died when the world was saved. Drops themselves are not saved.</summary>
[Serializable]
public sealed class LostItemEvent : TimedEvent
{
    public Vector3 position;

    // A DropStack.
    public int id;
    public int count;
    public int durability;
    public int enchantment;

    /// <summary>Whether the host had died there and not been back.</summary>
    public bool isOnHostsMap;

    public LostItemEvent(Vector3 position, DropStack stack, bool isOnHostsMap) =>
        (this.position, id, count, durability, enchantment, this.isOnHostsMap, weight) = (position, stack.Id, stack.Count, stack.Durability, stack.Enchantment, isOnHostsMap, 1);

    DropStack Stack => new(id, count, durability, enchantment);

    public override void Execute()
    {
        DropEntity.SpawnOnMaster(Stack, position, takeDelay: 0, isFromDeath: true);
        if (isOnHostsMap && LocalPlayer.Instance is { } host)
            host.LostItemsPosition = position;
    }

    internal override TimedEvent? Rebuild() =>
        !float.IsFinite(position.LengthSquared()) || BlockUtil.IsOutsideWorld(Vector3Int.CellOf(position)) || Stack.ToSlot() is null ? null : new LostItemEvent(position, Stack, isOnHostsMap);
}
