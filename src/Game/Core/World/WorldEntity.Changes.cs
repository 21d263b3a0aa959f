namespace Tamberlyn.Game;

/// <summary>What players changed in the world, by world block index. Lock a map to read or write it.</summary>
public sealed partial class WorldEntity
{
    public readonly Dictionary<int, ushort> blocks = [];
    public readonly Dictionary<int, byte> rotations = [];

    /// <summary>The changes since the world was opened.</summary>
    public readonly Dictionary<int, ushort> changedDuringPlayBlocks = [];
    public readonly Dictionary<int, byte> changedDuringPlayRotations = [];

    /// <summary>Changes that arrived before the local player was there, with the state byte of each.</summary>
    public readonly Dictionary<Vector3Int, (ushort Block, byte State)> duringConnectBlocks = [];

    public void SaveBlock(int index, ushort blockId, byte side, bool isDuringPlaytime)
    {
        var isPlayed = isDuringPlaytime && NetworkManager.IsMasterClient;
        Set(blocks, index, blockId);
        if (isPlayed)
            Set(changedDuringPlayBlocks, index, blockId);
        if (!NetworkManager.Instance.Exists())
            return;
        if (side == 0)
        {
            lock (rotations)
                rotations.Remove(index);
            return;
        }
        Set(rotations, index, side);
        if (isPlayed)
            Set(changedDuringPlayRotations, index, side);
    }

    static void Set<T>(Dictionary<int, T> map, int index, T value)
    {
        lock (map)
            map[index] = value;
    }
}
