namespace Tamberlyn.Game;

/// <summary>
/// A texture pack: textures for all blocks, indexed by id. A built-in pack is a folder in assets/Textures/Packs with files named like
/// those in assets/Textures/Blocks; missing files fall back to the default textures.
/// </summary>
public sealed class BlockTextureDataBase : EngineObject
{
    const string AssetFolder = "DataBase/Textures/";
    const string DefaultFolder = "Textures/Blocks/";
    const string PackFolder = "Textures/Packs/";

    public BlockTexture?[] blocks = [];

    string textureFolder = DefaultFolder;

    /// <summary>Registers each built-in pack with <see cref="Assets"/>.</summary>
    public static void Register()
    {
        Register(BlockTextureManager.DEFAULT_TEXTURE_PACK_NAME, DefaultFolder);
        var packs = new DirectoryInfo(Path.Combine(Assets.Root, PackFolder));
        foreach (var pack in packs.Exists ? packs.GetDirectories() : [])
            Register(pack.Name, $"{PackFolder}{pack.Name}/");
    }

    /// <summary>The pack with that name, or null. Only registered packs resolve, so untrusted names are safe.</summary>
    public static BlockTextureDataBase? Load(string name) => Assets.Load<BlockTextureDataBase>(AssetFolder + name);

    /// <summary>Authoring helper: writes the manifest that accompanies the archive of a downloadable pack.</summary>
    public void GenerateManifest()
    {
        var manifest = new BlockTextureManifest { blocks = Array.ConvertAll(blocks, CreateManifestEntry) };
        var file = $"{App.PersistentPath}/{Name}.manifest";
        File.WriteAllBytes(file, BinarySerializer.Serialize(manifest));
        Log.Info($"Manifest generated at {file}");
    }

    /// <summary>Authoring helper: warns unless all textures are square and of the same size.</summary>
    public void CheckForWidthHeight()
    {
        var size = 0;
        for (var i = 0; i < blocks.Length; i++)
            foreach (var texture in blocks[i]?.AllTextures ?? [])
            {
                if (texture is null)
                    continue;
                if (texture.Width != texture.Height)
                    Log.Warning($"Block at index {i} has wrong size");
                else if (size == 0)
                    size = texture.Width;
                else if (texture.Width != size)
                    Log.Warning($"Block at index {i} has wrong dimension, should be the same as others {size}x{size}");
            }
    }

    /// <summary>The pack's texture with the same name, or else the default texture.</summary>
    internal Texture2D GetReplacement(Texture2D texture) =>
        Assets.Load<Texture2D>(textureFolder + texture.Name) ?? Assets.Load<Texture2D>(DefaultFolder + texture.Name) ?? texture;

    /// <summary>Authoring helper: loads the textures from another folder; missing ones become null.</summary>
    internal void Import(string folder) => Fill(texture => Assets.Load<Texture2D>(folder + texture.Name));

    static void Register(string name, string folder) => Assets.Register(AssetFolder + name, () =>
    {
        var pack = new BlockTextureDataBase { textureFolder = folder };
        pack.Fill(pack.GetReplacement);
        return pack;
    });

    void Fill(Func<Texture2D, Texture2D?> selector) => blocks = Array.ConvertAll(BlockDataBase.blockDb, block => block?.defaultTextures.Map(selector));

    BlockTextureEntry CreateManifestEntry(BlockTexture? block)
    {
        return new BlockTextureEntry
        {
            singleSide = PathOf(block?.singleSide),
            singleBottom = PathOf(block?.singleBottom),
            singleTop = PathOf(block?.singleTop),
            singleLeft = PathOf(block?.singleLeft),
            singleRight = PathOf(block?.singleRight),
            singleFront = PathOf(block?.singleFront),
            singleBack = PathOf(block?.singleBack),
        };

        string? PathOf(Texture2D? texture) => texture is null ? null : $"{Name}/{texture.Name}.png";
    }
}
