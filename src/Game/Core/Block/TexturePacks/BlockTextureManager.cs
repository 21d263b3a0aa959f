namespace Tamberlyn.Game;

/// <summary>Applies texture packs to the blocks and stores the player's selected pack.</summary>
public sealed partial class BlockTextureManager : Component
{
    public const string DEFAULT_TEXTURE_PACK_NAME = "Default";
    public const string CURRENT_TEXTURE_PACK_KEY = "CURRENT_TEXTURE_PACK";
    public const string DEFAULT_TEXTURE_ID = "default_texture_pack";

    /// <summary>Authoring only: the pack that <see cref="GetTextureDataBaseFromAtlas"/> fills.</summary>
    public BlockTextureDataBase? dataBase;

    internal static BlockTextureDataBase? appliedPack;

    /// <summary>Raised after a pack is applied.</summary>
    public static event Action? TexturesApplied;

    /// <summary>True once a pack is applied.</summary>
    public static bool Initialized { get; private set; }

    /// <summary>Applies the selected pack and preloads the others in the background, so that switching is instant.</summary>
    public static void Initialize()
    {
        SetTexturePack(GetCurrentTexturePack());
        TaskProxy.Run(static () =>
        {
            foreach (var product in GameDataBase.Instance.textureProductDataList)
                BlockTextureDataBase.Load(product.dataBaseName);
        }).Forget();
    }

    /// <summary>
    /// Applies the named pack; the selected one if the name is empty, and the default one if it is unknown.
    /// The name can come from a world's settings and is untrusted.
    /// </summary>
    public static void SetTexturePack(string? name)
    {
        if (string.IsNullOrEmpty(name))
            name = GetCurrentTexturePack().dataBaseName is { Length: > 0 } selected ? selected : DEFAULT_TEXTURE_PACK_NAME;
        try
        {
            Apply(name);
        }
        catch (Exception error) when (name != DEFAULT_TEXTURE_PACK_NAME)
        {
            Log.Error($"error on applying texturepack {name}: {error.Message}");
            Apply(DEFAULT_TEXTURE_PACK_NAME);
        }
        TexturesApplied?.Invoke();
    }

    public static void SetTexturePack(TextureProductData? product) => SetTexturePack((product ?? GetCurrentTexturePack()).dataBaseName);

    /// <summary>Restores the player's selected pack after a world that overrode it.</summary>
    public static void ReapplyActiveTexturePack() => SetTexturePack(GetCurrentTexturePack());

    /// <summary>The selected product, or the first one if the selection is no longer available.</summary>
    public static TextureProductData GetCurrentTexturePack()
    {
        var products = GameDataBase.Instance.textureProductDataList;
        return products.Find(product => IsUsed(product.id)) ?? products[0];
    }

    /// <summary>Saves the selection without applying it.</summary>
    public static void Use(string id) => PlayerPrefs.SetString(CURRENT_TEXTURE_PACK_KEY, id);

    public static bool IsUsed(string id) => PlayerPrefs.GetString(CURRENT_TEXTURE_PACK_KEY, DEFAULT_TEXTURE_ID) == id;

    static void Apply(string name)
    {
        var pack = BlockTextureDataBase.Load(name) ?? throw new FileNotFoundException("there is no such pack");
        // Runs on every return to the lobby, usually with the same pack.
        if (!Initialized || appliedPack != pack)
            ApplyPack(pack);
    }

    static void ApplyPack(BlockTextureDataBase pack)
    {
        Initialized = false;
        for (var id = 0; id < Math.Min(pack.blocks.Length, BlockDataBase.blockDb.Length); id++)
            if (BlockDataBase.Get(id) is { } block)
                pack.blocks[id]?.ApplyTo(block);
        BlockAtlas.UpdatePixels(BlockDataBase.blockDb.OfType<BlockData>());
        MaterialAnimatorDatabase.Initialize();
        foreach (var animation in MaterialAnimatorDatabase.materialAnimatorDb)
            animation.textures = Array.ConvertAll(animation.textures, pack.GetReplacement);
        appliedPack = pack;
        if (ThreadSafeEngine.IsSupportAndUseArray2D && Array2DSpriteManager.Instance is { } manager)
            manager.Generate();
        else
            MaterialDataBase.Initialize();
        Initialized = true;
    }
}
