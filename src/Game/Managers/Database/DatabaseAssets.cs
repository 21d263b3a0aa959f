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
        var content = RecordFile.Load<GameDataBase>("DataBase/GameDataBase");
        if (content is not null)
            LookCatalogue.AddTo(content);
        return content;
    }
}
