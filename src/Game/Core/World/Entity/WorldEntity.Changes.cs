namespace Tamberlyn.Game;

/// <summary>Player edits to the world, by world block index. Lock a dictionary to read or write it.</summary>
public sealed partial class WorldEntity
{
    public readonly Dictionary<int, ushort> blocks = [];
    public readonly Dictionary<int, byte> rotations = [];

    /// <summary>The rules of the current game mode.</summary>
    public WorldModeData modeData = new();

    /// <summary>The changes since the world was opened.</summary>
    public readonly Dictionary<int, ushort> changedDuringPlayBlocks = [];
    public readonly Dictionary<int, byte> changedDuringPlayRotations = [];

    /// <summary>Changes received before the local player spawned.</summary>
    public readonly Dictionary<Vector3Int, (ushort Block, byte State)> duringConnectBlocks = [];

    public void SaveBlock(int index, ushort blockId, byte side, bool isDuringPlaytime)
    {
        var recordDuringPlay = isDuringPlaytime && NetworkManager.IsMasterClient;
        SetLocked(blocks, index, blockId);
        if (recordDuringPlay)
            SetLocked(changedDuringPlayBlocks, index, blockId);
        if (!NetworkManager.Instance.Exists())
            return;
        if (side == 0)
        {
            lock (rotations)
                rotations.Remove(index);
            return;
        }
        SetLocked(rotations, index, side);
        if (recordDuringPlay)
            SetLocked(changedDuringPlayRotations, index, side);
    }

    /// <summary>Records a block without changing the cell's saved state.</summary>
    public void SaveBlockOnly(int index, ushort blockId, bool isDuringPlaytime)
    {
        SetLocked(blocks, index, blockId);
        if (isDuringPlaytime && NetworkManager.IsMasterClient)
            SetLocked(changedDuringPlayBlocks, index, blockId);
    }

    /// <summary>Passes <see cref="duringConnectBlocks"/> to their chunks, for generation to apply.</summary>
    public void TryApplyDuringConnectBlocks()
    {
        foreach (var ((x, y, z), (block, state)) in duringConnectBlocks)
        {
            BlockProvider.SetAirOrAnyLoaded(x, y, z, block);
            BlockProvider.SetRotationLoaded(x, y, z, state, withOverride: true);
            if (NetworkManager.IsMasterClient)
                SaveBlock(BlockUtil.GetIndexByWorldPosition(x, y, z), block, state, isDuringPlaytime: true);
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

    /// <summary>Records a block that changed during play.</summary>
    public void CachBlockData(Vector3Int position, ushort newBlockID, ushort oldBlockID, bool updateMinimap, bool cacheDuringPlay)
    {
        if (oldBlockID == BlockDataBase.CommandBlockID)
            MechanismsSystem.Instance?.RemoveScript(position);
        if (!cacheDuringPlay)
            return;
        var index = BlockUtil.GetIndexByWorldPosition(position);
        SetLocked(changedDuringPlayBlocks, index, newBlockID);
        SetLocked(changedDuringPlayRotations, index, BlockProvider.GetRotation(position.X, position.Y, position.Z, 255));
    }

    static void SetLocked<T>(Dictionary<int, T> map, int index, T value)
    {
        lock (map)
            map[index] = value;
    }
}
