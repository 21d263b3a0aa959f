namespace Tamberlyn.World;

/// <summary>Relates the cells of blocks that fill several: doors, beds and larger models.</summary>
static class BlockParts
{
    /// <summary>The other cell of a two-cell block.</summary>
    public static Vector3Int GetPartner(Vector3Int cell, int state, BlockData block) =>
        cell + (!block.isPartVertical ? FaceUtil.SideOffsets[CellState.GetQuarterTurns(state)] : CellState.IsSecondaryPart(state) ? Vector3Int.Down : Vector3Int.Up);

    /// <summary>The other cells of a block whose main cell is given. A bed's second cell lies behind the first and faces back.</summary>
    public static BlockChange[] GetSecondaryParts(Vector3Int cell, int state, BlockData block)
    {
        return block.HasAdditionalParts()
            ? Array.ConvertAll(block.additionalParts, part => CreatePart(cell + TransformPartBlockOffset(part, state), state))
            : [CreatePart(GetPartner(cell, state, block), block.isPartVertical ? state : CellState.GetQuarterTurns(state + 2))];

        BlockChange CreatePart(Vector3Int position, int partState) => new(position, (byte)(partState | CellState.SecondaryPart), (ushort)block.id);
    }

    /// <summary>Rotates an entry of <see cref="BlockData.additionalParts"/> to a block's facing.</summary>
    public static Vector3Int TransformPartBlockOffset(Vector3Int offset, int side) => Vector3Int.Round(ChunkCustomMesh.RotateQuarterTurns(offset, side));

    /// <summary>The cell that draws the block's model and gives its drop. That is the cell itself for other blocks, and if the main part is missing.</summary>
    public static Vector3Int FindMainCell(Vector3Int cell)
    {
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
        if (BlockDataBase.Get(id) is not { isPartBlock: true } block || !CellState.IsSecondaryPart(state))
            return cell;
        if (!block.HasAdditionalParts())
            return GetPartner(cell, state, block) is var partner && IsMainPart(partner, id) ? partner : cell;
        foreach (var offset in block.additionalParts)
            if (cell - TransformPartBlockOffset(offset, state) is var main && IsMainPart(main, id))
                return main;
        return cell;
    }

    /// <summary>Whether no cell is missing of the larger block that the cell belongs to.</summary>
    public static bool IsWhole(Vector3Int cell)
    {
        var main = FindMainCell(cell);
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(main.X, main.Y, main.Z);
        return !CellState.IsSecondaryPart(state) && BlockDataBase.Get(id) is { } block
            && Array.TrueForAll(GetSecondaryParts(main, state, block), part => BlockProvider.GetIgnorePerlin(part.Position) == id && !IsMainPart(part.Position, id));
    }

    static bool IsMainPart(Vector3Int cell, int id) =>
        BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z) is var (block, state) && block == id && !CellState.IsSecondaryPart(state);
}
