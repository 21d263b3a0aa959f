namespace Tamberlyn.Game;

/// <summary>A slot whose item wears out and can be enchanted.</summary>
public sealed class SlotItem : Slot
{
    public int durability;
    public int enchantment;
}
