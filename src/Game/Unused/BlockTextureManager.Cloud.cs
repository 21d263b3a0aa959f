using System.Text;

namespace Tamberlyn.Game;

public sealed partial class BlockTextureManager
{
    static readonly string[] faceNames =
    [
        nameof(BlockTexture.singleSide), nameof(BlockTexture.singleBottom), nameof(BlockTexture.singleTop), nameof(BlockTexture.singleLeft),
        nameof(BlockTexture.singleRight), nameof(BlockTexture.singleFront), nameof(BlockTexture.singleBack),
    ];

    /// <summary>Whether to log the textures that a downloaded pack lacks.</summary>
    public static bool logSpaces;

    /// <summary>Downloads a pack, or loads it from the local cache, and applies it.</summary>
    public static async Task SetBlockDataBaseFromCloud(string name)
    {
        var loader = new CloudTexturePackLoader();
        loader.DatabaseReady += () => ProceedDatabase(loader);
        var menu = LoadingMenu.Existing;
        menu.OrNull()?.AddWaitAction(WaitRequest);
        try
        {
            await loader.SetBlockDataBase(name);
        }
        finally
        {
            menu.OrNull()?.RemoveWaitAction(WaitRequest);
            menu.OrNull()?.WaitToHide();
        }
    }

    /// <summary>Applies the loader's pack. Blocks missing from its manifest keep their textures.</summary>
    public static void ProceedDatabase(CloudTexturePackLoader loader)
    {
        var missing = new StringBuilder("Missing textures:");
        var pack = new BlockTextureDataBase { blocks = new BlockTexture?[BlockDataBase.blockDb.Length] };
        for (var id = 0; id < pack.blocks.Length; id++)
        {
            if (BlockDataBase.Get(id) is not { } block)
                continue;
            if (loader.Manifest is not { } manifest)
                Log.Info("Manifest is null");
            else if (manifest.blocks.ElementAtOrDefault(id) is not { } entry)
                Log.Info("Manifest block is null");
            else
                pack.blocks[id] = GetBlockTextures(loader, entry, block, missing);
        }
        if (logSpaces)
            Log.Info(missing.ToString());
        ApplyPack(pack);
        TexturesApplied?.Invoke();
    }

    static BlockTexture GetBlockTextures(CloudTexturePackLoader loader, BlockTextureEntry entry, BlockData block, StringBuilder missing)
    {
        var textures = new BlockTexture
        {
            singleSide = loader.GetTextureByName(entry.singleSide),
            singleBottom = loader.GetTextureByName(entry.singleBottom),
            singleTop = loader.GetTextureByName(entry.singleTop),
            singleLeft = loader.GetTextureByName(entry.singleLeft),
            singleRight = loader.GetTextureByName(entry.singleRight),
            singleFront = loader.GetTextureByName(entry.singleFront),
            singleBack = loader.GetTextureByName(entry.singleBack),
        };
        if (logSpaces)
            foreach (var (face, (current, replacement)) in faceNames.Zip(BlockTexture.FromBlock(block).AllTextures.Zip(textures.AllTextures)))
                if (current is not null && replacement is null)
                    missing.Append($"\nMissing texture/link for {block.Name} {face}");
        return textures;
    }
}
