namespace Tamberlyn.World;

/// <summary>A tick kind: the rule for one family of blocks.</summary>
interface ISystemTick
{
    /// <summary>Examines the cell and appends the resulting block changes to <paramref name="networkTickData"/>.</summary>
    void TickBlock(ushort blockId, Vector3Int position, List<BlockChange> networkTickData);
}
