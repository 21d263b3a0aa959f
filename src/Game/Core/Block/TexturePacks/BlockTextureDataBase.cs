namespace Tamberlyn.Game;

/// <summary>
/// A texture pack: textures for all blocks, indexed by id. A built-in pack is a folder in assets/Textures/Packs with files named like
/// those in assets/Textures/Blocks; missing files fall back to the default textures.
/// </summary>
public sealed partial class BlockTextureDataBase : EngineObject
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
}
