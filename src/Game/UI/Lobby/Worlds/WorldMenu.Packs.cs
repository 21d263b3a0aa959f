/*
 * Gets a pack's world from the data folder or the network and hosts it. LoadCloudWorldCached
 * checks the product, shows the loading screen with a cancel button and awaits LoadTemplateSave,
 * which tries the local copy before it calls DownloadPack. LoadWorld then moves the save into
 * SessionManager and hosts. LoadTemplateSave also reads the templates that carry their own save.
 * Failures are logged and come back as false or null, while a cancellation travels as an
 * exception.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Cloud packs: ready-made worlds that are downloaded on first use and kept in the player's data folder.</summary>
public sealed partial class WorldMenu
{
    /// <summary>
    /// The same key has to add and remove the wait, which is why the removal is in a finally block.
    /// </summary>
    const string DownloadWaitRequest = "WorldTemplateDownloading";
    /// <summary>
    /// 64 &lt;&lt; 20 is 67,108,864 bytes, or 64 MiB. It is passed to the downloader, so it applies
    /// to the archive and not to the unpacked files.
    /// </summary>
    const int MaxPackBytes = 64 << 20;

    /// <summary>
    /// Tests only that both files are present. Damage is found later, when TryReadSave reads the
    /// pack.
    /// </summary>
    public static bool PackLoaded(string name) => File.Exists(GetPackPath(name, ".dat")) && File.Exists(GetPackPath(name, ".inf"));

    /// <summary>Throws if the file is missing or damaged. Safe on any thread.</summary>
    public static WorldSave LoadDat(string name) => RecordFile.Read<WorldSave>(GetPackPath(name, ".dat"));

    /// <summary>Downloads and unpacks a pack behind the loading screen. Logs the error and returns false on failure.</summary>
    public static async Task<bool> DownloadPack(string packName, string packUrl, CancellationToken cancellation)
    {
        LoadingMenu.Existing.OrNull()?.AddWaitAction(DownloadWaitRequest);
        try
        {
            var bytes = await Downloader.Default.GetBytesAsync(packUrl, MaxPackBytes, ShowProgress, cancellation);
            await TaskProxy.Run(() => ZipFileUtil.UnZip(GetPackPath(packName, ".zip"), bytes, onEnd: null));
            // An archive can unpack without an error and still lack one of the two files. Throwing
            // here sends that case through the same logging and the same false result as a damaged
            // archive.
            return PackLoaded(packName) ? true : throw new InvalidDataException($"The archive does not hold {packName}.dat and {packName}.inf");
        }
        catch (Exception error) when (error is InvalidDataException || WorldSaveUtil.IsFileError(error))
        {
            Log.Error($"Error downloading data from {packUrl}: {error.Message}");
            return false;
        }
        finally
        {
            LoadingMenu.Existing.OrNull()?.RemoveWaitAction(DownloadWaitRequest);
        }
    }

    /// <summary>
    /// Reads the world of a template or pack on a worker. A pack that is missing or damaged is downloaded first.
    /// Logs the error and returns null on failure.
    /// </summary>
    public static async Task<WorldSave?> LoadTemplateSave(WorldProductData product, CancellationToken cancellation)
    {
        // A product with its own save never reaches the download.
        if (product.worldSaveSO is { } template)
            return await TryReadSave(template.ReadSave, Log.Error);
        // A damaged local copy is only a warning, because a download follows that may replace it.
        // The same failure after the download is an error, since nothing else is tried.
        if (PackLoaded(product.packName) && await TryReadSave(ReadPack, Log.Warning) is { } cached)
            return cached;
        return await DownloadPack(product.packName, product.downloadUrl, cancellation) ? await TryReadSave(ReadPack, Log.Error) : null;

        WorldSave ReadPack() => LoadDat(product.packName);
    }

    /// <summary>
    /// The invariant culture keeps the decimal point the same in every language: 0.5 is shown as
    /// 50.0%. The slider gets the fraction itself.
    /// </summary>
    public static void ShowProgress(float progress) => LoadingMenu.Existing.OrNull()?.ShowLoadingSlider(
        string.Create(CultureInfo.InvariantCulture, $"{LocalizationManager.GetLocalizeData().download} {progress * 100:F1}%"), progress);

    static string GetPackPath(string name, string extension) => Path.Combine(App.PersistentPath, "WorldTemplates", WorldFileName.FromWorldName(name) + extension);

    static async Task<WorldSave?> TryReadSave(Func<WorldSave> read, Action<string> log)
    {
        try
        {
            return await TaskProxy.Run(() =>
            {
                var save = read();
                // Finds a damaged inner stream now, before a world is opened with it.
                _ = WorldState.ReadFrom(save);
                return save;
            });
        }
        catch (Exception error) when (WorldSaveUtil.IsFileError(error))
        {
            log($"The world template can't be read: {error.Message}");
            return null;
        }
    }

    async Task LoadCloudWorldCached(WorldProductData product, bool online)
    {
        // The name finds the files on the disk and the address fetches them, so a product without
        // either is refused before the loading screen appears.
        if (product.packName.Length == 0 || product.downloadUrl.Length == 0)
        {
            Log.Error(product.packName.Length == 0 ? "Pack name is empty" : "Pack Url is empty");
            return;
        }
        // Being offline matters only if the pack is not on the disk and its source needs the
        // network.
        if (!PackLoaded(product.packName) && Downloader.Default.NeedsNetwork(product.downloadUrl) && ConnectionUtil.IsOffline())
        {
            ShowMessage(static texts => texts.dialogTitleNeedDownload, static texts => texts.dialogDescriptionNeedDownload);
            return;
        }
        LoadingMenu.Existing.OrNull()?.Show();
        // The cancel button uses this source. The finally block destroys the button before the
        // source is disposed at the end of the method, so a late press can't reach a disposed
        // source.
        using var cancellation = new CancellationTokenSource();
        var cancelButton = ShowCancelButton(cancellation.Cancel);
        try
        {
            var save = await LoadTemplateSave(product, cancellation.Token);
            // Reading the save on the worker does not watch the token. Without this check, a
            // cancel pressed during that time would still open the world.
            cancellation.Token.ThrowIfCancellationRequested();
            if (save is not null)
                LoadWorld(product, save, online);
            else
                ReportTemplateFailure(static texts => texts.cloudUnavailable);
        }
        catch (OperationCanceledException)
        {
            LobbyScene.HideLoadingMenu();
        }
        finally
        {
            DestroyNow(cancelButton);
        }
    }

    void LoadWorld(WorldProductData product, WorldSave save, bool online)
    {
        var info = product.worldInfo;
        CrashReporter.SendKey("map", info.name.Length > 0 ? info.name : "name_is_null");
        ReportStart(info, online, "start_downloaded_world");
        SetTemplateValues(product, save, online, isAlwaysAtSpawn: true);
        // Comes after SetTemplateValues, which hands the product's own info to SessionManager, so
        // that this limit is the one that counts.
        SessionManager.PlayerCount = online ? NetworkManager.GLOBAL_MAX_PLAYERS : 1;
        SavedWorlds.Host(info.texturePack);
    }

    /// <summary>A button in front of the loading screen.</summary>
    static SceneObject ShowCancelButton(Action cancel)
    {
        var canvas = Ui.Canvas("Download", CanvasOrder.Startup);
        GameUi.Button(canvas.Transform, "CancelDownload", static texts => texts.cancel, cancel).Rect.Pin(Vector2.One, new(-32), new(260, 72));
        // Going back cancels the download just as the button does.
        canvas.SceneObject.Add<BackHandler>().OnBack = cancel;
        return canvas.SceneObject;
    }
}
