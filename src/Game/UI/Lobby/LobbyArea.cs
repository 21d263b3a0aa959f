/*
 * Offers the lobby's screens by name, each with a function that opens it on a given canvas, and
 * registers the converter for world saves. The world screens go through OpenWorldMenu, and most
 * then call a further method on the returned menu to reach the wanted page. The worlds and
 * sessions they show are fixed samples, while the template comes from the game's data if there is
 * one.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

sealed class LobbyArea : GameArea
{
    /// <summary>
    /// The first world also appears on the lobby's Continue button, in the loading preview and in
    /// the fallback template, so a change to it alters several screens.
    /// </summary>
    static readonly WorldInfoSave[] sampleWorlds =
    [
        new() { name = "Old Harbor", seed = 7, playerCount = 4, biome = (byte)WorldBiome.Ocean, generateTrees = true },
        new() { name = "World 1", seed = 1234567890, biome = (byte)WorldBiome.Desert, size = 2, mode = 1 },
    ];

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("lobby", OpenMainMenu),
        new("templates", static canvas => OpenWorldMenu(canvas)),
        new("template-preview", static canvas => OpenWorldMenu(canvas).ShowTemplatePreviewMenu(CreateSampleTemplate())),
        new("new-world", OpenNewWorld),
        new("saved-worlds", static canvas => OpenWorldMenu(canvas).ShowSampleSavedWorlds(sampleWorlds)),
        new("saved-world", static canvas => OpenWorldMenu(canvas).ShowLoadingPreviewMenu(sampleWorlds[0])),
        new("sessions", OpenSessionList),
        new("password", static canvas => PasswordDialog.Build(canvas).ShowDialog(static _ => Log.Info("Chosen: join"))),
    ];

    public override void RegisterContent() => WorldSaveSO.RegisterConverter();

    static void OpenMainMenu(Transform canvas)
    {
        // The preview's plain background would hide the stage.
        TransformUtil.DeleteAllChild(canvas);
        var menu = MainMenu.Build(canvas, LobbyStage.Build());
        // Called directly instead of through UpdateLastWorld, so the Continue button appears
        // without any save being read.
        menu.ShowLastWorld(sampleWorlds[0]);
        menu.Pager.Init();
        // The first product is random, and its title has no translation.
        menu.Pager.titleText!.Localize(static texts => texts.market);
    }

    static WorldMenu OpenWorldMenu(Transform canvas)
    {
        var menu = WorldMenu.Build(canvas);
        menu.Open();
        return menu;
    }

    static void OpenNewWorld(Transform canvas)
    {
        var menu = OpenWorldMenu(canvas);
        menu.ShowNewWorldMenu();
        menu.ShowAdvancedSettings();
    }

    /// <summary>
    /// The samples vary what a row can show: the first has a password and 3 of 10 players, the
    /// second is full with 10 of 10, and the third has the official name and 64 of 100.
    /// </summary>
    static void OpenSessionList(Transform canvas) => OpenWorldMenu(canvas).ShowSampleSessions(
    [
        CreateSampleSession("Old Harbor", WorldMode.Building, WorldBiome.Ocean) with { HasPassword = true },
        CreateSampleSession("Dunes", WorldMode.Survival, WorldBiome.Desert) with { PlayerCount = 10 },
        CreateSampleSession(SessionManager.OfficialWorldName, WorldMode.Survival, WorldBiome.MixedForest) with { PlayerCount = 64, MaxPlayers = 100 },
    ]);

    /// <summary>
    /// With an empty product list, a template is made from the first sample world, so that the
    /// preview still has something to show.
    /// </summary>
    static WorldProductData CreateSampleTemplate() => GameDataBase.Instance.worldsItemDataList.FirstOrDefault()
        ?? new WorldProductData { worldInfo = sampleWorlds[0], worldSaveSO = new WorldSaveSO() };

    /// <summary>
    /// Mode and biome go into the properties as plain ints, not as enum values.
    /// </summary>
    static SessionInfo CreateSampleSession(string name, WorldMode mode, WorldBiome biome) => new()
    {
        Name = name,
        PlayerCount = 3,
        MaxPlayers = 10,
        Properties = new Dictionary<string, object>
        {
            [SessionManager.WorldNameKey] = SessionManager.WorldNameCustomSurvival,
            [SessionManager.WorldModeKey] = (int)mode,
            [SessionManager.WorldBiomeKey] = (int)biome,
        },
    };
}
