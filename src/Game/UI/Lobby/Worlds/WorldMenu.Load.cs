/*
 * Lists the saved worlds, previews one, and starts or deletes it. ShowLoadingPreviewMenu binds
 * both start buttons to the chosen save. Either way leads to CreateLoadingWorld: offline through
 * the ad call, online through the connection check and the password dialog. UpdateLoadingList
 * fetches the list on a worker and then builds the entries over several frames.
 * BuildSavedWorldPages has to run before the rest, since it creates the views that they fill.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The list of saved worlds and the preview of one. All files are read and deleted on workers.</summary>
public sealed partial class WorldMenu
{
    /// <summary>
    /// Spreads a long list over frames: 20 worlds are built as 8, 8 and 4, with a pause after the
    /// 8th and the 16th.
    /// </summary>
    const int EntriesPerFrame = 8;

    Transform loadingListViewTransform = null!;
    WorldForm loadWorldForm = null!;
    WorldThumbnail loadWorldThumbnail = null!;
    Button playLoadWorldButton = null!;
    Button onlineLoadWorldButton = null!;

    /// <summary>Counts the updates of the list, so that one can tell that a newer one has begun.</summary>
    int loadingListVersion;

    public void ShowLoadingPreviewMenu(WorldInfoSave info)
    {
        ShowPage(ActiveMenuEnum.LoadingPreview);
        loadWorldForm.Show(info);
        loadWorldThumbnail.Show(info);
        DescribeMode(loadWorldForm);
        SetAction(playLoadWorldButton, () => CreateOfflineLoadWorld(info));
        SetAction(onlineLoadWorldButton, () => CreateOnlineLoadWorld(info));
    }

    /// <summary>Hosts the world as it was last time. To host it online, the player chooses the password anew, in front of the world's page.</summary>
    public void ContinueWorld(WorldInfoSave info)
    {
        // An online world also starts offline when there is no network now, so continuing never
        // ends at the no-connection dialog.
        if (!info.online || !HasNetwork)
        {
            CreateOfflineLoadWorld(info);
            return;
        }
        this.Show();
        ShowLoadingPreviewMenu(info);
        CreateOnlineLoadWorld(info);
    }

    public void CreateOfflineLoadWorld(WorldInfoSave info)
    {
        // SessionManager keeps the password after the dialog has closed, so one that was entered
        // for an online start is emptied here.
        ClearPassword();
        AdsManager.ShowWorldMenuInterstitial("interstitial_load_world", "LoadWorld", () => CreateLoadingWorld(info, online: false, info.spawnBots).Forget());
    }

    public void ShowDeleteDialog(WorldInfoSave info)
    {
        var dialog = ShowMessage(static texts => texts.warning.WithLineBreaks(), texts => $"{info.name}\n{texts.dialogDeleteWorldDescription}");
        // The description contains the world's name. With rich text off, markup characters in a
        // name are shown as plain text.
        dialog.descriptionText.RichText = false;
        dialog.SetOnClickOkButton(() => DeleteWorldFile(info).Forget());
    }

    internal void ShowSampleSavedWorlds(WorldInfoSave[] worlds)
    {
        ShowPage(ActiveMenuEnum.LoadingList);
        foreach (var (index, info) in worlds.Index())
            WorldLoadEntry.Build(loadingListViewTransform, index + 1, info, this);
    }

    void BuildSavedWorldPages()
    {
        loadingListViewTransform = AddCardGrid(AddPage(ActiveMenuEnum.LoadingList));
        var page = AddPage(ActiveMenuEnum.LoadingPreview);
        loadWorldForm = new WorldForm(page);
        loadWorldForm.LockAllExcept();
        loadWorldThumbnail = loadWorldForm.Thumbnail.SceneObject.Add<WorldThumbnail>();
        (_, onlineLoadWorldButton, playLoadWorldButton) = AddStartButtons(page, "Back", static texts => texts.goBack, OnBackPressed, static texts => texts.play);
    }

    async Task UpdateLoadingList()
    {
        // Raised before the await and compared after it. If two updates overlap as 1 and 2, the
        // first finds that its 1 no longer matches the field and adds nothing, so the worlds are
        // not listed twice.
        var version = ++loadingListVersion;
        TransformUtil.DeleteAllChild(loadingListViewTransform);
        var worlds = await TaskProxy.Run(static () => WorldSaveUtil.GetInfFileNamesList());
        // The menu can be closed or destroyed while the worker reads. Nothing is lost by stopping,
        // because showing the list page starts a new update.
        if (this.Exists() && SceneObject.ActiveInHierarchy)
            StartRoutine(AddEntries());

        IEnumerator AddEntries()
        {
            // The version is tested here too, since the loop below does not run for an empty list.
            if (worlds.Count == 0 && version == loadingListVersion)
                WorldNewEntry.Build(loadingListViewTransform, this);
            // The version is tested again after each pause, because a newer update may have
            // cleared the list in that frame.
            for (var i = 0; i < worlds.Count && version == loadingListVersion; i++)
            {
                WorldLoadEntry.Build(loadingListViewTransform, i + 1, worlds[i], this);
                if ((i + 1) % EntriesPerFrame == 0)
                    yield return null;
            }
        }
    }

    async Task DeleteWorldFile(WorldInfoSave info)
    {
        try
        {
            await TaskProxy.Run(() => WorldSaveUtil.Delete(info.name));
        }
        catch (Exception error) when (WorldSaveUtil.IsFileError(error))
        {
            Log.Warning($"The world '{info.name}' can't be deleted: {error.Message}");
            if (this.Exists())
                ShowMessage(static texts => texts.attention, static texts => texts.saveFileIsBusy);
        }
        // Also runs after a failed deletion, so that the list again shows what is on the disk.
        // Both updates start before either is awaited, and without a main menu a completed task
        // takes its place.
        if (this.Exists())
            await Task.WhenAll(UpdateLoadingList(), MainMenu.Instance?.UpdateLastWorld() ?? Task.CompletedTask);
    }

    void CreateOnlineLoadWorld(WorldInfoSave info)
    {
        if (CheckConnection())
            ShowCreatePasswordDialogue(info.spawnBots, hasBots => CreateLoadingWorld(info, online: true, hasBots).Forget());
    }

    async Task CreateLoadingWorld(WorldInfoSave info, bool online, bool hasBots)
    {
        CrashReporter.SendKey("addons_count", $"{AddonManager.EnabledCount}");
        ReportStart(info, online, "load_online_world");
        LoadingMenu.Existing.OrNull()?.Show();
        // Started leaves the loading screen up for the world that is opening. Any other result
        // hides it, and Missing is also explained to the player.
        var result = await SavedWorlds.OpenAsync(info.name, online, hasBots);
        if (result == WorldLoadResult.Started)
            return;
        LobbyScene.HideLoadingMenu();
        if (result == WorldLoadResult.Missing && this.Exists())
            ShowMessage(static texts => texts.warning.WithLineBreaks(), static texts => texts.worldUnavailable);
    }
}
