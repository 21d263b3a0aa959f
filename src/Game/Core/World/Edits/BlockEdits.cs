namespace Tamberlyn.Game;

/// <summary>
/// The recorded block changes of a world, by world block index: what a save and a joining player need beyond the seed, and what chunks apply when they
/// are generated. Lock a dictionary to read or write it from outside.
/// </summary>
public sealed partial class BlockEdits(WorldEntity world) : WorldEdits
{
    const int InitialEditCapacity = 32768;

    /// <summary>Every changed cell that this peer knows, including those of the world's template.</summary>
    public readonly Dictionary<int, ushort> blocks = new(InitialEditCapacity);

    /// <summary>The states of those cells; no entry means 0.</summary>
    public readonly Dictionary<int, byte> rotations = new(InitialEditCapacity);

    /// <summary>On the master, the changes that belong in the save: all but the template's.</summary>
    public readonly Dictionary<int, ushort> changedDuringPlayBlocks = [];

    /// <summary>Keeps entries of 0, which override a template's state.</summary>
    public readonly Dictionary<int, byte> changedDuringPlayRotations = [];

    /// <summary>Changes received before the local player spawned. Main thread only.</summary>
    public readonly Dictionary<Vector3Int, (ushort Block, byte State)> duringConnectBlocks = [];

    /// <summary>On the master, by region of 2³ blocks: the address of the guest who last changed something there since the world was opened, or 0 if only the master has.</summary>
    readonly Dictionary<Vector3Int, long> lastChangers = [];

    readonly SnapshotBuffer<ushort> blocksBuffer = new();
    readonly SnapshotBuffer<byte> rotationsBuffer = new();

    /// <summary>How many cells players have changed.</summary>
    internal int ChangedCellCount => changedDuringPlayBlocks.Count;

    public override void SaveBlock(int index, ushort blockId, byte side, bool isDuringPlaytime)
    {
        SaveBlockOnly(index, blockId, isDuringPlaytime);
        if (isDuringPlaytime && NetworkManager.IsMasterClient)
            RememberChanger(BlockUtil.GetWorldPositionByIndex(index), DropEntity.CurrentSource);
        if (NetworkManager.Instance.Exists())
            SaveRotation(index, side, isDuringPlaytime);
    }

    /// <summary>Records a block without changing the cell's saved state.</summary>
    public override void SaveBlockOnly(int index, ushort blockId, bool isDuringPlaytime)
    {
        SetLocked(blocks, index, blockId);
        DistantLand.OnBlockChanged(index, blockId, isDuringPlaytime);
        // Guests record too, because one of them may become the master of a shared world.
        if (isDuringPlaytime)
            SetLocked(changedDuringPlayBlocks, index, blockId);
    }

    /// <summary>Who has changed the region of the cell, or else that of a neighbor, which may have supported it.</summary>
    internal long? FindLastChanger(Vector3Int cell)
    {
        foreach (var offset in FaceUtil.CellAndNeighbors)
            if (lastChangers.TryGetValue(GetRegion(cell + offset), out var address))
                return address;
        return null;
    }

    /// <summary>Call every frame, so that a save finds its buffers ready.</summary>
    internal void ReserveSnapshotBuffers()
    {
        blocksBuffer.Reserve(changedDuringPlayBlocks.Count);
        rotationsBuffer.Reserve(changedDuringPlayRotations.Count);
    }

    /// <summary>What belongs in the save. Valid until the next call.</summary>
    internal (ArraySegment<KeyValuePair<int, ushort>> Blocks, ArraySegment<KeyValuePair<int, byte>> Rotations) CopyForSave() =>
        (blocksBuffer.Copy(changedDuringPlayBlocks), rotationsBuffer.Copy(changedDuringPlayRotations));

    /// <summary>What a joining player needs, who loads a template's cells from its own copy.</summary>
    internal (KeyValuePair<int, ushort>[] Blocks, KeyValuePair<int, byte>[] Rotations) CopyForDownload() => world.IsBasedOnSnapshot
        ? (CopyLocked(changedDuringPlayBlocks), CopyLocked(changedDuringPlayRotations))
        : (CopyLocked(blocks), CopyLocked(rotations));

    public override bool TryDefer(BlockChange change)
    {
        duringConnectBlocks[change.Position] = (change.Block, change.State);
        return true;
    }

    /// <summary>Passes <see cref="duringConnectBlocks"/> to their chunks, for generation to apply.</summary>
    public void TryApplyDuringConnectBlocks()
    {
        foreach (var ((x, y, z), (block, state)) in duringConnectBlocks)
        {
            BlockProvider.SetAirOrAnyLoaded(x, y, z, block);
            BlockProvider.SetRotationLoaded(x, y, z, state, withOverride: true);
            SaveBlock(BlockUtil.GetIndexByWorldPosition(x, y, z), block, state, isDuringPlaytime: true);
            CachBlockData(new Vector3Int(x, y, z), block, oldBlockID: 0, updateMinimap: true, cacheDuringPlay: false);
            // A chunk that is already generated applies the change in its next streaming pass.
            if (ChunkProvider.SafeGet(x, y, z) is { isFilledBlockData: true } chunk)
                chunk.isModifiedWithGeneration = true;
        }
        duringConnectBlocks.Clear();
    }

    /// <summary>Copies the recorded edits inside a chunk to that chunk, for generation to apply.</summary>
    public override void CopyEditsToChunk(Chunk chunk)
    {
        lock (blocks)
            ForEachCell(blocks, BlockProvider.SetAirOrAnyLoaded);
        lock (rotations)
            ForEachCell(rotations, static (x, y, z, state) => BlockProvider.SetRotationLoaded(x, y, z, state, withOverride: true));

        void ForEachCell<T>(Dictionary<int, T> map, Action<int, int, int, T> action)
        {
            for (var cell = 0; cell < 4096; cell++)
            {
                var (x, y, z) = chunk.position + ChunkCells.LocalPositionOf(cell);
                if (map.TryGetValue(BlockUtil.GetIndexByWorldPosition(x, y, z), out var value))
                    action(x, y, z, value);
            }
        }
    }

    public override void ForEachEdit(Action<int, ushort> action)
    {
        lock (blocks)
            foreach (var (index, blockId) in blocks)
                action(index, blockId);
    }

    public override void OnChanged(Vector3Int cell, ushort block, ushort oldBlock, bool updateMinimap, bool cacheDuringPlay)
    {
        CachBlockData(cell, block, oldBlock, updateMinimap, cacheDuringPlay);
        if (block != oldBlock && LightGeneration.IsColliderForFixedPos(block))
            LocalPlayer.Instance?.MakeRoomIfEnclosed(cell);
    }

    /// <summary>The bookkeeping after a block change. With both flags off and an old id of 0, it is safe on any thread.</summary>
    public void CachBlockData(Vector3Int position, ushort newBlockID, ushort oldBlockID, bool updateMinimap, bool cacheDuringPlay)
    {
        if (updateMinimap)
            TryChangeMiniMapData(position, newBlockID);
        if (newBlockID == BlockDataBase.PortalID)
            world.Portals.AddPortal(position);
        else if (oldBlockID == BlockDataBase.PortalID)
            world.Portals.RemovePortal(position);
        // A guest forgets the script when the master does, which may take the change back.
        if (oldBlockID == BlockDataBase.CommandBlockID && newBlockID != oldBlockID && !NetworkManager.IsClient)
            MechanismsSystem.Instance?.RemoveScript(position);
        if (cacheDuringPlay && newBlockID != oldBlockID)
            LuckyBlockSpawnSystem.OnBlockReplaced(oldBlockID, position);
        if (!cacheDuringPlay || NetworkManager.IsClient)
            return;
        // A reaction to this change may already have replaced the block, so the cell is read again.
        var index = BlockUtil.GetIndexByWorldPosition(position);
        var isGenerated = ChunkProvider.SafeGet(position.X, position.Y, position.Z) is { isWasAnyBlockLoadedOnce: true };
        SetLocked(changedDuringPlayBlocks, index, isGenerated ? BlockProvider.Get(position) : newBlockID);
        SetLocked(changedDuringPlayRotations, index, BlockProvider.GetRotation(position.X, position.Y, position.Z, 255));
    }

    void SaveRotation(int index, byte state, bool cacheChanged)
    {
        lock (rotations)
        {
            if (state == 0)
                rotations.Remove(index);
            else
                rotations[index] = state;
        }
        if (cacheChanged)
            SetLocked(changedDuringPlayRotations, index, state);
    }

    static void SetLocked<T>(Dictionary<int, T> map, int index, T value)
    {
        lock (map)
            map[index] = value;
    }

    void RememberChanger(Vector3Int cell, long source)
    {
        if (source is not (0 or DropEntity.NaturalSource))
            lastChangers[GetRegion(cell)] = source;
        // The master also changes what guests have set off. Fire, liquids and blasts come from a neighboring cell.
        else if ((source == 0 ? 0 : FindLastChanger(cell)) is { } changer)
            lastChangers.TryAdd(GetRegion(cell), changer);
    }

    static Vector3Int GetRegion(Vector3Int cell) => new(cell.X >> 1, cell.Y >> 1, cell.Z >> 1);
}
