namespace Tamberlyn.Game;

/// <summary>The blocks and the pivot of the structure that is being edited, and the edits on them. Knows nothing of input or rendering.</summary>
public abstract class BlockSpawnerBase
{
    readonly Dictionary<Vector3Int, BuilderBlock> blocks = [];

    public Vector3Int pivotStructure;

    protected BlockSpawnerBase() => pivotStructure = new(Settings.GridSize.X / 2, 0, Settings.GridSize.Z / 2);

    public event Action? BlocksChanged;

    public SettingsStructureBuilder Settings { get; } = new();

    public IReadOnlyDictionary<Vector3Int, BuilderBlock> BlockDictionary => blocks;

    public abstract ChangesHistoryManager History { get; }

    /// <summary>Fills the box. Cells that already hold that block keep their rotation.</summary>
    public void TrySpawnArea(CellBox box, BuilderBlock block)
    {
        block = Validate(box.Min, block);
        Edit(box.Where(cell => GetBlock(cell)?.Id != block.Id), _ => block);
        OnAreaEdited();
    }

    public void TryDespawnArea(CellBox box)
    {
        Edit(box, static _ => null);
        OnAreaEdited();
    }

    /// <summary>Shifts all blocks, as one step of the history. Blocks that leave the building volume are removed. The pivot stays.</summary>
    public void MoveStructure(Vector3Int offset) => Edit(blocks.Keys.Union(blocks.Keys.Select(cell => cell + offset)), cell => GetBlock(cell - offset));

    /// <summary>Writes cells without recording them in the history. Null empties a cell.</summary>
    public void ChangeBlocks(IEnumerable<(Vector3Int Cell, BuilderBlock? Block)> cells)
    {
        foreach (var (cell, block) in cells)
            if (block is null)
                blocks.Remove(cell);
            else
                blocks[cell] = block.Value;
        BlocksChanged?.Invoke();
    }

    /// <summary>Moves the pivot to the cell if it holds a block.</summary>
    public void SelectedPivot(Vector3Int cell)
    {
        if (blocks.ContainsKey(cell))
            pivotStructure = cell;
        else
            Log.Info("The pivot is behind the object");
    }

    /// <summary>The cells of the box as a structure.</summary>
    public StructureData CreateStructure(CellBox box)
    {
        var cells = box.Select(GetBlock).ToArray();
        var structure = new StructureData
        {
            useLegacyIDs = false,
            data = Array.ConvertAll(cells, static block => block?.StoredId ?? (ushort)BlockDataBase.EmptyID),
            rotation = Array.ConvertAll(cells, static block => block?.StoredState ?? (byte)0),
            gridSize = Settings.GridSize,
        };
        (structure.sizeX, structure.sizeY, structure.sizeZ) = box.Size;
        (structure.pivotX, structure.pivotY, structure.pivotZ) = pivotStructure - (box.Min with { Y = 0 });
        return structure;
    }

    protected abstract string DescribeUnknownBlock(Vector3Int cell, int id);

    protected virtual bool IsInVolume(Vector3Int cell) => true;

    protected virtual void OnAreaEdited() { }

    /// <summary>Replaces an id that has no definition with air.</summary>
    protected virtual BuilderBlock Validate(Vector3Int cell, BuilderBlock block)
    {
        if (BlockDataBase.Get(block.Id) is not null)
            return block;
        Log.Error(DescribeUnknownBlock(cell, block.Id));
        return block with { Id = BlockDataBase.AirID };
    }

    BuilderBlock? GetBlock(Vector3Int cell) => blocks.TryGetValue(cell, out var block) ? block : null;

    void Edit(IEnumerable<Vector3Int> cells, Func<Vector3Int, BuilderBlock?> getNewBlock)
    {
        var changes = cells.Select(cell => new ChangesHistoryManager.CellChange(cell, GetBlock(cell), IsInVolume(cell) ? getNewBlock(cell) : null))
            .Where(static change => change.Before != change.After).ToArray();
        if (changes.Length == 0)
            return;
        History.AddChange(changes);
        ChangeBlocks(changes.Select(static change => (change.Cell, change.After)));
    }
}
