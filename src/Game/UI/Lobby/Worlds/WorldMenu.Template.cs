namespace Tamberlyn.Game;

/// <summary>The list of ready-made worlds and the preview of one.</summary>
public sealed partial class WorldMenu
{
    public Button playTemplatePreviewButton = null!;
    public Button onlineTemplatePreviewButton = null!;

    Transform templateListViewTransform = null!;
    WorldForm templateForm = null!;

    public void ShowTemplatePreviewMenu(WorldProductData product)
    {
        ShowPage(ActiveMenuEnum.TemplatePreview);
        templateForm.Show(product.worldInfo);
        templateForm.Players.SetSilently("1");
        templateForm.AcceptName(GetNotExistTemplateName(NormalizeWorldName(product.worldInfo.name)));
        templateForm.Thumbnail.Sprite = product.icon ?? GetImageByBiome(product.worldInfo.biome);
        templateForm.Description.Localize(_ => product.description.Get());
        var isCloudPack = product.worldSaveSO is null;
        templateForm.LockAllExcept(isCloudPack ? [templateForm.Name] : [templateForm.Name, templateForm.Mode, templateForm.Difficulty]);
        SetAction(playTemplatePreviewButton, () =>
        {
            if (!SetWorldName(templateForm))
                return;
            if (isCloudPack)
                LoadCloudWorldCached(product, online: false).Forget();
            else
                CreateTemplateOfflineWorld(product);
        });
        SetAction(onlineTemplatePreviewButton, () =>
        {
            if (isCloudPack)
                LoadCloudWorldCached(product, online: true).Forget();
            else
                CreateTemplateOnlineWorld(product);
        });
    }

    /// <summary>Puts the name of an interrupted tutorial's world on the preview page, since the new world replaces it.</summary>
    public void ShowUnfinishedTutorialName()
    {
        if (TutorialManager.UnfinishedWorld is { Length: > 0 } name)
            templateForm.AcceptName(name);
    }

    /// <summary>Starts the previewed template without an ad, in place of the world of an interrupted tutorial.</summary>
    public void Tutor_CreateOfflineWorld(WorldProductData product)
    {
        try
        {
            if (TutorialManager.UnfinishedWorld is { Length: > 0 } name && WorldSaveUtil.Exists(name))
                WorldSaveUtil.Delete(name);
        }
        catch (Exception error) when (WorldSaveUtil.IsFileError(error))
        {
            Log.Warning($"The unfinished tutorial world can't be deleted: {error.Message}");
        }
        LoadWorldSO(product, online: false).Forget();
    }

    /// <summary>Starts a template that ships with the game, with the choices on its preview page.</summary>
    public async Task LoadWorldSO(WorldProductData product, bool online)
    {
        LoadingMenu.Existing.OrNull()?.Show();
        if (await LoadTemplateSave(product, default) is not { } save)
        {
            ReportTemplateFailure(static texts => texts.worldUnavailable);
            return;
        }
        SetTemplateValues(product, save, online, product.worldInfo.isAlwaysSpawnAtSpecificPosition);
        SessionManager.PlayerCount = NetworkManager.GLOBAL_MAX_PLAYERS;
        (SessionManager.WorldMode, SessionManager.WorldDifficulty) = (templateForm.Mode.Value, templateForm.Difficulty.Value);
        SessionManager.ScriptsSave = [];
        // The tutorial's island always has quests, so that a player who skipped in the lobby gets them too.
        var hasQuests = TutorialManager.Instance.IsNotComplete() || !online && product == LobbyWorldView.World;
        QuestSystem.Load(hasQuests ? 0 : QuestSystem.Locked, enablePointers: true);
        // The shared world online has no quests, and the name of the player's own first copy.
        if (!online)
            QuestSystem.ForgetUnsavedProgress(SessionManager.WorldName);
        SavedWorlds.Host(product.worldInfo.texturePack);
    }

    void CreateTemplateOfflineWorld(WorldProductData product) =>
        AdsManager.ShowWorldMenuInterstitial("interstitial_template_world", "TemplateWorld", () => LoadWorldSO(product, online: false).Forget());

    void CreateTemplateOnlineWorld(WorldProductData product)
    {
        if (CheckConnection())
            LoadWorldSO(product, online: true).Forget();
    }

    void BuildTemplatePages()
    {
        templateListViewTransform = AddCardGrid(AddPage(ActiveMenuEnum.TemplateList));
        var page = AddPage(ActiveMenuEnum.TemplatePreview);
        templateForm = new WorldForm(page);
        templateForm.Advanced.SetActive(false);
        templateForm.Name.OnEndEdit.AddListener(_ => SetWorldName(templateForm));
        (_, onlineTemplatePreviewButton, playTemplatePreviewButton) = AddStartButtons(page, "Back", static texts => texts.goBack, OnBackPressed, static texts => texts.play);
    }

    void AddTemplateEntryList()
    {
        TransformUtil.DeleteAllChild(templateListViewTransform);
        WorldNewEntry.Build(templateListViewTransform, this);
        foreach (var product in GameDataBase.Instance.worldsItemDataList)
            WorldTemplateEntry.Build(templateListViewTransform, product, ShowTemplatePreviewMenu);
    }

    /// <summary>
    /// Makes the template the world that is hosted next. Online it keeps its own name, by which its players find each other.
    /// Offline it is saved, so it takes the free name from the preview page.
    /// </summary>
    void SetTemplateValues(WorldProductData product, WorldSave save, bool online, bool isAlwaysAtSpawn)
    {
        var info = product.worldInfo;
        // The world scene takes the blocks from the template itself, so that only later changes are saved and sent.
        SessionManager.SetValues(info, new WorldSave
        {
            snapshotName = product.GetSnapshotName(),
            spawnX = info.spawnX, spawnY = info.spawnY, spawnZ = info.spawnZ,
            dayTime = (byte)Math.Clamp(info.dayTime, 0, byte.MaxValue), daysPassed = save.daysPassed,
            hiddenMap = save.hiddenMap, players = save.players, chests = save.chests, creatures = save.creatures, characters = save.characters,
            spawnedCreaturesChunks = save.spawnedCreaturesChunks, spawnedCharacterChunks = save.spawnedCharacterChunks,
            gameHourTimeEvent = save.gameHourTimeEvent, gameMinuteTimeEvent = save.gameMinuteTimeEvent, commandBlocks = save.commandBlocks,
        });
        SessionManager.WorldOnline = SessionManager.IsSharedTemplate = online;
        if (!online)
            SessionManager.WorldName = GetNotExistTemplateName(templateForm.AcceptedName);
        ServerScene.SetSpecificPosition(SessionManager.FileSpecificPosition, isAlwaysAtSpawn);
    }

    void ReportTemplateFailure(TextSource description)
    {
        LobbyScene.HideLoadingMenu();
        if (this.Exists())
            ShowMessage(static texts => texts.attention, description);
    }
}
