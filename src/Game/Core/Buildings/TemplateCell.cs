namespace Tamberlyn.Game;

/// <summary>One block of a building template. A door, a bed or another block of several cells is represented by its main cell alone.</summary>
/// <param name="Index">The cell's index in the structure.</param>
/// <param name="Offset">The cell relative to the pivot, before the building is rotated.</param>
public readonly record struct TemplateCell(int Index, Vector3Int Offset, ushort BlockId, byte State)
{
    /// <summary>The blocks of the structure in cell order, without air, empty cells and secondary parts.</summary>
    public static IEnumerable<TemplateCell> GetAll(StructureData structure)
    {
        var index = 0;
        for (var x = 0; x < structure.sizeX; x++)
            for (var y = 0; y < structure.sizeY; y++)
                for (var z = 0; z < structure.sizeZ; z++, index++)
                {
                    var (id, state) = (structure.dataV2[index], structure.rotation.Length > 0 ? structure.rotation[index] : (byte)0);
                    if (id is not (BlockDataBase.AirID or BlockDataBase.EmptyID) && BlockDataBase.Get(id) is { } block && !IsSecondaryPart(structure, new(x, y, z), block, state))
                        yield return new(index, new Vector3Int(x, y, z) - structure.PivotXYZ, id, state);
                }
    }

    static bool IsSecondaryPart(StructureData structure, Vector3Int cell, BlockData block, byte state) => block.isPartBlock && CellState.IsSecondaryPart(state);
}
