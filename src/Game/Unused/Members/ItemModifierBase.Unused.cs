/*
 * Answers item queries by delegating to baseItem, which must be set before any of these calls,
 * because the null-forgiving operator checks nothing at run time. SetDrop is forwarded too, so it
 * acts on the base item and not on the modifier.
 */
namespace Tamberlyn.Game;

public abstract partial class ItemModifierBase
{
    public int GetID() => baseItem!.GetID();

    public string GetTitle() => baseItem!.GetTitle();

    public Sprite? GetIcon() => baseItem!.GetIcon();

    public int GetStack() => baseItem!.GetStack();

    public BaseData.DataType GetDataType() => baseItem!.GetDataType();

    public int GetMaxDurability() => baseItem!.GetMaxDurability();

    public Template? GetPrefab() => baseItem!.GetPrefab();

    public ItemType GetItemType() => baseItem!.GetItemType();

    public InventoryCategory GetItemCategory() => baseItem!.GetItemCategory();

    public ItemData? GetDrop() => baseItem!.GetDrop();

    public void SetDrop(ItemData? newDrop) => baseItem!.SetDrop(newDrop);

    public Texture2D? GetTexture() => baseItem!.GetTexture();
}
