namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>By column (x, z): what the minimap shows there instead of the generated terrain.</summary>
    public readonly Dictionary<Vector2Int, (int ShownHeight, int ChangedHeight, ushort ShownBlockId)> mapOverrideBlocks = [];

    /// <summary>Updates the column's override, unless the change is below the block that is shown.</summary>
    public void TryChangeMiniMapData(Vector3Int position, ushort blockID)
    {
        var column = new Vector2Int(position.X, position.Z);
        if (mapOverrideBlocks.TryGetValue(column, out var existing) && position.Y < existing.ShownHeight)
            return;
        var (height, shown) = (position.Y, blockID);
        while (shown == 0 || BlockDataBase.Get(shown) is not { isPresentedOnMap: true })
        {
            if (height < 1)
            {
                shown = (ushort)BlockDataBase.Instance.stone.id;
                break;
            }
            height--;
            shown = ChunkProvider.SafeGet(position.X, height, position.Z) is { isFilledBlockData: true } chunk
                ? chunk.GetBlock(position.X & 15, height & 15, position.Z & 15)
                : SkipChunk(ref height);
        }
        mapOverrideBlocks[column] = (height, position.Y, shown);

        static ushort SkipChunk(ref int height)
        {
            height &= WorldConstants.Mask16;
            return 0;
        }
    }
}
