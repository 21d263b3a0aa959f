using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Block changes. The sender applies a change immediately and sends the final block and state, which receivers write unmodified.
/// Guests send theirs to the master, which sends the others what it accepts. So its order counts on every peer; see <see cref="UnconfirmedWrites"/>.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>A larger batch is sent as several messages.</summary>
    const int MaxChangesPerBatch = 16 * 1024;
    const int MaxChangeBatchBytes = 256 * Kilobyte;

    /// <summary>The same on the master. Larger blocks would wait behind the worlds that newcomers download, and everything else behind them.</summary>
    const int MaxMasterBatch = 300;

    /// <summary>The part of a received batch that is applied without a look at the frame's time budget.</summary>
    const int ChangesPerSlice = 256;

    /// <summary>The master disconnects a player whose unapplied changes exceed this.</summary>
    const int MaxQueuedChangeBytes = 1024 * Kilobyte;

    /// <summary>A guest leaves a session whose changes come so much faster than they can be applied.</summary>
    const int MaxReceivedChangeBytes = 64 * 1024 * Kilobyte;

    /// <summary>
    /// The cells that liquids may newly fill while an online world is open. A guest could otherwise let water fall from the sky until it fills
    /// the world, its save and the memory of all players.
    /// </summary>
    internal const int MaxFloodedCells = 250_000;

    /// <summary>How many liquid sources may form there by themselves. Between two rows of buckets, a whole square would fill, and wash away or burn what stands there.</summary>
    internal const int MaxRisenSources = 600;

    /// <summary>Or nothing would ever flow again.</summary>
    const int FloodedPerMinute = 1000, RisenSourcesPerMinute = 40;

    /// <summary>
    /// How many cells liquids may newly fill each minute once <see cref="MaxFloodedCells"/> are used up, for the guests of each network address and for the host. Otherwise a stranger
    /// far away could keep the water in the bucket with which a friend puts out a fire.
    /// </summary>
    internal const int MaxFloodedPerAddress = 512;

    /// <summary>What any queued message counts towards <see cref="MaxQueuedChangeBytes"/>, in addition to its size.</summary>
    const int QueuedMessageCost = 256;

    readonly WorldChangeQueue worldChanges = new(TimeProvider.System);
    readonly UnconfirmedWrites unconfirmedWrites = new();
    readonly Allowance floods = new(MaxFloodedCells, FloodedPerMinute), risenSources = new(MaxRisenSources, RisenSourcesPerMinute);

    /// <summary>Changes one block for all players.</summary>
    /// <param name="position">The cell.</param>
    /// <param name="side">Its new state byte.</param>
    /// <param name="blockId">Its new block.</param>
    /// <param name="dropReplaced">Whether the replaced block spawns particles, a sound and drops on this peer.</param>
    public static void SendUpdateBlockOthers(Vector3Int position, byte side, ushort blockId, bool dropReplaced)
    {
        var change = WorldGeneration.WithPlacedLiquidSource(new BlockChange(position, side, blockId));
        if (IsClient && !isAdmin)
            change = BuildRights.AsGuest(change);
        if (change.IsValid)
            Instance?.RememberChange(position);
        if (CurrentRunner is { IsOnline: true } runner && change.IsValid)
        {
            var index = BlockUtil.GetIndexByWorldPosition(position);
            if (IsMasterClient)
                RPC_ReceiveUpdateBlockOthers(runner, index, change.State, blockId);
            else
            {
                Instance!.unconfirmedWrites.Add(position);
                RPC_RequestUpdateBlock(runner, index, change.State, blockId);
            }
        }
        new WorldGeneration.UpdateBlock(position, change.State, blockId, isHighPrio: true, dropReplaced) { IsResolved = true }.Execute();
    }

    /// <summary>Applies the batch for all players and empties it.</summary>
    public static void SendBulkUpdateBlock(WorldGeneration.BulkUpdateBlocks? bulk)
    {
        if (bulk is null)
            CrashReporter.SendLog("null_bub_event");
        else
            bulk.Execute(static changes => SendChanges(BULK_UPDATE_BLOCK_STREAM_KEY, changes));
    }

    /// <summary>Applies the results of a block tick batch for all players. The caller reuses the list afterwards.</summary>
    public static void SendTickBlockDataOthers(List<BlockChange> tickData)
    {
        tickData.RemoveAll(HarmsAdventureArea);
        DropEntity.SpawnFor(DropEntity.NaturalSource, () => WorldGeneration.Tick.ApplyTickBlocks(tickData, Stream_RecieveTickBlockDataOthers));
    }

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    public static partial void RPC_ReceiveUpdateBlockOthers(Runner runner, [InRange(0, int.MaxValue)] int index, byte side, ushort blockId);

    /// <summary>
    /// Runs the effect of a received call after the block changes that arrived before it, and not before the world is ready.
    /// A local call runs immediately, like a local block change.
    /// </summary>
    internal static void RunInWorldOrder(CallInfo call, Action action)
    {
        if (call.IsLocal)
            action();
        else
            Instance?.QueueWorldChange(call.Sender, action);
    }

    /// <summary>In the adventure area, fire and liquids may only go out or dry up: players could neither clear them away nor repair what they take.</summary>
    static bool HarmsAdventureArea(BlockChange change) => WorldEntity.IsInsideAdventureArea(change.Position) && BlockProvider.Get(change.Position) is var old
        && change.Block != old && (BlockDataBase.Get(old) is { type: BlockType.Solid } || !BlockUtil.IsAir(change.Block));

    /// <summary>Uses up one of the <see cref="MaxFloodedCells"/>. Returns false if none is left.</summary>
    internal static bool TryFlood(Vector3Int cell) => !WorldHost.Peer.IsShared || Instance is not { } hub
        || BuildRights.CanRemember(cell) && (hub.floods.TryTake(1) || hub.GetBuildPace(BlockTickSystemMK2.CauseAddress).Floods.TryTake(1));

    /// <summary>Uses up one of the <see cref="MaxRisenSources"/>. Returns false if none is left.</summary>
    internal static bool TryFormSource() => !WorldHost.Peer.IsShared || Instance is not { } hub || hub.risenSources.TryTake(1);

    static void Stream_RecieveTickBlockDataOthers(List<BlockChange> changes) => SendChanges(RECIEVE_TICK_BLOCK_DATA_STREAM_KEY, changes);

    /// <param name="kind">The stream by which the others get them from the master.</param>
    /// <param name="changes">The changes, which the caller applies on this peer.</param>
    static void SendChanges(int kind, List<BlockChange> changes)
    {
        if (Instance is not { Runner: { IsOnline: true } runner } hub)
            return;
        foreach (var change in changes)
            hub.RememberChange(change.Position, isOwn: kind != RECIEVE_TICK_BLOCK_DATA_STREAM_KEY);
        if (hub.isMaster && !runner.HasConnections)
            return;
        foreach (var batch in changes.Where(static change => change.IsValid).Chunk(hub.isMaster ? MaxMasterBatch : MaxChangesPerBatch))
        {
            if (hub.isMaster)
                runner.BroadcastReliable(GetStreamKey(kind), BlockChange.Write(batch));
            // While the session moves to a new master, they wait for it.
            else if (!runner.HasConnections || runner.SendReliable(runner.MasterPlayer, GetStreamKey(REQUEST_CHANGES_STREAM_KEY), BlockChange.Write(batch)))
                foreach (var change in batch)
                    hub.unconfirmedWrites.Add(change.Position);
        }
    }

    static void OnRPC_ReceiveUpdateBlockOthers(int index, byte side, ushort blockId, CallInfo call) => RunInWorldOrder(call, () =>
    {
        // Decoded only now, because the world's size is not known until it has loaded.
        var change = new BlockChange(BlockUtil.GetWorldPositionByIndex(index), side, blockId);
        if (change.IsValid && Instance?.TryTakeOver(change) == true)
            new WorldGeneration.UpdateBlock(change.Position, side, blockId, isHighPrio: false, dropReplaced: true) { IsResolved = true }.Execute();
    });

    void ReceiveChanges(PlayerRef sender, byte[] data, Action<List<BlockChange>> apply) => QueueChanges(sender, data, changes => apply(changes.FindAll(TryTakeOver)));

    /// <summary>Hands a received batch over in slices, in as many frames as it needs.</summary>
    void QueueChanges(PlayerRef sender, byte[] data, Action<List<BlockChange>> apply)
    {
        List<BlockChange>? changes = null;
        var next = 0;
        QueueWorldChange(sender, data.Length, () =>
        {
            if (changes is null && !BlockChange.TryRead(data, out changes))
                return true;
            var slice = changes.Slice(next, Math.Min(ChangesPerSlice, changes.Count - next));
            next += slice.Count;
            apply(slice);
            return next == changes.Count;
        });
    }

    /// <summary>Returns false if the master has yet to judge a later change to the cell, which this peer has made.</summary>
    bool TryTakeOver(BlockChange change)
    {
        // The master also sends back what this peer's player has changed.
        var isOwn = unconfirmedWrites.Contains(change.Position);
        RememberChange(change.Position, isOwn);
        return !isOwn;
    }

    void QueueWorldChange(PlayerRef sender, Action action) => QueueWorldChange(sender, 0, () =>
    {
        action();
        return true;
    });

    /// <summary>The step is called until it returns true.</summary>
    void QueueWorldChange(PlayerRef sender, int bytes, Func<bool> step)
    {
        var (peer, cost, address) = (GetLimits(sender), bytes + QueuedMessageCost, Runner?.GetAddressId(sender) ?? 0);
        var pace = isMaster ? GetBuildPace(sender) : null;
        if (isMaster && (peer.QueuedChangeBytes > MaxQueuedChangeBytes || pace?.Messages.TryTake(1) == false))
        {
            DisconnectAfterGrace(sender, DisconnectReasonManager.ReasonCode.TooManyChanges);
            return;
        }
        peer.QueuedChangeBytes += cost;
        if (!isMaster && peer.QueuedChangeBytes > MaxReceivedChangeBytes && peer.QueuedChangeBytes - cost <= MaxReceivedChangeBytes)
        {
            DisconnectReasonManager.Set(DisconnectReasonManager.ReasonCode.PingDisconnect);
            GameManager.ErrorQuitToLobby().Forget();
        }
        var cause = FindCause();
        // This peer may be the master by the time it applies what the last one has sent.
        Action<Action> run = isMaster ? change => BlockTickSystemMK2.RunFrom(cause, change, isResumed: Time.Now < peer.ResyncEnd) : static change => BlockTickSystemMK2.Resume(change);
        worldChanges.Add(isMaster && sender != LocalPlayer ? address : null, () =>
        {
            peer.QueuedChangeBytes -= cost;
            cost = 0;
            // The sender's body may have appeared while this was waiting.
            cause ??= FindCause();
            var isComplete = false;
            DropEntity.SpawnFor(address, () => run(() => isComplete = step()));
            return isComplete;
        });

        Vector3? FindCause() => pace is null ? null : PlayerEntity.GetPlayerByRef(sender)?.KnownPosition;
    }
}
