/*
 * Stamps a structure template into the world, anchored at a world position. Carve goes through the
 * whole template, turns each filled cell into a world position and lets Set drop what lies outside
 * the given chunk. The object keeps no progress, so it can be run on several chunks, each
 * receiving its own share.
 */
namespace Tamberlyn.World;

/// <summary>A cave structure, rotated about its pivot in 90° steps.</summary>
public sealed class GenericStructureCarver(StructureData structure, int rotation, Vector3Int position) : IStructureCarver
{
    readonly StructureData _structure = structure;
    readonly int _rotation = rotation;
    readonly Vector3Int _position = position;

    /// <summary>Builds the part that lies in the chunk.</summary>
    public void Carve(Chunk chunk)
    {
        // Empty template cells are skipped, so the terrain there stays as it was.
        foreach (var cell in _structure.Cells)
            if (_structure.dataV2[_structure.IndexOf(cell)] is not BlockDataBase.EmptyID and var block)
                Write(chunk, cell, block);
    }

    public void AddInhabitants(Chunk chunk) => WorldHost.Inhabitants.AddInhabitants(chunk, _structure, _position);

    /// <summary>Multi-cell blocks are written whole when their main part is visited.</summary>
    void Write(Chunk chunk, Vector3Int cell, ushort id)
    {
        var state = _structure.GetState(_structure.IndexOf(cell));
        var worldPosition = ToWorldPosition(cell);
        if (BlockDataBase.Get(id) is not { isPartBlock: true } block)
        {
            Set(chunk, worldPosition, id, CellState.WithQuarterTurns(state, _rotation + state));
            return;
        }
        if (TemplateCell.IsSecondaryPart(_structure, cell, block, state))
            return;
        var facing = CellState.GetQuarterTurns(_rotation + state);
        Set(chunk, worldPosition, id, facing);
        // Set clips every part separately, so a block across a chunk border is written here only
        // as far as this chunk reaches.
        foreach (var part in BlockParts.GetSecondaryParts(worldPosition, facing, block))
            Set(chunk, part.Position, id, part.State);
    }

    static void Set(Chunk chunk, Vector3Int worldPosition, ushort id, int state)
    {
        var local = worldPosition - chunk.position;
        if (!CaveCells.IsInside(local))
            return;
        BlockProvider.SetAsBuildingReplaceAll(chunk, worldPosition.X, worldPosition.Y, worldPosition.Z, id, false);
        StructureBuilder.SetState(chunk, worldPosition, id, (byte)state);
    }

    Vector3Int ToWorldPosition(Vector3Int cell)
    {
        // With pivot (2, 0, 2), cell (3, 0, 2) has the offset (1, 0, 0), which rotation 1 turns
        // into (0, 0, -1) and rotation 2 into (-1, 0, 0).
        var (x, y, z) = (cell.X - _structure.pivotX, cell.Y - _structure.pivotY, cell.Z - _structure.pivotZ);
        return _position + _rotation switch
        {
            0 => new Vector3Int(x, y, z),
            1 => new Vector3Int(z, y, -x),
            2 => new Vector3Int(-x, y, -z),
            _ => new Vector3Int(-z, y, x),
        };
    }
}
