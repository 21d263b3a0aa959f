namespace Tamberlyn.World;

/// <summary>One block of a building template. A door, a bed or another block of several cells is represented by its main cell alone.</summary>
/// <param name="Index">The cell's index in the structure.</param>
/// <param name="Offset">The cell relative to the pivot, before the building is rotated.</param>
public readonly record struct TemplateCell(int Index, Vector3Int Offset, ushort BlockId, byte State)
{
    /// <summary>The blocks of the structure in cell order, without air, empty cells and secondary parts.</summary>
    public static IEnumerable<TemplateCell> GetAll(StructureData structure)
    {
        foreach (var (index, cell) in structure.Cells.Index())
        {
            var (id, state) = (structure.data[index], structure.GetState(index));
            if (id is not (BlockDataBase.AirID or BlockDataBase.EmptyID) && BlockDataBase.Get(id) is { } block && !IsSecondaryPart(structure, cell, block, state))
                yield return new(index, cell - structure.PivotXYZ, id, state);
        }
    }

    /// <summary>The cells that the structure keeps free, such as its rooms.</summary>
    public static IEnumerable<TemplateCell> GetFree(StructureData structure)
    {
        foreach (var (index, cell) in structure.Cells.Index())
            if (structure.data[index] == BlockDataBase.AirID)
                yield return new(index, cell - structure.PivotXYZ, BlockDataBase.AirID, State: 0);
    }

    /// <summary>Rotates an offset from the pivot by quarter turns around y.</summary>
    public static Vector3Int Rotate(Vector3Int offset, int turns) => BlockParts.TransformPartBlockOffset(offset, turns);

    /// <summary>The main cell in the world, for a building whose pivot is at <paramref name="origin"/>. Only the facing of the state changes.</summary>
    public BlockChange ToWorld(Vector3Int origin, int turns) =>
        new(origin + Rotate(Offset, turns), (byte)(State & ~CellState.QuarterTurnsMask | CellState.GetQuarterTurns(State + turns)), BlockId);

    /// <summary>Adds the main cell and the secondary parts, laid out as for a block that is placed by hand.</summary>
    public void AddChanges(List<BlockChange> changes, Vector3Int origin, int turns)
    {
        var main = ToWorld(origin, turns);
        if (BlockDataBase.Get(BlockId) is not { isPartBlock: true } block)
        {
            changes.Add(main);
            return;
        }
        var facing = (byte)CellState.GetQuarterTurns(main.State);
        changes.Add(main with { State = facing });
        changes.AddRange(BlockParts.GetSecondaryParts(main.Position, facing, block));
    }

    /// <summary>A secondary part whose main part is missing counts as a block of its own.</summary>
    internal static bool IsSecondaryPart(StructureData structure, Vector3Int cell, BlockData block, byte state)
    {
        if (!block.isPartBlock)
            return false;
        if (!block.isPartVertical)
            return CellState.IsSecondaryPart(state) && (block.HasAdditionalParts() || IsBlock(BlockParts.GetPartner(cell, state, block)));
        // Players draw both halves of a door alike. Of doors that stand on each other, every second cell is an upper half.
        var below = 0;
        while (IsBlock(cell + Vector3Int.Down * (below + 1)))
            below++;
        return below % 2 != 0;

        bool IsBlock(Vector3Int other) => (uint)other.X < structure.sizeX && (uint)other.Y < structure.sizeY && (uint)other.Z < structure.sizeZ
            && structure.data[structure.IndexOf(other)] == block.id;
    }
}
