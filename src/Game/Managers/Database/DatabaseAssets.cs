/*
 * Ties two asset paths to their loaders; the one for the game content also merges in catalogs,
 * add-ons and world details before it returns the result.
 */
namespace Tamberlyn.Game;

/// <summary>Registers <see cref="GameDataBase"/> and <see cref="AddonDataBase"/> as assets.</summary>
public static class DatabaseAssets
{
    public static void Register()
    {
        Assets.Register("DataBase/AddonDataBase", static () => DatabaseFile.Load<AddonDataBase>("DataBase/AddonDataBase"));
        Assets.Register("DataBase/GameDataBase", LoadContent);
    }

    static GameDataBase? LoadContent()
    {
        if (DatabaseFile.Load<GameDataBase>("DataBase/GameDataBase") is not { } content)
            return null;
        AppearanceCatalog.AddTo(content);
        BuildingCatalog.AddTo(content);
        // Must come before the banner selection below, which reads this list.
        content.addonDataList.AddRange(AddonDataBase.Instance.addons);
        // A world product whose save has a file path takes the worldInfo of that save; the others,
        // including those without a save, keep their own.
        foreach (var world in content.worldsItemDataList.Where(static world => world.worldSaveSO?.FilePath is not null))
            world.worldInfo = world.worldSaveSO!.worldInfo;
        // The lobby banner shows the products that have a badge.
        content.imagePageViewDataList.AddRange(content.addonDataList.Concat<BaseGameProductData>(content.textureProductDataList).Concat(content.worldsItemDataList)
            .Where(product => product.badge != BaseGameProductData.Badge.None));
        return content;
    }
}
