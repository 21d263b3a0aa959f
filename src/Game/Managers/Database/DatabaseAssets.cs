namespace Tamberlyn.Game;

/// <summary>Puts the shared content and the content packs under their asset paths.</summary>
public static class DatabaseAssets
{
    public static void Register()
    {
        Assets.Register("DataBase/AddonDataBase", static () => RecordFile.Load<AddonDataBase>("DataBase/AddonDataBase"));
        Assets.Register("DataBase/GameDataBase", LoadContent);
    }

    static GameDataBase? LoadContent()
    {
        if (RecordFile.Load<GameDataBase>("DataBase/GameDataBase") is not { } content)
            return null;
        LookCatalogue.AddTo(content);
        content.addonDataList.AddRange(AddonDataBase.Instance.addons);
        // The lobby's pages show what deserves a look.
        content.imagePageViewDataList.AddRange(content.addonDataList.Concat<BaseGameProductData>(content.textureProductDataList)
            .Where(product => product.badge != BaseGameProductData.Badge.None));
        return content;
    }
}
