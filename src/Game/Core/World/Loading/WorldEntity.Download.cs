/*
 * Merges stored cells into Edits in layers: the template first, then, on a client, the master's
 * blocks and rotations over it. DownloadWorld runs the stages in order, and each waits in
 * WaitForStage until its condition holds. Network events hand raw bytes to ReadDownload, which
 * deserializes them on a worker, one part at a time. Chests and scripts are only kept in fields
 * here. Progress reports and merged slices renew lastProgressTime, which the stage's time limit
 * depends on.
 */
using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>Fetches what generation can't give, before the loading sequence: a template's cells and, on a client, the master's changes.</summary>
public sealed partial class WorldEntity
{
    /// <summary>
    /// The numeric value is the stage's index on the loading bar and the number of members is its
    /// stage count, so the order here must be the order of loading.
    /// </summary>
    enum LoadingStage { Properties, Blocks, Rotations, ApplyingData, Chunks }

    /// <summary>How long one frame merges received blocks. Only the loading screen is drawn meanwhile.</summary>
    static readonly TimeSpan MergeBudget = TimeSpan.FromMilliseconds(25);

    /// <summary>Chests and scripts can only be checked once the world's size is set, so they wait here.</summary>
    ChestSave?[] downloadedChests = [];
    (int Index, string Text)[] downloadedScripts = [];

    /// <summary>The parts are read one after another, because each takes several times its size in memory meanwhile.</summary>
    readonly SemaphoreSlim downloadReader = new(1);

    static LocalizationData Texts => LocalizationManager.GetLocalizeData();

    /// <summary>On the master: the current state for a joining player.</summary>
    internal WorldDownload CopyForDownload()
    {
        var (blocks, rotations) = Edits.CopyForDownload();
        var chests = chestSaveDictionary.Select(static entry => new ChestSave(entry.Key, entry.Value.inventory));
        // The chest query is lazy and is only run here, by the spread. Without a MechanismsSystem
        // the script list is empty.
        return new(blocks, rotations, [.. chests], MechanismsSystem.Instance?.GetScriptsSave() ?? []);
    }

    async Task DownloadWorld()
    {
        LoadingMenu.Existing.OrNull()?.StartStagedLoading(Enum.GetValues<LoadingStage>().Length);
        ReportProgress(LoadingStage.Properties, 0, Texts.waitingForWorldProperties);
        if (IsBasedOnSnapshot)
            await MergeTemplate();
        // The pattern also fails on null, so a game without a network manager skips the download
        // just as the master does.
        if (NetworkManager.Instance is { isMaster: false } hub)
        {
            await WaitForBanCheck();
            var size = await DownloadSize(hub);
            await DownloadCells(hub, size);
            await DownloadChestsAndScripts(hub, size);
        }
        ReportProgress(LoadingStage.ApplyingData, 1, Texts.applyingData);
    }

    async Task MergeTemplate()
    {
        if (GetWorldByName(basedOnSnapshot) is not { } product)
        {
            // The host's own changes load without it, but a guest would see another world than the host.
            if (NetworkManager.IsClient)
                throw new LoadingStoppedException($"The world template '{basedOnSnapshot}' is not installed");
            Log.Warning($"The world template '{basedOnSnapshot}' is not installed");
            return;
        }
        // A template that is installed but yields no save stops the loading for the host too,
        // unlike a missing one.
        var save = await WorldMenu.LoadTemplateSave(product, loadingCancellation.Token)
            ?? throw new LoadingStoppedException($"The world template '{basedOnSnapshot}' can't be loaded");
        // Checked before the merge, so that a load cancelled in the meantime leaves Edits
        // untouched.
        loadingCancellation.Token.ThrowIfCancellationRequested();
        await MergeBlocks(BlockEdits.DeserializeBlocksIdsArray(save.blocks ?? []), cacheChanged: false);
        Edits.MergeRotations(save.rotations ?? [], cacheChanged: false);
    }

    async Task<WorldDownloadSize> DownloadSize(NetworkManager hub)
    {
        WorldDownloadSize? size = null;
        // Subscribed before the request is sent, so the answer can't arrive unheard.
        hub.OnRecievePropertySizeEvent += received => size = received;
        NetworkManager.SendPropertySizeRequest();
        await WaitForStage("properties", () => size is not null);
        ReportProgress(LoadingStage.Properties, 1, $"{Texts.waitingForWorldProperties} ({size!.Value.PropertySize / 1024}K)");
        return size.Value;
    }

    /// <summary>Both arrays are requested at once, so that one arrives while the other is read and merged.</summary>
    async Task DownloadCells(NetworkManager hub, WorldDownloadSize size)
    {
        // Null means that the part is still to come. An empty part gets a finished task instead,
        // so it is never requested and its wait ends at once.
        var receivedBlocks = size.Blocks > 0 ? null : Task.FromResult<Dictionary<int, ushort>>([]);
        var receivedRotations = size.Rotations > 0 ? null : Task.FromResult<object[]>([]);
        // Cleared before the handlers are attached: it may still be true from the template, and
        // rotation progress would then move the bar past the blocks stage.
        Edits.isBlocksRecieved = false;
        hub.OnRecievePropertyBlocksProgress += OnBlockProgress;
        hub.OnRecievePropertyRotationsProgress += OnRotationProgress;
        hub.OnRecievePropertyBlocksEvent += OnBlocks;
        hub.OnRecievePropertyRotationsEvent += OnRotations;
        if (size.Blocks > 0)
            NetworkManager.SendPropertyBlocksRequest();
        if (size.Rotations > 0)
            NetworkManager.SendPropertyRotationsRequest();
        // A read that failed is completed as well, so the wait ends and the await below throws its
        // exception.
        await WaitForStage("blocks", () => receivedBlocks is { IsCompleted: true });
        await MergeBlocks(await receivedBlocks!, cacheChanged: true);
        // Rotations may have been read long before this, but they are merged only when all the
        // blocks are in.
        await WaitForStage("rotations", () => receivedRotations is { IsCompleted: true });
        Edits.MergeRotations(await receivedRotations!, cacheChanged: true);
        hub.OnRecievePropertyBlocksProgress -= OnBlockProgress;
        hub.OnRecievePropertyRotationsProgress -= OnRotationProgress;
        hub.OnRecievePropertyBlocksEvent -= OnBlocks;
        hub.OnRecievePropertyRotationsEvent -= OnRotations;

        void OnBlockProgress(float progress) => ReportProgress(LoadingStage.Blocks, progress, null);

        // The bar only moves on when the blocks are merged, but any progress restarts the time limit.
        void OnRotationProgress(float progress)
        {
            lastProgressTime = Time.RealTimeSeconds;
            if (Edits.isBlocksRecieved)
                ReportProgress(LoadingStage.Rotations, progress, Texts.populatingBlocksMeta);
        }

        // The first message starts the read at once, without waiting for the merge. A repeated one
        // is ignored, since the task is already set.
        void OnBlocks(byte[] data) => receivedBlocks ??= ReadDownload(() => BlockEdits.DeserializeBlocksIdsArray(BinarySerializer.Deserialize<object[]>(data)));

        void OnRotations(byte[] data) => receivedRotations ??= ReadDownload(() => BinarySerializer.Deserialize<object[]>(data));
    }

    async Task DownloadChestsAndScripts(NetworkManager hub, WorldDownloadSize size)
    {
        var receivedChests = size.Chests > 0 ? null : Task.FromResult<ChestSave?[]>([]);
        var receivedScripts = size.Scripts > 0 ? null : Task.FromResult<(int, string)[]>([]);
        // The rotations' progress event serves here only as a sign of life that restarts the time
        // limit; the bar stays where it is.
        hub.OnRecievePropertyRotationsProgress += OnProgress;
        hub.OnRecievePropertyChestEvent += OnChests;
        hub.OnRecievePropertyScriptEvent += OnScripts;
        if (size.Chests > 0)
            NetworkManager.SendPropertyChestDataRequest();
        if (size.Scripts > 0)
            NetworkManager.SendPropertyScriptDataRequest();
        // Both parts share one wait, because they are requested together and may arrive in either
        // order.
        await WaitForStage("chests and scripts", () => receivedChests is { IsCompleted: true } && receivedScripts is { IsCompleted: true });
        (downloadedChests, downloadedScripts) = (await receivedChests!, await receivedScripts!);
        hub.OnRecievePropertyRotationsProgress -= OnProgress;
        hub.OnRecievePropertyChestEvent -= OnChests;
        hub.OnRecievePropertyScriptEvent -= OnScripts;

        void OnProgress(float progress) => lastProgressTime = Time.RealTimeSeconds;

        void OnChests(byte[] data) => receivedChests ??= ReadDownload(() => BinarySerializer.Deserialize<ChestSave?[]>(data));

        void OnScripts(byte[] data) => receivedScripts ??= ReadDownload(() => BinarySerializer.Deserialize<(int, string)[]>(data));
    }

    async Task<T> ReadDownload<T>(Func<T> read)
    {
        // Stays outside the try: a cancelled wait has not taken the slot, and releasing it anyway
        // would let two reads run at once.
        await downloadReader.WaitAsync(loadingCancellation.Token);
        try
        {
            // The await is needed here. Returning the task itself would run the finally block, and
            // free the slot, while the read is still going on.
            return await TaskProxy.Run(read);
        }
        finally
        {
            downloadReader.Release();
        }
    }

    Task MergeBlocks(Dictionary<int, ushort> cells, bool cacheChanged)
    {
        // The flag ends the wait below, so one left over from an earlier merge must be cleared
        // before the first slice runs.
        Edits.isBlocksRecieved = false;
        var slices = Edits.UnpackBlocks(cells, cacheChanged);
        return WaitForStage("blocks", () =>
        {
            // MoveNext merges a slice before the clock is checked, so each call makes progress
            // even when a slice is slow. Slices of 10 ms give three per call: the checks at 10 and
            // 20 ms pass, and the one at 30 ms ends the loop.
            for (var start = Stopwatch.GetTimestamp(); slices.MoveNext() && Stopwatch.GetElapsedTime(start) < MergeBudget;)
                lastProgressTime = Time.RealTimeSeconds;
            return Edits.isBlocksRecieved;
        });
    }

    /// <summary>Also restarts the stage's time limit. A null text keeps the current one.</summary>
    void ReportProgress(LoadingStage stage, float progress, string? text)
    {
        lastProgressTime = Time.RealTimeSeconds;
        // Without a loading menu only the time limit is renewed.
        LoadingMenu.Existing.OrNull()?.SetStagedProgress(text, (int)stage, progress);
    }
}
