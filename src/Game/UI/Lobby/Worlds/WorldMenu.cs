/*
 * Switches between the six pages of the world browser and holds the helpers that they share. Each
 * Show method makes its page visible through ShowPage, then fills it and clears the session
 * password. ShowPage also records the page in activeMenu, from which OnBackPressed decides where
 * to go. The other parts of the class use ShowMessage for dialogs, CheckConnection before hosting
 * online and ReportStart for crash data.
 */
namespace Tamberlyn.Game;

/// <summary>The lobby's world browser: ready-made worlds, a new world, saved worlds and online sessions. This file has the navigation.</summary>
public sealed partial class WorldMenu : Singleton<WorldMenu>
{
    public enum ActiveMenuEnum { TemplateList, TemplatePreview, NewWorld, LoadingList, LoadingPreview, FindList }

    /// <summary>
    /// These are both the numbers that SelectCategory accepts and the indexes into toggleArray, so
    /// they must follow the order of the toggles.
    /// </summary>
    const int TemplatesTab = 0, NewWorldTab = 1, SavedWorldsTab = 2, OnlineTab = 3;

    public ActiveMenuEnum activeMenu;

    public void Open()
    {
        this.Show();
        ShowTemplateListMenu();
        // Drops what an earlier world left in SessionManager, so that the choice of a world starts
        // afresh.
        SessionManager.ResetValues();
        ViewFadeUtil.FadeShow(window);
        AnalyticsManager.LogEvent("open_world_menu");
    }

    public void Close()
    {
        // Ends the search for online sessions, which the list page may have started. OnDestroy
        // does the same for a menu that is destroyed without being closed.
        TryRemoveLobbyRunner();
        this.Hide();
    }

    public void OnBackPressed()
    {
        // Each preview returns to its own list. The other four pages have nothing above them, so
        // they close the menu.
        if (activeMenu == ActiveMenuEnum.TemplatePreview)
            ShowTemplateListMenu();
        else if (activeMenu == ActiveMenuEnum.LoadingPreview)
            ShowLoadingListMenu();
        else
            Close();
    }

    public void SelectCategory(int tab)
    {
        // A number without a tab changes nothing.
        switch (tab)
        {
            case TemplatesTab: ShowTemplateListMenu(); break;
            case NewWorldTab: ShowNewWorldMenu(); break;
            case SavedWorldsTab: ShowLoadingListMenu(); break;
            case OnlineTab: ShowFindListMenu(); break;
        }
    }

    public void ShowTemplateListMenu()
    {
        ShowPage(ActiveMenuEnum.TemplateList);
        AddTemplateEntryList();
        ClearPassword();
    }

    public void ShowNewWorldMenu()
    {
        ShowPage(ActiveMenuEnum.NewWorld);
        ShowNewWorld();
        ClearPassword();
    }

    public void ShowLoadingListMenu()
    {
        ShowPage(ActiveMenuEnum.LoadingList);
        // Not awaited: the page appears at once and the entries follow when the worker has read
        // the files.
        UpdateLoadingList().Forget();
        ClearPassword();
    }

    public void ShowFindListMenu()
    {
        ShowPage(ActiveMenuEnum.FindList);
        AddFindList().Forget();
        ClearPassword();
    }

    /// <summary>Any unknown biome has the thumbnail of the mixed forest.</summary>
    public static Sprite? GetImageByBiome(int biome)
    {
        var content = GameDataBase.Instance;
        // The clamp turns -5 into 0 and 300 into 255. Merely cut to a byte, 300 would become 44
        // and could pass for a different biome.
        return (WorldBiome)Math.Clamp(biome, 0, byte.MaxValue) switch
        {
            WorldBiome.Steppe => content.steppeBiomeSprite,
            WorldBiome.Taiga => content.taigaBiomeSprite,
            WorldBiome.ForestTundra => content.forestTundraBiomeSprite,
            WorldBiome.Tundra => content.tundraBiomeSprite,
            WorldBiome.Desert => content.desertBiomeSprite,
            WorldBiome.Savannah => content.savannahBiomeSprite,
            WorldBiome.Jungle => content.jungleBiomeSprite,
            WorldBiome.SubtropicalForest => content.subtropicalForestBiomeSprite,
            WorldBiome.TropicalForest => content.tropicalForestBiomeSprite,
            WorldBiome.Ocean => content.oceanBiomeSprite,
            WorldBiome.Hell => content.hellBiomeSprite,
            _ => content.mixedForestBiomeSprite,
        };
    }

    static void TryRemoveLobbyRunner() => SessionLobby.StopFinding();

    protected override void OnDestroy()
    {
        TryRemoveLobbyRunner();
        base.OnDestroy();
    }

    /// <summary>
    /// A preview has no tab of its own and marks the one of its list: LoadingPreview marks tab 2,
    /// and TemplatePreview falls to the default, tab 0.
    /// </summary>
    void ShowPage(ActiveMenuEnum page)
    {
        activeMenu = page;
        foreach (var (key, root) in pages)
            root.SetActive(key == page);
        (int Tab, TextSource Title) header = page switch
        {
            ActiveMenuEnum.NewWorld => (NewWorldTab, static texts => texts.newWorldTitle),
            ActiveMenuEnum.LoadingList or ActiveMenuEnum.LoadingPreview => (SavedWorldsTab, static texts => texts.loadWorldTitle),
            ActiveMenuEnum.FindList => (OnlineTab, static texts => texts.findWorldTitle),
            _ => (TemplatesTab, static texts => texts.worlds),
        };
        // Set silently, so that marking the tab does not act like a press. A press on tab 2 would
        // replace the preview of a saved world with the list.
        toggleArray[header.Tab].SetSilently(true);
        menuTitleText.Localize(header.Title);
    }

    /// <summary>The dialog is under the canvas, so that it also shows while the window is closed.</summary>
    DialogView ShowMessage(TextSource title, TextSource description)
    {
        var dialog = DialogView.GetInstance(Transform.Parent!);
        dialog.SetTitleText(title);
        dialog.SetDescriptionText(description);
        dialog.Show();
        // Returned so that the caller can go on to adjust it, as ShowDeleteDialog does with the
        // rich text and the OK button.
        return dialog;
    }

    /// <summary>A server on this machine needs no connection.</summary>
    static bool HasNetwork => NetworkSettings.Instance.Server is not null || ConnectionUtil.IsOnline();

    /// <summary>Shows the no-connection dialog and returns false if there is no network.</summary>
    static bool CheckConnection()
    {
        // Callers just stop on false, because the player has already been told.
        if (HasNetwork)
            return true;
        ConnectionDialog.Show();
        return false;
    }

    /// <summary>
    /// Called before the world is hosted, so that a crash during loading already carries these
    /// keys. The online value is that of this start, which can differ from the one stored in info.
    /// </summary>
    static void ReportStart(WorldInfoSave info, bool online, string line)
    {
        CrashReporter.SendKey("mode", $"{info.mode}");
        CrashReporter.SendKey("size", $"{info.size}");
        CrashReporter.SendKey("seed", $"{info.seed}");
        CrashReporter.SendKey("online", $"{online}");
        CrashReporter.SendLog(line);
    }
}
