namespace Tamberlyn.Game;

/// <summary>Fetches what generation can't give, before the loading sequence: a template's cells and, on a client, the master's changes.</summary>
public sealed partial class WorldEntity
{
    enum LoadingStage { Properties, Blocks, Rotations, ApplyingData, Chunks }

    /// <summary>Chests and scripts can only be checked once the world's size is set, so they wait here.</summary>
    readonly List<(Vector3Int Cell, ulong[] Slots)> downloadedChests = [];
    readonly List<(Vector3Int Cell, string Script)> downloadedScripts = [];

    static LocalizationData Texts => LocalizationManager.GetLocalizeData();

    /// <summary>On the master: the current state for a joining player, who loads a template's cells from its own copy.</summary>
    internal WorldDownload CopyForDownload() => new(
        CopyLocked(IsBasedOnSnapshot ? changedDuringPlayBlocks : blocks),
        CopyLocked(IsBasedOnSnapshot ? changedDuringPlayRotations : rotations),
        [.. chestSaveDictionary],
        [.. MechanismsSystem.Instance?.scripts ?? new Dictionary<Vector3Int, string>()]);

    /// <summary>Stores a chest that the master has sent.</summary>
    internal void StoreChest(Vector3Int cell, ulong[] slots)
    {
        if (!BlockUtil.IsOutsideWorld(cell))
            chestSaveDictionary[cell] = new ChestSave(cell, NetworkManager.Des(slots));
    }

    async Task DownloadWorld()
    {
        LoadingMenu.Existing.OrNull()?.StartStagedLoading(Enum.GetValues<LoadingStage>().Length);
        ReportProgress(LoadingStage.Properties, 0, Texts.waitingForWorldProperties);
        if (IsBasedOnSnapshot)
            await MergeTemplate();
        if (NetworkManager.Instance is { isMaster: false } hub)
        {
            await WaitForBanCheck();
            var size = await DownloadSize(hub);
            if (size.Blocks > 0)
                await DownloadBlocks(hub);
            if (size.Rotations > 0)
                await DownloadRotations(hub, size.Rotations);
            await DownloadChestsAndScripts(hub, size);
        }
        ReportProgress(LoadingStage.ApplyingData, 1, Texts.applyingData);
    }

    async Task MergeTemplate()
    {
        if (GetWorldByName(basedOnSnapshot)?.worldSaveSO is not { } template)
        {
            // The host's own changes load without it, but a guest would see another world than the host.
            if (NetworkManager.IsClient)
                throw new LoadingStoppedException($"The world template '{basedOnSnapshot}' is not installed");
            Log.Warning($"The world template '{basedOnSnapshot}' is not installed");
            return;
        }
        template.WorldSerializedToWorldSave();
        await MergeBlocks(DeserializeBlocksIdsArray(template.worldSave.blocks ?? []), cacheChanged: false);
        MergeRotations(template.worldSave.rotations ?? [], cacheChanged: false);
    }

    async Task<WorldDownloadSize> DownloadSize(NetworkManager hub)
    {
        WorldDownloadSize? size = null;
        hub.OnRecievePropertySizeEvent += received => size = received;
        NetworkManager.SendPropertySizeRequest();
        await WaitForStage("properties", () => size is not null);
        ReportProgress(LoadingStage.Properties, 1, $"{Texts.waitingForWorldProperties} ({size!.Value.PropertySize / 1024}K)");
        return size.Value;
    }

    async Task DownloadBlocks(NetworkManager hub)
    {
        Task<Dictionary<int, ushort>>? received = null;
        hub.OnRecievePropertyBlocksProgress += OnProgress;
        hub.OnRecievePropertyBlocksEvent += OnReceived;
        NetworkManager.SendPropertyBlocksRequest();
        await WaitForStage("blocks", () => received is { IsCompleted: true });
        hub.OnRecievePropertyBlocksProgress -= OnProgress;
        hub.OnRecievePropertyBlocksEvent -= OnReceived;
        await MergeBlocks(await received!, cacheChanged: true);

        void OnProgress(float progress) => ReportProgress(LoadingStage.Blocks, progress, null);

        void OnReceived(byte[] data) => received ??= TaskProxy.Run(() => DeserializeBlocksIdsArray(BinarySerializer.Deserialize<object[]>(data)));
    }

    async Task DownloadRotations(NetworkManager hub, int total)
    {
        var receivedCount = 0;
        hub.OnRecievePropertyRotationsEvent += OnSlice;
        NetworkManager.SendPropertyRotationsRequest();
        await WaitForStage("rotations", () => receivedCount >= total);
        hub.OnRecievePropertyRotationsEvent -= OnSlice;

        void OnSlice(object[] slice)
        {
            MergeRotations(slice, cacheChanged: true);
            receivedCount += slice.Length;
            ReportProgress(LoadingStage.Rotations, (float)receivedCount / total, Texts.populatingBlocksMeta);
        }
    }

    async Task DownloadChestsAndScripts(NetworkManager hub, WorldDownloadSize size)
    {
        hub.OnRecievePropertyChestEvent += OnChest;
        hub.OnRecievePropertyScriptEvent += OnScript;
        if (size.Chests > 0)
            NetworkManager.SendPropertyChestDataRequest();
        await WaitForStage("chests", () => downloadedChests.Count >= size.Chests);
        if (size.Scripts > 0)
            NetworkManager.SendPropertyScriptDataRequest();
        await WaitForStage("scripts", () => downloadedScripts.Count >= size.Scripts);
        hub.OnRecievePropertyChestEvent -= OnChest;
        hub.OnRecievePropertyScriptEvent -= OnScript;

        void OnChest(Vector3Int cell, ulong[] slots) => downloadedChests.Add((cell, slots));

        void OnScript(Vector3Int cell, string script) => downloadedScripts.Add((cell, script));
    }

    Task MergeBlocks(Dictionary<int, ushort> cells, bool cacheChanged)
    {
        isBlocksRecieved = false;
        StartRoutine(UnpackBlocks(cells, cacheChanged));
        return WaitForStage("blocks", () => isBlocksRecieved);
    }

    void MergeRotations(object[] pairs, bool cacheChanged)
    {
        foreach (var (index, state) in DeserializeBlocksPropertyArray(pairs))
            if (IsCellIndex(index))
                SaveRotation(index, state, cacheChanged);
    }

    /// <summary>Also restarts the stage's time limit. A null text keeps the current one.</summary>
    void ReportProgress(LoadingStage stage, float progress, string? text)
    {
        lastProgressTime = Time.RealTimeSeconds;
        LoadingMenu.Existing.OrNull()?.SetStagedProgress(text, (int)stage, progress);
    }
}
