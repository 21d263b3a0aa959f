namespace Tamberlyn.Game;

/// <summary>Content shared by screens and scenes: products, appearance options, music, sounds and sprites. Defined in assets/DataBase/GameDataBase.yaml.</summary>
public sealed partial class GameDataBase : EngineObject
{
    public static readonly RetryingLazy<GameDataBase> LazyInstance = new(static () =>
        Assets.Load<GameDataBase>("DataBase/GameDataBase") ?? throw new InvalidOperationException("The registry DataBase/GameDataBase is missing"));


    public static GameDataBase Instance => LazyInstance.Value;

    /// <summary>The number of options for each appearance slot, in the order in which a saved appearance stores them.</summary>
    public int[] SkinsCount =>
    [
        skinTextureList.Count, eyesTextureList.Count, hairColorsList.Count, hairTextureList.Count, shirtTextureList.Count,
        pantsTextureList.Count, glovesTextureList.Count, shoesTextureList.Count, cloakTextureList.Count,
    ];

    /// <summary>
    /// Loads the block and item tables with their textures and meshes, in dependency order. Completes synchronously, unless the
    /// texture array is still being built: then the remaining steps run when it is done.
    /// </summary>
    public static void Initialize()
    {
        WorldData.Initialize();
        BlockDataBase.Initialize();
        var spriteManager = Array2DSpriteManager.Instance.OrNull() ?? new SceneObject(nameof(Array2DSpriteManager)).Add<Array2DSpriteManager>();
        if (spriteManager.IsBusy)
            FinishInitializationAfter(spriteManager).Forget();
        else
            FinishInitialization();
    }

    /// <summary>The block, half block or item with that id, or null.</summary>
    public static BaseData? GetDataById(int id) => id is >= ItemDataBase.FirstId and < BlockDataBase.FirstHalfBlockId ? ItemDataBase.Get(id) : BlockDataBase.Get(id);

    /// <summary>The buildings on sale: those of available add-ons first, in reverse order, then the base game's.</summary>
    public List<BuildingProductData> GetBuildingsListIncludeActiveAddons()
    {
        List<BuildingProductData> buildingsWithAddons = [.. buildingsItemDataList];
        foreach (var addon in AddonDataBase.Instance.addons)
            if (addon.buildingsData is { Length: > 0 } buildings && AddonSystem.IsAvailable(addon.id))
                foreach (var building in buildings)
                    buildingsWithAddons.Insert(0, building);
        return buildingsWithAddons;
    }

    static async Task FinishInitializationAfter(Array2DSpriteManager spriteManager)
    {
        while (spriteManager.IsBusy)
            await Task.Delay(1);
        FinishInitialization();
    }

    static void FinishInitialization()
    {
        ItemDataBase.Initialize();
        ChunkCustomMesh.Initialize().Forget();
        BlockTextureManager.Initialize();
    }
}
