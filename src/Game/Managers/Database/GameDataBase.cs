namespace Tamberlyn.Game;

/// <summary>The content that screens and scenes share: goods, looks, music, sounds and pictures. The values stand in assets/DataBase/GameDataBase.yaml.</summary>
public sealed partial class GameDataBase : EngineObject
{
    public static readonly Lazy<GameDataBase> LazyInstance = new(static () =>
        Assets.Load<GameDataBase>("DataBase/GameDataBase") ?? throw new InvalidOperationException("The registry DataBase/GameDataBase is missing"));

    List<BuildingProductData>? buildingsWithAddons;

    public static GameDataBase Instance => LazyInstance.Value;

    /// <summary>The number of choices for each part of a player's look, in the order in which a look stores them.</summary>
    public int[] SkinsCount =>
    [
        skinTextureList.Count, eyesTextureList.Count, hairColorsList.Count, hairTextureList.Count, shirtTextureList.Count,
        pantsTextureList.Count, glovesTextureList.Count, shoesTextureList.Count, cloakTextureList.Count,
    ];

    /// <summary>Loads the tables of blocks and items.</summary>
    public static void Initialize()
    {
        BlockDataBase.Initialize();
        ItemDataBase.Initialize();
        Instance.buildingsWithAddons = null;
    }

    /// <summary>The block or item with that id, or null. Half blocks are not found here.</summary>
    public static BaseData? GetDataById(int id) => id < ItemDataBase.FirstId ? BlockDataBase.Get(id) : ItemDataBase.Get(id);

    /// <summary>The buildings on sale: first those of the content packs that are switched on, the last pack's before the others'.</summary>
    public List<BuildingProductData> GetBuildingsListIncludeActiveAddons()
    {
        if (buildingsWithAddons is { Count: > 0 })
            return buildingsWithAddons;
        buildingsWithAddons = [.. buildingsItemDataList];
        foreach (var (id, addon) in AddonDataBase.Instance.Database ?? throw new InvalidOperationException("The content packs have not been initialised"))
            if (addon.buildingsData is { Length: > 0 } buildings && AddonManager.AddonEnabled(id))
                foreach (var building in buildings)
                    buildingsWithAddons.Insert(0, building);
        return buildingsWithAddons;
    }
}
