namespace Tamberlyn.Game;

/// <summary>Registers the block and item databases and related assets with <see cref="Assets"/>.</summary>
public static class BlockAssets
{
    public static void Register()
    {
        Assets.Register("DataBase/BlockDataBase", LoadBlocks);
        Assets.Register("DataBase/ItemDataBase", LoadItems);
        Assets.Register("Textures/Blocks/Decor", DecorAtlas.CreateTexture);
        Assets.Register("DataBase/MaterialDataBase", static () => new MaterialDataBase());
        BlockTextureDataBase.Register();
        BurstTemplates.Register();
        Assets.RegisterLoader(path => BoxModel.Load(path) is { } model ? DecorAtlas.CreateMesh(model) : null);
    }

    static BlockDataBase LoadBlocks()
    {
        var registry = new BlockDataBase();
        var library = DefinitionLibrary.Instance;
        foreach (var (field, ids) in BlockDataBase.BlockFields)
        {
            if (library.FindBlock(field.Name) is not { } block)
            {
                Log.Error($"assets/DataBase/Blocks has no block '{field.Name}'");
                block = new BlockData { Name = field.Name, title = field.Name };
            }
            // If a block has several ids the last one wins, as in BlockMaterialSet. The extra table slot at MAX_BLOCK_ID is not a valid id.
            block.id = ids.LastOrDefault(id => id < BlockDataBase.MAX_BLOCK_ID);
            field.SetValue(registry, block);
        }
        registry.halfBlocks = [.. library.Blocks.Where(block => block.isHalfBlock)];
        return registry;
    }

    static ItemDataBase LoadItems()
    {
        var registry = new ItemDataBase();
        var library = DefinitionLibrary.Instance;
        foreach (var (field, id) in ItemDataBase.ItemFields)
        {
            var item = library.FindItem(field.Name)!;
            item.id = id - ItemDataBase.FirstId;
            field.SetValue(registry, item);
        }
        registry.itemModifiers = InventoryAssets.LoadModifiers();
        return registry;
    }
}
