/*
 * Connects the definitions to the asset system: Register hands Assets the functions that produce
 * the databases, textures and box model meshes under their paths. LoadBlocks and LoadItems both
 * draw on the one DefinitionLibrary, so their registries refer to the same definition objects.
 */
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
        // Gives null for a path without a box model.
        Assets.RegisterLoader(path => BoxModel.Load(path) is { } model ? DecorAtlas.CreateMesh(model) : null);
    }

    static BlockDataBase LoadBlocks()
    {
        var library = DefinitionLibrary.Instance;
        var registry = new BlockDataBase { blocks = library.BlocksById, halfBlocks = [.. library.Blocks.Where(block => block.isHalfBlock)] };
        // If a block has several ids, the last one is used for new cells.
        foreach (var (id, block) in library.BlocksById)
            block.id = id;
        // Fields are matched by name, so a field called stone gets the block that FindBlock
        // returns for "stone". Renaming either the field or the definition breaks the link.
        foreach (var field in BlockDataBase.BlockFields)
            field.SetValue(registry, library.FindBlock(field.Name));
        return registry;
    }

    static ItemDataBase LoadItems()
    {
        var library = DefinitionLibrary.Instance;
        var registry = new ItemDataBase { items = library.ItemsById, itemModifiers = InventoryAssets.LoadModifiers() };
        // Items are tied to fields by name in the same way as blocks.
        foreach (var field in ItemDataBase.ItemFields)
            field.SetValue(registry, library.FindItem(field.Name));
        return registry;
    }
}
