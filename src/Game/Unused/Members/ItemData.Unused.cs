/*
 * Overwrites single fields of an item definition without validating the value. The title setter
 * replaces the whole localization object, so only the English text is carried over.
 */
namespace Tamberlyn.Game;

public abstract partial class ItemData
{
    public void SetID(int newId) => id = newId;

    public void SetLocalizeTitle(string value) => localizeTitle = new LocalizationString { en = value };

    public void SetStack(int value) => stack = value;

    public void SetItemType(ItemType itemType) => type = itemType;

    public void SetInventoryCategory(InventoryCategory inventoryCategory) => category = inventoryCategory;
}
