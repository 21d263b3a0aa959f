namespace Tamberlyn.Game;

/// <summary>The structure in the player builder. It stays inside a fixed volume, and its pivot follows the middle of the blocks.</summary>
public sealed class PlayerBuilderBlockSpawner : BlockSpawnerBase
{
    public static readonly CellBox Volume = CellBox.OfSize(SettingsStructureBuilder.DefaultGridSize);

    public override PlayerBuilderChangesHistoryManager History { get; } = new();

    /// <summary>Replaces all blocks with those of a saved structure, from cell (0, 0, 0) on, and clears the history.</summary>
    public void Load(JsonStructure structure)
    {
        ChangeBlocks([.. BlockDictionary.Keys.Select(static cell => (cell, (BuilderBlock?)null))]);
        ChangeBlocks(CellBox.OfSize(new(structure.sizeX, structure.sizeY, structure.sizeZ)).Index()
            .Where(cell => structure.data[cell.Index] != BlockDataBase.EmptyID)
            .Select(cell => (cell.Item, (BuilderBlock?)Validate(cell.Item, ReadBlock(structure, cell.Index)))));
        History.ClearChanges();
        OnAreaEdited();
    }

    protected override string DescribeUnknownBlock(Vector3Int cell, int id) => $"The block id {id} at {cell} has no definition";

    protected override bool IsInVolume(Vector3Int cell) => Volume.Contains(cell);

    protected override void OnAreaEdited()
    {
        var box = CellBox.Around(BlockDictionary.Keys);
        pivotStructure = new(box.Min.X + box.Size.X / 2, 0, box.Min.Z + box.Size.Z / 2);
    }

    static BuilderBlock ReadBlock(JsonStructure structure, int index) =>
        index < structure.rotation.Length ? BuilderBlock.FromStored(structure.data[index], structure.rotation[index]) : new(structure.data[index], 0);
}
