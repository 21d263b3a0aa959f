using System.Runtime.InteropServices;

namespace Tamberlyn.World;

/// <summary>
/// Collects block ticks and runs them in batches, by default one per second. <see cref="BlockData.tickInterval"/> changes that for a block. Tick kinds read the world as it was before the batch; their results are
/// applied and sent to the other players together at its end. Only the master has ticks.
/// </summary>
/// <remarks>
/// The per-cell methods here, in the liquid kinds and in <see cref="WorldGeneration.Tick"/> skip tiered compilation, because a large batch
/// can be their first call and would run in unoptimized code.
/// </remarks>
public sealed class BlockTickSystemMK2 : Component, ITickSystem
{
    /// <summary>Seconds between the batches of blocks that don't state a <see cref="BlockData.tickInterval"/>.</summary>
    internal const float updateFreq = 1;

    /// <summary>Enough for a flood, so that the collections do not grow and trigger a garbage collection in its first batch.</summary>
    const int InitialCapacity = 8192;

    /// <summary>
    /// How far from a change its consequences go in a shared world, in blocks, apart from falls: fires, liquids, and rows of blocks that each hold the next one. Otherwise such a row
    /// would be a fuse to somebody far away.
    /// </summary>
    public const int MaxChainDistance = 64;

    /// <summary>The same for what <see cref="Resume"/> starts again, in any world: what had already ended at its limit would otherwise go as far once more.</summary>
    const int MaxResumedDistance = 4;

    /// <summary>
    /// How far, measured sideways, lava flows on in a shared world where somebody has built or dug beside it, or where it finds a way by itself, and how far the fires go that it lights.
    /// Otherwise a stranger could prepare a stream that others set off.
    /// </summary>
    const int MaxSpreadDistance = 16;

    /// <summary>How long a tick that a guest has caused waits, for example for land that isn't generated. Otherwise the guest could go away first, and then end the wait.</summary>
    const float MaxGuestWait = 10;

    /// <summary>After so many changes in a second, what guests have caused waits for the next. Everybody is told of them, and whatever else the master says waits behind them.</summary>
    internal const int MaxGuestChanges = 4096;

    /// <summary>
    /// How many ticks a second don't wait even then, for the guests of each network address. Otherwise a stranger far away could stop the water that a friend pours on the lava
    /// around them.
    /// </summary>
    internal const int MaxUrgentTicks = 64;

    static readonly FloatRange FireSeconds = new(1, 3);

    /// <summary>The chain of the tick that runs on this thread, or of the change that a guest makes or <see cref="Resume"/> runs.</summary>
    [ThreadStatic] static Chain? chain;

    /// <summary>Guards the collected ticks, which chunk generation adds to from worker threads.</summary>
    readonly Lock collectedLock = new();

    /// <summary>The cells beside a change, which don't wait for an interval.</summary>
    readonly TickQueue forced = new(0);

    /// <summary>One for each interval in use. Replaced when another is needed.</summary>
    TickQueue[] queues;

    /// <summary>World cell index to the time at which the fire in that cell spreads and goes out.</summary>
    readonly Dictionary<int, float> _fireTtl = [];
    readonly List<BlockChange> networkTickData = new(InitialCapacity);
    readonly Dictionary<long, int> recentUrgentTicks = [];
    int recentChanges;
    float recentEnd;

    readonly ISystemTick _attachableTick, _fireTick, _isAirTick, _lavaTick, _partBlockTick, _waterTick, _multipartTick;

    public BlockTickSystemMK2()
    {
        queues = [new(updateFreq), forced];
        _attachableTick = new AttachableTick(this);
        _fireTick = new FireTick(this);
        _isAirTick = new IsAirTick(this);
        _lavaTick = new LavaTick(this);
        _partBlockTick = new PartBlockTick(this);
        _waterTick = new WaterTick(this);
        _multipartTick = new MultipartTick(this);
    }

    /// <summary>Where the guest was who has caused what happens at the moment, or in a shared world, the host who has sent a signal. Null if neither did.</summary>
    public static Vector3? Cause => chain is { HasCause: true } running ? running.Start : null;

    /// <summary>The network address of that guest; 0 without one.</summary>
    public static long CauseAddress => chain?.Address ?? 0;

    /// <summary>Whether the tick that is being processed may be queued again until something else has happened.</summary>
    internal static bool CanWait => chain is not { } running || Time.Now < running.WaitEnd;

    /// <summary>Whether a liquid that is being processed may flow there. The rest of the stream may still dry up.</summary>
    internal static bool CanFlowTo(Vector3Int cell) => chain?.CanSpreadTo(cell) != false;

    /// <summary>Makes a change, such as a spark, from which fire spreads only <see cref="MaxSpreadDistance"/> blocks in a shared world.</summary>
    internal static void SpreadFrom(Vector3Int cell, Action change)
    {
        using var scope = new ChainScope(chain is { } running && WorldHost.Peer.IsShared ? running with { SpreadStart = running.SpreadStart ?? cell } : chain);
        change();
    }

    public bool CanAddTicks { get; set; } = true;

    public bool CanUpdateTicks { get; set; } = true;

    /// <summary>The number of cells that wait for the next batch.</summary>
    internal int PendingCount
    {
        get
        {
            lock (collectedLock)
                return queues.Sum(static queue => queue.Collected.Count);
        }
    }

    /// <summary>Makes a change whose consequences end near the guest who caused it, and not only near the change.</summary>
    /// <param name="cause">Null if no guest did.</param>
    /// <param name="change">Makes it.</param>
    /// <param name="isResumed">It sets no liquid going, like what <see cref="Resume"/> runs.</param>
    public static void RunFrom(Vector3? cause, Action change, bool isResumed = false)
    {
        using var scope = new ChainScope(cause is { } position ? new Chain(Vector3Int.CellOf(position), WaitEnd: Time.Now + MaxGuestWait, IsResumed: isResumed, Address: WorldHost.Peer.GuestAddress) : null);
        change();
    }

    /// <summary>
    /// Makes changes that nobody makes at the moment: saved fires that burn on, what grows, and what a storm does. They set no liquid going. Whatever a stranger has left hanging above
    /// somebody's house would otherwise come a little nearer each time.
    /// </summary>
    /// <param name="change">Makes them.</param>
    /// <param name="maxDistance">How far from each change its consequences go.</param>
    public static void Resume(Action change, int maxDistance = MaxResumedDistance)
    {
        using var scope = new ChainScope(chain ?? new Chain(Start: null, maxDistance, IsResumed: true));
        change();
    }

    public void AddBlockTick(Vector3Int worldPos, ushort blockId) => AddBlockTick(worldPos, blockId, stream: worldPos);

    /// <param name="worldPos">The cell.</param>
    /// <param name="blockId">Its block.</param>
    /// <param name="stream">If it holds lava, too, the change leads that on: it was beside the stream, or whoever made it has dug below.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void AddBlockTick(Vector3Int worldPos, ushort blockId, Vector3Int stream)
    {
        // Whoever becomes the master goes on from what the last one knew, and not from what it has received.
        if (!CanAddTicks || !WorldHost.Peer.IsMaster || BlockUtil.IsOutsideWorld(worldPos))
            return;
        var next = chain is { } running ? running with { Start = running.Start ?? worldPos } : new Chain(worldPos);
        var isLava = blockId == BlockDataBase.LavaID;
        if (next.IsResumed && (isLava || IsWater(blockId)))
            return;
        if (isLava && next.SpreadStart is null && WorldHost.Peer.IsShared && BlockProvider.GetIgnorePerlin(stream) == blockId)
            next = next with { SpreadStart = stream };
        Collect(worldPos, new QueuedTick(blockId, next));
    }

    public void AddBlockTickAndNeighbors(Vector3Int pos, ushort current)
    {
        if (current == BlockDataBase.EmptyID && BlockProvider.Get(pos.X, pos.Y, pos.Z) is var stored && !IsMultiCell(stored))
            current = stored;
        AddBlockTick(pos, current, stream: pos + Vector3Int.Up);
        foreach (var offset in FaceUtil.DirectionFaces)
        {
            // A tick removes a multi-cell block, so only the loss of one of its own cells may queue it.
            var neighbor = BlockProvider.GetIgnorePerlin(pos + offset);
            if (neighbor == current || !IsMultiCell(neighbor))
                AddBlockTick(pos + offset, neighbor);
        }
    }

    public void ForceTick(Vector3Int position)
    {
        lock (collectedLock)
            foreach (var offset in FaceUtil.CellAndNeighbors)
                if (position + offset is var cell && !BlockUtil.IsOutsideWorld(cell))
                    foreach (var queue in queues)
                        if (queue != forced && queue.Collected.Remove(BlockUtil.GetIndexByWorldPosition(cell), out var tick))
                            Collect(forced, cell, tick);
    }

    public void InstantTick(Vector3Int position)
    {
        if (PendingCount == 0)
            return;
        foreach (var offset in FaceUtil.CellAndNeighbors)
            ProcessIfQueued(position + offset);
    }

    protected override void OnCreate()
    {
        if (TickSystemProvider.TickSystem is Component other && other.Exists())
            Destroy(SceneObject);
        else
            TickSystemProvider.TickSystem = this;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(TickSystemProvider.TickSystem, this))
            TickSystemProvider.TickSystem = null;
    }

    protected override void OnLateFrame()
    {
        if (!WorldHost.Peer.IsReady)
            return;
        foreach (var queue in queues)
            // The first cell waits for the whole interval, too.
            if (queue != forced && queue.Collected.Count == 0)
                queue.NextBatchTime = Time.Now + queue.Interval;
            else if (Time.Now > queue.NextBatchTime)
            {
                queue.NextBatchTime = Time.Now + queue.Interval;
                if (CanUpdateTicks)
                    RunBatch(queue);
            }
    }

    void Collect(Vector3Int worldPos, QueuedTick tick)
    {
        lock (collectedLock)
            Collect(GetQueue(tick.BlockId), worldPos, tick);
    }

    static void Collect(TickQueue queue, Vector3Int worldPos, QueuedTick tick)
    {
        ref var waiting = ref CollectionsMarshal.GetValueRefOrAddDefault(queue.Collected, BlockUtil.GetIndexByWorldPosition(worldPos), out var isWaiting);
        if (!isWaiting)
            waiting = tick;
        // A chain doesn't begin again at thin lava, which queues its own ticks.
        else if (tick.Chain.EndsBefore(waiting.Chain, worldPos))
            waiting = waiting with { Chain = tick.Chain };
        // A block of several cells that has lost one may stand where another has waited.
        if (waiting.BlockId != tick.BlockId && IsMultiCell(tick.BlockId) && BlockProvider.GetIgnorePerlin(worldPos) == tick.BlockId)
            waiting = waiting with { BlockId = tick.BlockId };
    }

    /// <summary>Runs a batch for all blocks.</summary>
    internal void RunBatch()
    {
        foreach (var queue in queues)
            RunBatch(queue);
    }

    /// <summary>Processes every queued cell once. Ticks that are added meanwhile wait for the next batch.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void RunBatch(TickQueue queue)
    {
        if (Time.Now >= recentEnd)
        {
            (recentChanges, recentEnd) = (0, Time.Now + updateFreq);
            recentUrgentTicks.Clear();
        }
        lock (collectedLock)
            (queue.Ongoing, queue.Collected) = (queue.Collected, queue.Ongoing);
        try
        {
            foreach (var (index, tick) in queue.Ongoing)
                if (MayRun(tick.Chain))
                    RunTick(BlockUtil.GetWorldPositionByIndex(index), tick);
                else
                    Collect(BlockUtil.GetWorldPositionByIndex(index), tick);
            recentChanges += networkTickData.Count;
            if (networkTickData.Count > 0)
                WorldHost.Peer.SendTickResults(networkTickData);
        }
        finally
        {
            queue.Ongoing.Clear();
            networkTickData.Clear();
        }
    }

    bool MayRun(Chain chain) => !chain.HasCause || recentChanges + networkTickData.Count < MaxGuestChanges
        || CollectionsMarshal.GetValueRefOrAddDefault(recentUrgentTicks, chain.Address, out _)++ < MaxUrgentTicks;

    /// <summary>
    /// Whether the cell touches a chunk that is not generated yet. A liquid waits there, or it would flow into rock and over saved buildings.
    /// So does a block that needs support or its other half, which seem to be missing.
    /// </summary>
    static bool IsBesideUnfinishedChunk(Vector3Int position)
    {
        for (var touched = ChunkCells.TouchedNeighborMasks[ChunkCells.IndexOf(position)]; touched != 0; touched &= touched - 1)
            if (ChunkProvider.TryGetChunkNoWarn(position)?.GetNeighborhoodChunk(BitOperations.TrailingZeroCount(touched)) is { isWasAnyBlockLoadedOnce: false })
                return true;
        return false;
    }

    /// <summary>Plants under water pass the flow on.</summary>
    static bool IsWater(ushort blockId) => blockId == BlockDataBase.WaterID || BlockDataBase.Get(blockId) is { shape: BlockShape.SeaPlant };

    static bool IsMultiCell(ushort blockId) => BlockDataBase.Get(blockId)?.HasAdditionalParts() == true;

    void ProcessIfQueued(Vector3Int position)
    {
        if (BlockUtil.IsOutsideWorld(position))
            return;
        var index = BlockUtil.GetIndexByWorldPosition(position);
        foreach (var queue in queues)
        {
            QueuedTick tick;
            lock (collectedLock)
            {
                if (!queue.Collected.TryGetValue(index, out tick) || !MayRun(tick.Chain))
                    continue;
                queue.Collected.Remove(index);
            }
            RunTick(position, tick);
        }
    }

    TickQueue GetQueue(ushort blockId)
    {
        var interval = (IsWater(blockId) ? BlockDataBase.Instance.water : BlockDataBase.Get(blockId))?.tickInterval ?? updateFreq;
        foreach (var queue in queues)
            if (queue.Interval == interval)
                return queue;
        queues = [new TickQueue(interval), .. queues];
        return queues[0];
    }

    void RunTick(Vector3Int position, QueuedTick tick)
    {
        var hasEnded = HasEnded(tick.Chain, position);
        if ((hasEnded || !tick.Chain.CanSpreadTo(position)) && BlockProvider.GetIgnorePerlin(position) == BlockDataBase.FireID)
            networkTickData.Add(new BlockChange(position, 0, BlockDataBase.AirID));
        else if (!hasEnded)
        {
            using var scope = new ChainScope(tick.Chain);
            ProcessTick(position, tick);
        }
    }

    /// <summary>Whether the chain ends before the cell. What hangs in the air goes on, to the ground, unless a guest has caused it: it would come down on somebody's house.</summary>
    static bool HasEnded(Chain chain, Vector3Int position) =>
        // Most ticks are near, and need no look at the block.
        chain.GetRest(position, isFalling: false) < 0 && (WorldHost.Peer.IsShared || chain.IsAlwaysLimited)
        && (chain.HasCause || chain.IsResumed || chain.GetRest(position) < 0 || BlockProvider.GetIgnorePerlin(position) == BlockDataBase.FireID
            || !BlockUtil.IsAir(BlockProvider.GetIgnorePerlin(position + Vector3Int.Down)));

    /// <summary>
    /// Ticks the block that the cell holds now, which may have changed since it was queued. The rule of the queued block would, for example,
    /// dry up a wall that a player has just built into a stream.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void ProcessTick(Vector3Int position, QueuedTick tick)
    {
        var blockId = BlockProvider.GetIgnorePerlin(position);
        if (blockId != BlockDataBase.FireID && _fireTtl.Count > 0)
            _fireTtl.Remove(BlockUtil.GetIndexByWorldPosition(position));
        if (BlockDataBase.Get(blockId) is not { } block || block.HasAdditionalParts() && blockId != tick.BlockId)
            return;
        var isWater = IsWater(blockId);
        if ((isWater || blockId == BlockDataBase.LavaID || !block.isCanFly || block.isPartBlock) && IsBesideUnfinishedChunk(position))
        {
            if (CanWait)
                AddBlockTick(position, blockId);
            return;
        }
        if (isWater)
        {
            _waterTick.TickBlock(blockId, position, networkTickData);
            return;
        }
        if (blockId == BlockDataBase.FireID)
            ProcessFire(position);
        else if (blockId == BlockDataBase.LavaID)
            _lavaTick.TickBlock(blockId, position, networkTickData);
        if (!block.isCanFly)
            (block.isUseSpecialWallAttachement ? _attachableTick : _isAirTick).TickBlock(blockId, position, networkTickData);
        if (block.isPartBlock)
            (block.HasAdditionalParts() ? _multipartTick : _partBlockTick).TickBlock(blockId, position, networkTickData);
    }

    void ProcessFire(Vector3Int position)
    {
        var index = BlockUtil.GetIndexByWorldPosition(position);
        if (!_fireTtl.TryGetValue(index, out var burnTime))
            _fireTtl[index] = Time.Now + FireSeconds.PickRandom();
        else if (burnTime < Time.Now)
        {
            _fireTtl.Remove(index);
            _fireTick.TickBlock(BlockDataBase.FireID, position, networkTickData);
            return;
        }
        AddBlockTick(position, BlockDataBase.FireID);
    }

    /// <param name="BlockId">The first block that was queued for the cell.</param>
    /// <param name="Chain">What led to the tick.</param>
    readonly record struct QueuedTick(ushort BlockId, Chain Chain);

    /// <param name="Start">The cell of the first change, or of the guest who made it. Null if each change begins a chain of its own.</param>
    /// <param name="MaxDistance">How far it goes, in blocks.</param>
    /// <param name="WaitEnd">Until when its ticks wait.</param>
    /// <param name="IsResumed">See <see cref="Resume"/>.</param>
    /// <param name="SpreadStart">From where <see cref="MaxSpreadDistance"/> counts: lava that was there before, or what it has lit. Null without that limit.</param>
    /// <param name="Address">See <see cref="CauseAddress"/>.</param>
    readonly record struct Chain(Vector3Int? Start, int MaxDistance = MaxChainDistance, float WaitEnd = float.PositiveInfinity, bool IsResumed = false, Vector3Int? SpreadStart = null, long Address = 0)
    {
        /// <summary>See <see cref="Cause"/>.</summary>
        public bool HasCause => float.IsFinite(WaitEnd);

        public bool IsAlwaysLimited => MaxDistance == MaxResumedDistance || HasCause;

        /// <summary>Whether a liquid or fire may go there.</summary>
        public bool CanSpreadTo(Vector3Int cell) => SpreadStart is not { } start || Vector3.Distance(start with { Y = cell.Y }, cell) <= MaxSpreadDistance;

        /// <summary>Whoever leads on a stream leads it no farther than one of their own, also towards its source.</summary>
        public bool EndsBefore(Chain other, Vector3Int end) => HasCause == other.HasCause ? GetRest(end) < other.GetRest(end) : HasCause;

        /// <summary>How much farther it goes. What falls goes down to the ground.</summary>
        public float GetRest(Vector3Int end, bool isFalling = true)
        {
            var start = Start.GetValueOrDefault();
            return MaxDistance - Vector3.Distance(start, isFalling ? end with { Y = Math.Max(end.Y, start.Y) } : end);
        }
    }

    /// <summary>Makes a chain the current one of this thread until the end of the scope.</summary>
    readonly ref struct ChainScope
    {
        readonly Chain? previous = chain;

        public ChainScope(Chain? next) => chain = next;

        public void Dispose() => chain = previous;
    }

    /// <summary>The cells that wait for the next batch of their interval, in seconds.</summary>
    sealed class TickQueue(float interval)
    {
        public readonly float Interval = interval;

        /// <summary>By world cell index.</summary>
        public Dictionary<int, QueuedTick> Collected = new(InitialCapacity);
        public Dictionary<int, QueuedTick> Ongoing = new(InitialCapacity);
        public float NextBatchTime;
    }
}
