using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// A shared template world outlives its master. If the server was lost with it, each peer may have missed other changes. So the new master
/// sends its recently changed cells to all when a guest asks, and the guest then sends back those that only it has changed.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>How long a guest may take to send back what only it has changed, after a flood.</summary>
    const float ResyncSeconds = 120;

    readonly RecentCells recentCells = new();

    /// <summary>On a guest that waits for the new master: its recent cells that no other peer has sent since.</summary>
    HashSet<Vector3Int>? cellsToResend;

    PlayerRef knownMaster;

    internal bool HasMasterChanged { get; private set; }

    /// <summary>A dedicated server survives, and has told everybody the same. Otherwise, each peer may have missed other changes.</summary>
    bool IsServerLostWithMaster => Runner!.Session.AllowsHostMigration;

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_RequestResync(Runner? runner);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Rare, ReceiversOnly = true)]
    private static partial void RPC_CompleteResync(Runner? runner, PlayerRef target);

    static void OnRPC_RequestResync(CallInfo call)
    {
        if (Instance is not { HasMasterChanged: true } hub || !IsFirstRequest(call, PeerRequests.Resync))
            return;
        if (hub.IsServerLostWithMaster)
            hub.GetPeer(call.Sender).ResyncEnd = Time.Now + ResyncSeconds;
        RunInWorldOrder(call, () =>
        {
            if (hub.IsServerLostWithMaster)
                SendCurrentBlocks(hub.recentCells.ToSet());
            RPC_CompleteResync(call.Runner, call.Sender);
            SendDayTime(call.Sender);
            RequestViewDistance(call.Sender);
        });
    }

    static void OnRPC_CompleteResync(CallInfo call) => RunInWorldOrder(call, static () =>
    {
        if (Instance is not { cellsToResend: { } cells } hub)
            return;
        hub.cellsToResend = null;
        SendCurrentBlocks(cells);
        Game.LocalPlayer.Instance?.RepeatLastLoss();
        GameTimeEventHandler.Instance?.RepeatSeeds();
        WorldGeneration.RequestSpawnedChunksFromMaster();
    });

    /// <summary>Fires and fuses burned on the old master only.</summary>
    /// <param name="unjudged">What this player has changed without an answer from the old master.</param>
    void ResumeSimulation(IReadOnlyCollection<Vector3Int> unjudged)
    {
        DropEntity.TakeOver();
        BlockTickSystemMK2.Resume(() => Tick(recentCells.ToSet()));
        Tick(unjudged);
        var blocks = BlockDataBase.Instance;
        foreach (var (index, blockId) in WorldEntity.Instance!.CopyForDownload().Blocks)
            if (blockId == blocks.dynamiteTriggered.id)
                ScheduleExplosion(BlockUtil.GetWorldPositionByIndex(index));

        static void Tick(IEnumerable<Vector3Int> cells)
        {
            foreach (var cell in cells)
                TickSystemProvider.TickSystem?.AddBlockTickAndNeighbors(cell, BlockProvider.GetIgnorePerlin(cell));
        }
    }

    static void SendCurrentBlocks(IEnumerable<Vector3Int> cells) => SendChanges(BULK_UPDATE_BLOCK_STREAM_KEY, [.. cells.Select(GetCurrentBlock).OfType<BlockChange>()]);

    void IRunnerListener.OnHostMigrated(Runner runner) => Resynchronize();

    /// <summary>A dedicated server promotes a guest at once. A session that has to move to a new server first continues in OnHostMigrated.</summary>
    void DetectNewMaster(Runner runner)
    {
        if (runner.MasterPlayer == knownMaster)
            return;
        (knownMaster, HasMasterChanged) = (runner.MasterPlayer, true);
        if (isMaster)
        {
            worldChanges.CatchUp();
            // The first requests may arrive before the next frame.
            foreach (var player in PlayerEntity.All)
                player.LocateBody();
        }
        // Rights end with the master who gave them. A script would run with those of the new one.
        foreach (var peer in peers.Values)
            (peer.IsAdmin, peer.IsMuted) = (false, false);
        MechanismsSystem.Instance?.ClearScripts();
        ResetWorldRules();
        // The new master does not know who has which chest open, and would ignore further changes.
        ChestInteractEntity.TryClose();
        if (!IsServerLostWithMaster)
            Resynchronize();
    }

    /// <summary>Restores the settings with which this peer entered the world. Those of the old master could forbid everybody to join or to build, for good.</summary>
    void ResetWorldRules()
    {
        if (!SessionManager.IsGlobalOnlineWorld || WorldEntity.Instance is not { } world || WorldModeData.GetTemplate((WorldMode)SessionManager.WorldMode) is not { } rules)
            return;
        world.SetMode((WorldMode)SessionManager.WorldMode, rules);
        (world.minAdventureArea, world.maxAdventureArea) = (default, default);
        LightDayNight.Instance.OrNull()?.timeSpeed = 1;
        if (!isMaster)
            return;
        runner!.SetOpen(true);
        runner.SetProperties(SessionLobby.GetGlobalWorldSessionProperties());
        // The last master could have removed them, or left wrong ones beside them, and nobody could come back.
        foreach (var settings in SceneObject.FindAll<CustomPropertiesNetwork>().ToArray())
            runner.Despawn(settings.Object);
        TrySpawnCustomProperties();
        foreach (var player in PlayerEntity.All.ToArray())
            player.ResetIdentity();
        // Each has chosen a mode of its own.
        PlayerEntity.DoForOthers(SendWorldData);
    }

    void Resynchronize()
    {
        var unjudged = unconfirmedWrites.TakeUnjudged();
        if (Runner is { IsMaster: true })
        {
            cellsToResend = null;
            Game.LocalPlayer.Instance?.RepeatLastLoss();
            QueueWorldChange(LocalPlayer, () =>
            {
                SendCurrentBlocks(unjudged);
                ResumeSimulation(unjudged);
            });
            return;
        }
        // Before the new master sends what these cells held until then.
        SendCurrentBlocks(unjudged);
        cellsToResend = IsServerLostWithMaster ? recentCells.ToSet() : [];
        RPC_RequestResync(Runner);
    }

    /// <param name="cell">A cell that changes on this peer.</param>
    /// <param name="isOwn">Its player has changed it, or on the master, somebody for whom the master does it.</param>
    void RememberChange(Vector3Int cell, bool isOwn = true)
    {
        if (!isOwn || BlockTickSystemMK2.Cause is not null)
            Game.LocalPlayer.Instance?.CushionFall(cell);
        if (Runner is { IsOnline: true, Session.EndsWithMaster: false })
            recentCells.Add(cell);
        cellsToResend?.Remove(cell);
    }
}
