namespace Tamberlyn.World;

/// <summary>Base class of block and item definitions, so that slots, drops, recipes and shops can hold either.</summary>
public abstract class BaseData : EngineObject
{
    public enum DataType { Block = 0, Item = 1 }

    public abstract int GetID();
    public abstract string GetTitle();
    public abstract string GetTranslatedTitle();
    public abstract string GetTranslatedDescription();
    public abstract string GetTranslatedDescription(int enchantment);
    public abstract Sprite? GetIcon();

    /// <summary>Maximum stack size of an inventory slot.</summary>
    public abstract int GetStack();

    public abstract DataType GetDataType();

    /// <summary>Durability of a new instance; 0 if it does not wear out.</summary>
    public abstract int GetMaxDurability();

    public abstract int GetMaterial();

    /// <summary>The definition to use in place of this one.</summary>
    public abstract BaseData GetBase();

    public abstract Currency GetCurrency();
    public abstract InventoryCategory GetInventoryCategory();
    public abstract bool IsHideInInventory();
}
