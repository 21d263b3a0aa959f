namespace Tamberlyn.Game;

/// <summary>Extra behavior that <see cref="ItemDataBase"/> attaches to an item.</summary>
public abstract class ItemModifierBase : EngineObject
{
    public ItemData? baseItem;

    public ItemData? GetBaseItem() => baseItem;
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

/// <summary>An empty container and what it can be filled with.</summary>
public sealed class ItemEmptyData : ItemModifierBase
{
    public sealed class FilledVariant
    {
        /// <summary>The block it is used on.</summary>
        public BlockData? interactBlockData;

        /// <summary>The filled item that replaces the empty one.</summary>
        public ItemData? outputFilledItem;
        public float fillTime;
    }

    public List<FilledVariant> filled = [];

    public List<FilledVariant> GetAllOutput() => filled;

    public FilledVariant? GetOutput(BlockData? interactedBlockData)
    {
        var variant = filled.Find(entry => entry.interactBlockData == interactedBlockData);
        if (variant?.outputFilledItem is { } output)
            variant.outputFilledItem = ItemDataBase.Get(output.GetID());
        return variant;
    }

    public FilledVariant? GetOutput(byte interactedBlockId) =>
        BlockDataBase.Get(interactedBlockId) is { } block ? GetOutput(block) : null;

    public FilledVariant? GetOutput(ItemData? outputFilledItem) => filled.Find(entry => entry.outputFilledItem == outputFilledItem);
}

/// <summary>A filled container and the item that is left when it is emptied.</summary>
public sealed class ItemFilledData : ItemModifierBase
{
    public ItemData? emptyItem;
    public float emptyTime;

    public ItemData? GetEmpty() => emptyItem is null ? null : ItemDataBase.Get(emptyItem.GetID());
    public float GetEmptyTime() => emptyTime;
}

/// <summary>An item that places a block.</summary>
public sealed class ItemPlaceData : ItemModifierBase
{
    public BlockData? placedBlock;

    public BlockData? GetPlaced() => placedBlock;
}
