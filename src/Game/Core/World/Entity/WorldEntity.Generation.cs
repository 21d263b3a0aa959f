namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>Notes a block and leaves the state of its cell as it is.</summary>
    public void SaveBlockOnly(int index, ushort blockId, bool isDuringPlaytime)
    {
        Set(blocks, index, blockId);
        if (isDuringPlaytime && NetworkManager.IsMasterClient)
            Set(changedDuringPlayBlocks, index, blockId);
    }
}
