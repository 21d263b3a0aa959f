namespace Tamberlyn.Game;

/// <summary>Extra behavior that <see cref="ItemDataBase"/> attaches to an item.</summary>
public abstract partial class ItemModifierBase : EngineObject
{
    public ItemData? baseItem;

    public ItemData? GetBaseItem() => baseItem;
}

/// <summary>An empty container and what it can be filled with.</summary>
public sealed partial class ItemEmptyData : ItemModifierBase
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

    public FilledVariant? GetOutput(BlockData? interactedBlockData)
    {
        var variant = filled.Find(entry => entry.interactBlockData == interactedBlockData);
        if (variant?.outputFilledItem is { } output)
            variant.outputFilledItem = ItemDataBase.Get(output.GetID());
        return variant;
    }
}

/// <summary>A filled container and the item that is left when it is emptied.</summary>
public sealed partial class ItemFilledData : ItemModifierBase
{
    public ItemData? emptyItem;
    public float emptyTime;

    public ItemData? GetEmpty() => emptyItem is null ? null : ItemDataBase.Get(emptyItem.GetID());
}

/// <summary>An item that places a block.</summary>
public sealed partial class ItemPlaceData : ItemModifierBase
{
    public BlockData? placedBlock;
}
