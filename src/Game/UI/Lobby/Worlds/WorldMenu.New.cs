/*
 * Builds the page for a new world, fills it with proposed values and hosts what the player makes
 * of them. BuildNewWorldPage wires the form once, and ShowNewWorld refills it when the page is
 * opened. Both start buttons let SetWorldName settle the name before CreateNewWorld copies the
 * form into SessionManager and hosts.
 */
namespace Tamberlyn.Game;

/// <summary>The "new world" page.</summary>
public sealed partial class WorldMenu
{
    public Button playNewWorldButton = null!;
    public Button onlineNewWorldButton = null!;

    Button advancedNewWorldButton = null!;
    WorldForm newWorldForm = null!;
    /// <summary>
    /// Tells a limit of 1 that the player entered from the 1 that ShowNewWorld proposes. It is
    /// cleared after the form is filled, so that filling it can't count as a choice.
    /// </summary>
    bool hasChosenPlayerCount;

    public void ShowAdvancedSettings() => SetAdvancedSettingsVisible(true);

    public void HideAdvancedSettings() => SetAdvancedSettingsVisible(false);

    /// <summary>
    /// The button that opens the advanced settings is visible exactly while they are hidden.
    /// </summary>
    void SetAdvancedSettingsVisible(bool isVisible)
    {
        newWorldForm.Advanced.SetActive(isVisible);
        advancedNewWorldButton.SceneObject.SetActive(!isVisible);
    }

    void BuildNewWorldPage()
    {
        var page = AddPage(ActiveMenuEnum.NewWorld);
        var form = newWorldForm = new WorldForm(page);
        form.Name.OnEndEdit.AddListener(_ => SetWorldName(form));
        form.Players.OnEndEdit.AddListener(_ => hasChosenPlayerCount = true);
        form.Biome.OnValueChanged.AddListener(biome => form.Thumbnail.Sprite = GetImageByBiome(biome));
        form.Mode.OnValueChanged.AddListener(_ => DescribeMode(form));
        (advancedNewWorldButton, onlineNewWorldButton, playNewWorldButton) =
            AddStartButtons(page, "Advanced", static texts => texts.advancedSettings, ShowAdvancedSettings, static texts => texts.create);
        playNewWorldButton.OnClick.AddListener(CreateOfflineNewWorld);
        onlineNewWorldButton.OnClick.AddListener(CreateOnlineNewWorld);
        HideAdvancedSettings();
    }

    void ShowNewWorld()
    {
        // The upper bound of Next is exclusive, so the seed lies between 1 and int.MaxValue - 1
        // and is never 0.
        newWorldForm.Show(new WorldInfoSave
        {
            name = GetNotExistWorldName(), seed = Random.Shared.Next(1, int.MaxValue), playerCount = 1,
            generateTrees = true, generatePlants = true, generateAnimals = true, generateCharacters = true,
            generateStructures = true, generateCaves = true, generateOres = true, generateWater = true,
        });
        newWorldForm.Thumbnail.Sprite = GetImageByBiome(0);
        DescribeMode(newWorldForm);
        hasChosenPlayerCount = false;
    }

    static void DescribeMode(WorldForm form) => form.Description.Localize(texts => (WorldMode)form.Mode.Value switch
    {
        WorldMode.Building => texts.buildingModeHint,
        WorldMode.Adventure => texts.adventureModeHint,
        WorldMode.Battle => texts.battleModeHint,
        _ => texts.survivalModeHint,
    });

    void CreateOfflineNewWorld()
    {
        ClearPassword();
        // A taken name stops the start. SetWorldName has then put a free name into the form and
        // told the player, who has to press again.
        if (SetWorldName(newWorldForm))
            AdsManager.ShowWorldMenuInterstitial("interstitial_new_world", "NewWorld", () => CreateNewWorld(online: false));
    }

    void CreateOnlineNewWorld()
    {
        if (SetWorldName(newWorldForm) && CheckConnection())
            ShowCreatePasswordDialogue(hasBots: false, hasBots => CreateNewWorld(online: true, hasBots));
    }

    void CreateNewWorld(bool online, bool hasBots = false)
    {
        // Online, an untouched limit becomes GLOBAL_MAX_PLAYERS while an entered 1 stays 1.
        // Offline, the form's number is kept.
        var info = newWorldForm.Read();
        (info.online, info.spawnBots) = (online, hasBots);
        // With the proposed limit of 1, nobody could join.
        if (online && !hasChosenPlayerCount)
            info.playerCount = NetworkManager.GLOBAL_MAX_PLAYERS;
        CrashReporter.SendKey("addons_count", $"{AddonManager.EnabledCount}");
        ReportStart(info, online, "create_new_world");
        // The reset has to come before SetSettings, or it would discard the form's values. Host
        // receives only the texture pack, so the world must be described in SessionManager by
        // then.
        SessionManager.ResetValues();
        SessionManager.SetSettings(info);
        SavedWorlds.Host(texturePack: null);
    }
}
