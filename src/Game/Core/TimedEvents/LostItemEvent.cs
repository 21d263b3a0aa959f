using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Puts back a stack that lay on the ground when the world was saved. Drops themselves are not saved.</summary>
[Serializable]
public sealed class LostItemEvent : TimedEvent
{
    public Vector3 position;

    // A DropStack.
    public int id;
    public int count;
    public int durability;
    public int enchantment;

    /// <summary>It was thrown, mined or the like, not lost by dying. Older saves lack it, and hold only what was lost by dying.</summary>
    public bool isOrdinary;

    /// <summary>How many seconds it had lain there. Older saves lack it.</summary>
    public float age;

    /// <summary>The address of the guest who dropped it, as <see cref="DropEntity"/> counts them. Older saves lack it.</summary>
    public long source;

    public LostItemEvent(Vector3 position, DropStack stack, bool isFromDeath) =>
        (this.position, id, count, durability, enchantment, isOrdinary, weight) = (position, stack.Id, stack.Count, stack.Durability, stack.Enchantment, !isFromDeath, 1);

    DropStack Stack => new(id, count, durability, enchantment);

    public override void Execute() => DropEntity.SpawnOnMaster(Stack, position, takeDelay: 0, lostBy: isOrdinary ? null : PlayerRef.None, age, source);

    internal override TimedEvent? Rebuild() =>
        !float.IsFinite(position.LengthSquared() + age) || BlockUtil.IsOutsideWorld(Vector3Int.CellOf(position)) || Stack.ToSlot() is null ? null : new LostItemEvent(position, Stack, !isOrdinary) { age = age, source = source };
}
