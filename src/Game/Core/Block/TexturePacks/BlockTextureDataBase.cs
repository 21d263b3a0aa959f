namespace Tamberlyn.Game;

/// <summary>
/// A texture pack: pictures for all blocks, by id. A pack that comes with the game is a folder below assets/Textures/Packs with pictures
/// named like those of assets/Textures/Blocks; what it leaves out looks as always.
/// </summary>
public sealed class BlockTextureDataBase : EngineObject
{
    const string AssetFolder = "DataBase/Textures/";
    const string UsualFolder = "Textures/Blocks/";
    const string PackFolder = "Textures/Packs/";

    public BlockTexture?[] blocks = [];

    string pictureFolder = UsualFolder;

    /// <summary>Puts each pack under its asset path.</summary>
    public static void Register()
    {
        Register(BlockTextureManager.DEFAULT_TEXTURE_PACK_NAME, UsualFolder);
        var packs = new DirectoryInfo(Path.Combine(Assets.Root, PackFolder));
        foreach (var pack in packs.Exists ? packs.GetDirectories() : [])
            Register(pack.Name, $"{PackFolder}{pack.Name}/");
    }

    /// <summary>The pack of that name, or null. Only names of packs lead anywhere, whoever sends them.</summary>
    public static BlockTextureDataBase? Load(string name) => Assets.Load<BlockTextureDataBase>(AssetFolder + name);

    /// <summary>For authors: writes the list that goes beside the archive of this pack when it is offered for download.</summary>
    public void GenerateManifest()
    {
        var manifest = new BlockTextureManifest { blocks = Array.ConvertAll(blocks, List) };
        var file = $"{App.PersistentPath}/{Name}.manifest";
        File.WriteAllBytes(file, BinarySerializer.Serialize(manifest));
        Log.Info($"Manifest generated at {file}");
    }

    /// <summary>For authors: all pictures of a pack have to be squares of one size.</summary>
    public void CheckForWidthHeight()
    {
        var size = 0;
        for (var i = 0; i < blocks.Length; i++)
            foreach (var picture in blocks[i]?.AllTextures ?? [])
            {
                if (picture is null)
                    continue;
                if (picture.Width != picture.Height)
                    Log.Warning($"Block at index {i} has wrong size");
                else if (size == 0)
                    size = picture.Width;
                else if (picture.Width != size)
                    Log.Warning($"Block at index {i} has wrong dimension, should be the same as others {size}x{size}");
            }
    }

    /// <summary>The pack's picture of the same name, else the usual one.</summary>
    internal Texture2D Restyle(Texture2D picture) =>
        Assets.Load<Texture2D>(pictureFolder + picture.Name) ?? Assets.Load<Texture2D>(UsualFolder + picture.Name) ?? picture;

    /// <summary>For authors: takes the pictures of another folder, and none for what it lacks.</summary>
    internal void Import(string folder) => Fill(picture => Assets.Load<Texture2D>(folder + picture.Name));

    static void Register(string name, string folder) => Assets.Register(AssetFolder + name, () =>
    {
        var pack = new BlockTextureDataBase { pictureFolder = folder };
        pack.Fill(pack.Restyle);
        return pack;
    });

    void Fill(Func<Texture2D, Texture2D?> find) => blocks = Array.ConvertAll(BlockDataBase.blockDb, block => block?.pictures.With(find));

    BlockTextureEntry List(BlockTexture? block)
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

        string? PathOf(Texture2D? picture) => picture is null ? null : $"{Name}/{picture.Name}.png";
    }
}
