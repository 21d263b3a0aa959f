/*
 * Stamps a structure's block grid into the world, one chunk at a time. Carve walks the whole grid
 * for the chunk it is given, Write turns each block along with the structure, and Set drops what
 * falls outside that chunk. A structure that spans several chunks is therefore complete only after
 * Carve has run for each of them. The fields are never changed, so the chunks may come in any
 * order.
 */
namespace Tamberlyn.Game;

/// <summary>A cave structure, rotated about its pivot in 90° steps.</summary>
public sealed class GenericStructureCarver(StructureData structure, int rotation, Vector3Int position) : IStructureCarver
{
    readonly StructureData _structure = structure;
    readonly int _rotation = rotation;
    readonly Vector3Int _position = position;

    /// <summary>Builds the part that lies in the chunk.</summary>
    public void Carve(Chunk chunk)
    {
        for (var x = 0; x < _structure.sizeX; x++)
            for (var y = 0; y < _structure.sizeY; y++)
                for (var z = 0; z < _structure.sizeZ; z++)
                {
                    var cell = new Vector3Int(x, y, z);
                    // An empty cell leaves the chunk's own block in place.
                    if (GetBlock(cell) is not BlockDataBase.EmptyID and var block)
                        Write(chunk, cell, block);
                }
    }

    public void AddInhabitants(Chunk chunk) => StructureBuilder.AddInhabitants(chunk, _structure, _position);

    /// <summary>Multi-cell blocks are written whole when their first part is visited.</summary>
    void Write(Chunk chunk, Vector3Int cell, ushort id)
    {
        var state = _structure.rotation.Length > 0 ? _structure.rotation[_structure.IndexOf(cell.X, cell.Y, cell.Z)] : (byte)0;
        var worldPosition = ToWorldPosition(cell);
        var block = BlockDataBase.Get(id);
        if (block is not { isPartBlock: true })
        {
            Set(chunk, worldPosition, id, CellState.WithQuarterTurns(state, _rotation + state));
            return;
        }
        if (block.isPartVertical)
        {
            // The same block below means that this is the upper part, which the lower cell has
            // already written.
            if (GetBlock(cell + Vector3Int.Down) == id)
                return;
            Set(chunk, worldPosition, id, CellState.GetQuarterTurns(_rotation + state));
            Set(chunk, worldPosition + Vector3Int.Up, id, CellState.GetQuarterTurns(_rotation + state) | CellState.SecondaryPart);
            return;
        }
        // The first part lies in the direction of the second part's facing, compared here in
        // unrotated structure coordinates. A second part without its partner is written below like
        // a first part.
        if (CellState.IsSecondaryPart(state) && GetBlock(cell + FacingToOffset(CellState.GetQuarterTurns(state))) == id)
            return;
        var facing = CellState.GetQuarterTurns(_rotation + state);
        Set(chunk, worldPosition, id, facing);
        // The second part's facing points back to the first part.
        Set(chunk, worldPosition - FacingToOffset(facing), id, facing | CellState.SecondaryPart);
    }

    /// <summary>
    /// Clips each part separately, so a two-cell block across a chunk border gets each half from
    /// that half's own chunk.
    /// </summary>
    static void Set(Chunk chunk, Vector3Int worldPosition, ushort id, int state)
    {
        var local = worldPosition - chunk.position;
        if (!CaveCells.IsInside(local))
            return;
        BlockProvider.SetAsBuildingReplaceAll(chunk, worldPosition.X, worldPosition.Y, worldPosition.Z, id, false);
        StructureBuilder.SetState(chunk, worldPosition, id, (byte)state);
    }

    /// <summary>
    /// The pivot cell lands on _position. With _rotation 1, a cell two to the +x side of the pivot
    /// ends up two to its -z side, which matches facing 1 turning into 2.
    /// </summary>
    Vector3Int ToWorldPosition(Vector3Int cell)
    {
        var (x, y, z) = (cell.X - _structure.pivotX, cell.Y - _structure.pivotY, cell.Z - _structure.pivotZ);
        return _position + _rotation switch
        {
            0 => new Vector3Int(x, y, z),
            1 => new Vector3Int(z, y, -x),
            2 => new Vector3Int(-x, y, -z),
            _ => new Vector3Int(-z, y, x),
        };
    }

    /// <summary>
    /// Neighbour lookups may leave the grid and then read as empty. The cast turns -1 into a huge
    /// number, so one comparison checks both bounds.
    /// </summary>
    ushort GetBlock(Vector3Int cell) =>
        (uint)cell.X < (uint)_structure.sizeX && (uint)cell.Y < (uint)_structure.sizeY && (uint)cell.Z < (uint)_structure.sizeZ
            ? _structure.dataV2[_structure.IndexOf(cell.X, cell.Y, cell.Z)]
            : (ushort)BlockDataBase.EmptyID;

    /// <summary>0 +z, 1 +x, 2 −z, 3 −x.</summary>
    static Vector3Int FacingToOffset(int facing) => CellState.GetQuarterTurns(facing) switch { 0 => Vector3Int.Forward, 1 => Vector3Int.Right, 2 => Vector3Int.Back, _ => Vector3Int.Left };
}
