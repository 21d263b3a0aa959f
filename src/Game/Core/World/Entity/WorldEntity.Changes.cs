namespace Tamberlyn.Game;

/// <summary>Player edits to the world, by world block index. Lock a dictionary to read or write it.</summary>
public sealed partial class WorldEntity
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

    /// <summary>The cells that players have changed.</summary>
    internal int ChangedCellCount => changedDuringPlayBlocks.Count;

    /// <summary>Chest contents by cell. Main thread only.</summary>
    public readonly Dictionary<Vector3Int, ChestSave> chestSaveDictionary = [];

    /// <summary>Changes received before the local player spawned.</summary>
    public readonly Dictionary<Vector3Int, (ushort Block, byte State)> duringConnectBlocks = [];

    public void SaveBlock(int index, ushort blockId, byte side, bool isDuringPlaytime)
    {
        SaveBlockOnly(index, blockId, isDuringPlaytime);
        if (NetworkManager.Instance.Exists())
            SaveRotation(index, side, isDuringPlaytime);
    }

    /// <summary>Records a block without changing the cell's saved state.</summary>
    public void SaveBlockOnly(int index, ushort blockId, bool isDuringPlaytime)
    {
        SetLocked(blocks, index, blockId);
        DistantLand.OnBlockChanged(index, blockId, isDuringPlaytime);
        // Guests record too, because one of them may become the master of a shared world.
        if (isDuringPlaytime)
            SetLocked(changedDuringPlayBlocks, index, blockId);
    }

    /// <summary>Null if the cell has never been changed.</summary>
    internal BlockChange? GetRecordedChange(Vector3Int cell)
    {
        var index = BlockUtil.GetIndexByWorldPosition(cell);
        byte state;
        lock (rotations)
            state = rotations.GetValueOrDefault(index);
        lock (blocks)
            return blocks.TryGetValue(index, out var blockId) ? new BlockChange(cell, state, blockId) : null;
    }

    /// <summary>The changed cells that now hold one of these blocks.</summary>
    internal List<Vector3Int> FindChangedCells(int[] blockIds)
    {
        var cells = new List<Vector3Int>();
        lock (blocks)
            foreach (var (index, blockId) in blocks)
                if (blockIds.Contains(blockId))
                    cells.Add(BlockUtil.GetWorldPositionByIndex(index));
        return cells;
    }

    /// <summary>How many of these blocks players have placed or built, and not removed.</summary>
    internal int CountPlacedBlocks(int[] blockIds)
    {
        lock (changedDuringPlayBlocks)
            return changedDuringPlayBlocks.Values.Count(blockId => blockIds.Contains(blockId));
    }

    /// <summary>Whether the cell holds a block that has been placed or built since the world was created.</summary>
    internal bool IsPlaced(Vector3Int cell)
    {
        lock (changedDuringPlayBlocks)
            return changedDuringPlayBlocks.TryGetValue(BlockUtil.GetIndexByWorldPosition(cell), out var blockId) && BlockUtil.IsNotAir(blockId);
    }

    /// <summary>All such cells in the box.</summary>
    internal List<Vector3Int> FindPlacedCells(CellBox box)
    {
        var cells = new List<Vector3Int>();
        // Indices grow with x first, so most other cells need not be converted.
        var (first, last) = (BlockUtil.GetIndexByWorldPosition(box.Min), BlockUtil.GetIndexByWorldPosition(box.Max));
        lock (changedDuringPlayBlocks)
            foreach (var (index, blockId) in changedDuringPlayBlocks)
                if (index >= first && index <= last && BlockUtil.IsNotAir(blockId) && BlockUtil.GetWorldPositionByIndex(index) is var cell && box.Contains(cell))
                    cells.Add(cell);
        return cells;
    }

    /// <summary>
    /// The cell's block, also where the chunk is not generated yet: there it is the recorded edit, or else the natural ground without caves
    /// and with no structures but the portals. Needs the height map.
    /// </summary>
    internal ushort GetExpectedBlock(Vector3Int cell)
    {
        var chunk = ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z);
        if (chunk is { isWasAnyBlockLoadedOnce: false })
            lock (blocks)
                if (blocks.TryGetValue(BlockUtil.GetIndexByWorldPosition(cell), out var edit))
                    return edit;
        if (chunk is { isFilledBlockData: false } && VillageSystemStandard.Instance?.villageSystem.FindPortalBlock(cell) is { } planned)
            return planned;
        if (chunk is { isFilledBlockData: false } && BlockProvider.FindLayer(cell.Y, PerlinNoise.GetHeightMap(cell.X, cell.Z), sandWidth: 0)?.blockData is { } ground)
            return (ushort)ground.id;
        return BlockProvider.Get(cell);
    }

    /// <summary>Like <see cref="GetExpectedBlock"/>, with the cell's state.</summary>
    internal (ushort Block, byte State) GetExpectedCell(Vector3Int cell) =>
        ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isWasAnyBlockLoadedOnce: false } && GetRecordedChange(cell) is { } edit
            ? (edit.Block, edit.State)
            : (GetExpectedBlock(cell), BlockProvider.GetRotation(cell.X, cell.Y, cell.Z, byte.MaxValue));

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
    internal void CopyEditsToChunk(Chunk chunk)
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

    /// <summary>The bookkeeping after a block change. With both flags off and an old id of 0, it is safe on any thread.</summary>
    public void CachBlockData(Vector3Int position, ushort newBlockID, ushort oldBlockID, bool updateMinimap, bool cacheDuringPlay)
    {
        if (updateMinimap)
            TryChangeMiniMapData(position, newBlockID);
        if (newBlockID == BlockDataBase.PortalID)
            AddPortal(position);
        else if (oldBlockID == BlockDataBase.PortalID)
            RemovePortal(position);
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
}
