namespace Tamberlyn.Game;

/// <summary>Dresses all blocks in the pictures of a texture pack, and knows which pack the player has chosen.</summary>
public sealed partial class BlockTextureManager : Component
{
    public const string DEFAULT_TEXTURE_PACK_NAME = "Default";
    public const string CURRENT_TEXTURE_PACK_KEY = "CURRENT_TEXTURE_PACK";
    public const string DEFAULT_TEXTURE_ID = "default_texture_pack";

    const string WaitRequest = "TexturePackDownloading";

    /// <summary>For authors: the pack that <see cref="GetTextureDataBaseFromAtlas"/> fills.</summary>
    public BlockTextureDataBase? dataBase;

    static BlockTextureDataBase? worn;

    /// <summary>Raised after each application.</summary>
    public static event Action? TexturesApplied;

    /// <summary>The blocks wear a pack and are drawn with it.</summary>
    public static bool Initialized { get; private set; }

    /// <summary>Applies the player's choice and reads the other packs meanwhile, so that a change takes no time.</summary>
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
    /// Applies the pack of that name, the chosen one when it is empty, and the usual pictures when there is no such pack.
    /// A world brings the name along, so it may come from anywhere.
    /// </summary>
    public static void SetTexturePack(string? name)
    {
        if (string.IsNullOrEmpty(name))
            name = GetCurrentTexturePack().dataBaseName is { Length: > 0 } chosen ? chosen : DEFAULT_TEXTURE_PACK_NAME;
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

    /// <summary>Back to the player's own choice, after a world that wore another pack.</summary>
    public static void ReapplyActiveTexturePack() => SetTexturePack(GetCurrentTexturePack());

    /// <summary>The chosen product; the first one when it is no longer offered.</summary>
    public static TextureProductData GetCurrentTexturePack()
    {
        var products = GameDataBase.Instance.textureProductDataList;
        return products.Find(product => IsUsed(product.id)) ?? products[0];
    }

    /// <summary>Remembers the choice. It shows at the next application.</summary>
    public static void Use(string id) => PlayerPrefs.SetString(CURRENT_TEXTURE_PACK_KEY, id);

    public static bool IsUsed(string id) => PlayerPrefs.GetString(CURRENT_TEXTURE_PACK_KEY, DEFAULT_TEXTURE_ID) == id;

    public static Task<BlockTextureDataBase?> LoadTexturesAsync(string name) => Task.FromResult(BlockTextureDataBase.Load(name));

    public static Task<BlockTextureDataBase?> LoadDefaultTexturesAsync() => LoadTexturesAsync(DEFAULT_TEXTURE_PACK_NAME);

    /// <summary>For authors: makes a pack of the pictures in the folder "Import" that are named like those of the blocks.</summary>
    public void GetTextureDataBaseFromAtlas()
    {
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        if (!MaterialDataBase.Initialized)
            MaterialDataBase.Initialize();
        dataBase?.Import($"Import/{dataBase.Name}/");
    }

    static void Apply(string name)
    {
        var pack = BlockTextureDataBase.Load(name) ?? throw new FileNotFoundException("there is no such pack");
        // Every return to the lobby comes here, mostly with nothing to do.
        if (!Initialized || worn != pack)
            Wear(pack);
    }

    static void Wear(BlockTextureDataBase pack)
    {
        Initialized = false;
        for (var id = 0; id < Math.Min(pack.blocks.Length, BlockDataBase.blockDb.Length); id++)
            if (BlockDataBase.Get(id) is { } block)
                pack.blocks[id]?.ApplyTo(block);
        BlockAtlas.Paint(BlockDataBase.blockDb.OfType<BlockData>());
        MaterialAnimatorDatabase.Initialize();
        foreach (var animation in MaterialAnimatorDatabase.materialAnimatorDb)
            animation.textures = Array.ConvertAll(animation.textures, pack.Restyle);
        worn = pack;
        if (ThreadSafeEngine.IsSupportAndUseArray2D && Array2DSpriteManager.Instance is { } manager)
            manager.Generate();
        else
            MaterialDataBase.Initialize();
        Initialized = true;
    }
}
