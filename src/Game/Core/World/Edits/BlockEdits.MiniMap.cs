namespace Tamberlyn.Game;

public sealed partial class BlockEdits
{
    /// <summary>By column (x, z): what the minimap shows there instead of the generated terrain.</summary>
    public readonly Dictionary<Vector2Int, (int ShownHeight, int ChangedHeight, ushort ShownBlockId)> mapOverrideBlocks = [];

    /// <summary>Updates the column's override, unless the change is below the block that is shown.</summary>
    public void TryChangeMiniMapData(Vector3Int position, ushort blockID)
    {
        var column = new Vector2Int(position.X, position.Z);
        var changedHeight = position.Y;
        if (mapOverrideBlocks.TryGetValue(column, out var existing))
        {
            if (position.Y < existing.ShownHeight)
                return;
            // Otherwise a tree that is felled from its top would stay on the map.
            changedHeight = Math.Max(changedHeight, existing.ChangedHeight);
        }
        var (height, shown) = (position.Y, blockID);
        while (shown == 0 || BlockDataBase.Get(shown) is not { isPresentedOnMap: true })
        {
            if (height < 1)
            {
                shown = (ushort)BlockDataBase.Instance.stone.id;
                break;
            }
            height--;
            shown = GetExpectedBlock(position with { Y = height });
        }
        mapOverrideBlocks[column] = (height, changedHeight, shown);
    }

    /// <summary>Adds the recorded edits of a saved or downloaded world, once the chunks exist and villages have leveled the ground.</summary>
    internal void AddEditsToMiniMap()
    {
        var highestEdits = new Dictionary<Vector2Int, int>();
        lock (blocks)
            foreach (var index in blocks.Keys)
                if (TryGetCell(index, out var cell) && highestEdits.GetValueOrDefault(new(cell.X, cell.Z)) <= cell.Y)
                    highestEdits[new(cell.X, cell.Z)] = cell.Y;
        foreach (var ((x, z), y) in highestEdits)
            TryChangeMiniMapData(new Vector3Int(x, y, z), GetExpectedBlock(new Vector3Int(x, y, z)));
    }
}
