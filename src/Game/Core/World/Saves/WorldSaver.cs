namespace Tamberlyn.Game;

/// <summary>Saves the world periodically, on leaving, and when the session is lost.</summary>
public sealed class WorldSaver(WorldEntity world)
{
    /// <summary>The delay before a failed save is tried again.</summary>
    const float RetrySeconds = 10;
    const float FirstSaveSeconds = 10;

    /// <summary>Min seconds between two saves for guests, who can buy something every second.</summary>
    const float GuestSaveInterval = 2;

    /// <summary>The time of the next autosave.</summary>
    float timeSavePeriod = float.MaxValue;

    /// <summary>The time of the next save that somebody waits for, if any.</summary>
    float requestedSaveTime = float.MaxValue;
    float lastSaveTime = float.MinValue;

    /// <summary>The running or last save. Its result is the error, or null on success.</summary>
    Task<Exception?> saveTask = Task.FromResult<Exception?>(null);

    /// <summary>The name under which this peer opened the world, once all of its stored state is applied. Null on a guest, which has nothing to save.</summary>
    internal string? saveName;

    /// <summary>The last save failed, and the player was told.</summary>
    internal bool IsFailing { get; private set; }

    bool hasSavedOnLeaving;

    public static bool IsSaving => WorldEntity.Instance is { Saver.saveTask.IsCompleted: false };

    /// <summary>In a global online world every peer saves its own player.</summary>
    internal bool CanSave => WorldEntity.IsGameReady && (SessionManager.IsGlobalOnlineWorld || saveName is not null);

    /// <summary>Takes a snapshot and writes it on a worker. If a save is running, returns that one. The result is the error, or null on success.</summary>
    public Task<Exception?> SaveWorldDataAsync()
    {
        if (!saveTask.IsCompleted || !CanSave)
            return saveTask;
        if (SessionManager.IsGlobalOnlineWorld)
        {
            var (record, worldName) = (LocalPlayer.Instance?.GenerateSaveData(), SessionManager.WorldName);
            return record is null ? saveTask : StartWriting(() => WorldSaveUtil.SavePlayerDataFile(record, worldName));
        }
        if (LocalPlayer.Instance is { } player)
            world.SaveLocally(player);
        QuestSystem.SaveAmount();
        var snapshot = world.TakeSnapshot();
        return StartWriting(() => WriteFiles(snapshot));
    }

    /// <summary>
    /// Saves as soon as possible, and runs the action once the present state is on disk. After a failure, that is with the next save.
    /// A guest's state is on the host's disk.
    /// </summary>
    /// <param name="ifLost">Runs instead if a guest's session ends before the host has confirmed the save.</param>
    internal void RunWhenSaved(Action action, Action? ifLost = null)
    {
        if (!CanSave && NetworkManager.IsClient)
            NetworkManager.RunWhenHostSaved(action, ifLost);
        else
            RunWhenSaved(action, Time.UnscaledNow);
    }

    /// <summary>Host only: the same for a guest whose record has just been stored.</summary>
    internal void RunWhenSavedForGuest(Action action) => RunWhenSaved(action, lastSaveTime + GuestSaveInterval);

    void RunWhenSaved(Action action, float saveTime)
    {
        PresentStateSaved += action;
        requestedSaveTime = Math.Min(requestedSaveTime, saveTime);
    }

    /// <summary>Saves the final state. After a failure it tries again until it succeeds or the player gives up.</summary>
    public async Task SaveBeforeLeaving()
    {
        if (!CanSave)
            return;
        timeSavePeriod = float.MaxValue;
        var texts = LocalizationManager.GetLocalizeData();
        while (true)
        {
            // A running autosave has an older snapshot.
            await saveTask;
            if (await SaveWorldDataAsync() is not { } error)
                break;
            IsFailing = true;
            WaitViewManager.Hide();
            if (App.IsHeadless || await YesNoDialogView.ShowDialog(texts.saveFailedTitle, string.Format(texts.saveFailedLeave, Describe(error))))
                break;
        }
        hasSavedOnLeaving = true;
    }

    /// <summary>Call before the world scene is unloaded. Keeps the host's latest changes when the session ended unexpectedly.</summary>
    public void SaveIfInterrupted()
    {
        if (hasSavedOnLeaving || !CanSave)
            return;
        hasSavedOnLeaving = true;
        saveTask.Wait();
        ReportSaveResult(SaveWorldDataAsync()).Forget();
    }

    /// <summary>Raised once, when a save that began after the subscription has succeeded.</summary>
    event Action? PresentStateSaved;

    async Task RaisePresentStateSaved(Task<Exception?> save)
    {
        (var handlers, PresentStateSaved) = (PresentStateSaved, null);
        if (await save is null)
            SafeEvent.Raise(handlers);
        else
            PresentStateSaved += handlers;
    }

    internal void WaitForSave() => saveTask.Wait();

    internal void ScheduleAutoSave() => timeSavePeriod = SessionManager.SaveWorldPeriod >= 1 ? Time.UnscaledNow + SessionManager.SaveWorldPeriod : float.MaxValue;

    /// <summary>A new world is in no file yet, so a crash would lose all of it.</summary>
    internal void SaveNewWorldSoon()
    {
        if (!world.isLoaded && SessionManager.SaveWorldPeriod >= 1)
            timeSavePeriod = Time.UnscaledNow + FirstSaveSeconds;
    }

    internal void TryAutoSaveWorld()
    {
        if (saveName is not null)
            world.Edits.ReserveSnapshotBuffers();
        if (requestedSaveTime <= Time.UnscaledNow && CanSave && !IsSaving)
            ReportSaveResult(SaveWorldDataAsync()).Forget();
        if (timeSavePeriod >= Time.UnscaledNow)
            return;
        ScheduleAutoSave();
        if (CanSave && !IsSaving)
            ReportSaveResult(SaveWorldDataAsync()).Forget();
        // The host keeps a guest's record, which a crash on either side would otherwise lose for the whole visit.
        else if (WorldEntity.IsGameReady && !SessionManager.IsGlobalOnlineWorld)
            NetworkManager.ActionReceivePlayerSaveOriginalRequest();
    }

    /// <summary>After a failure, schedules a retry and tells the player, once until a save succeeds again.</summary>
    async Task ReportSaveResult(Task<Exception?> save)
    {
        if (await save is not { } error)
        {
            IsFailing = false;
            return;
        }
        // An unreadable save would most likely be written again.
        if (error is not UnreadableSaveException)
            timeSavePeriod = Math.Min(timeSavePeriod, Time.UnscaledNow + RetrySeconds);
        if (IsFailing)
            return;
        IsFailing = true;
        var texts = LocalizationManager.GetLocalizeData();
        await DialogView.ShowDialog(texts.saveFailedTitle, world.Exists() && error is not UnreadableSaveException ? string.Format(texts.saveFailedRetry, error.Message) : Describe(error));
    }

    static string Describe(Exception error) =>
        error is UnreadableSaveException unreadable ? string.Format(LocalizationManager.GetLocalizeData().saveUnreadable, unreadable.Path) : error.Message;

    /// <summary>Runs behind the loading screen, so that the first save does not stall in the JIT compiler. The snapshot is dropped.</summary>
    internal void WarmUpSaving()
    {
        if (saveName is null)
            return;
        LocalPlayer.Instance?.GenerateSaveData();
        world.TakeSnapshot();
        var autoSave = ((Action)TryAutoSaveWorld).Method;
        TaskProxy.Run(() => JitWarmup.Compile(autoSave)).Forget();
    }

    /// <summary>On a thread of its own, so that the save does not queue behind chunk generation.</summary>
    Task<Exception?> StartWriting(Action write)
    {
        (requestedSaveTime, lastSaveTime) = (float.MaxValue, Time.UnscaledNow);
        saveTask = Task.Factory.StartNew(() => TryWrite(write), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        RaisePresentStateSaved(saveTask).Forget();
        return saveTask;
    }

    static void WriteFiles(WorldSnapshot snapshot)
    {
        var data = WorldSaveUtil.SafeGenerateDatSave(snapshot);
        WorldSaveUtil.SaveDatFile(data, WorldSaveUtil.SaveInfFile(snapshot.Info));
    }

    static Exception? TryWrite(Action write)
    {
        try
        {
            write();
            Log.D(WorldEntity.isDebug, "Save completed!");
            return null;
        }
        catch (Exception error)
        {
            Log.Error($"The world could not be saved: {(WorldSaveUtil.IsFileError(error) ? error.Message : error)}");
            return error;
        }
    }
}
