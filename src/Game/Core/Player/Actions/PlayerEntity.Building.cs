/*
 * Checks whether a block may go into the cell in front of the hit face, works out its state byte
 * and sends the update. BuildBlock applies the general rules first, then leaves blocks with
 * special wall attachment to TryPlaceAttached and the others to IsSupported and TryPlaceBlock.
 * Both placing methods return false before sending anything, so sound, experience and the event
 * follow only a block that was sent.
 */
namespace Tamberlyn.Game;

/// <summary>Placing blocks.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Places a block against the hit face, if it is allowed there.</summary>
    public void BuildBlock(HitInfo hit, BlockData? block)
    {
        var cell = hit.blockBuildPos;
        if (block is null || cell.Y >= WorldConstants.WorldBlockSizeY - 1 || !ModeAllowsBuilding || !BuildAllowed || IsExcluded(cell, buildRestrictedToBlock))
            return;
        // Passable blocks may be placed where the player stands; solid ones would enclose the
        // player.
        if (block.passability == BlockPassability.NotPassable && OverlapsCell(cell) || !CanReplace(cell, block))
            return;
        if (!(block.isUseSpecialWallAttachement ? TryPlaceAttached(hit, block) : IsSupported(hit, block) && TryPlaceBlock(hit, block)))
            return;
        Audio_PlaceBlock(block);
        AddExpirience(block.expBuild);
        SafeEvent.Raise(BlockBuildByPlayer, block.id, cell);
    }

    bool OverlapsCell(Vector3Int cell)
    {
        var half = controller.OrNull()?.size / 2 ?? new Vector3(0.3f, 0.9f, 0.3f);
        // The position is at the feet, so half the height is added to compare centres.
        var distance = Vector3.Abs(Transform.Position + new Vector3(0, half.Y, 0) - cell);
        // The 0.49 leaves a margin for rounding. On top of a block at Y 10 the feet are at 10.5
        // and, with a half height of 0.9, the centre is 11.4: a distance of 1.4 against a limit of
        // 1.39, so the block underfoot does not overlap.
        return distance.X < half.X + 0.5f && distance.Y < half.Y + 0.49f && distance.Z < half.Z + 0.5f;
    }

    /// <summary>
    /// Air and plants give way to any block, but water and lava only to one that can exist
    /// underwater.
    /// </summary>
    static bool CanReplace(Vector3Int cell, BlockData block) =>
        !ChunkUtil.IsOutsideWorld(cell) && BlockProvider.GetIgnorePerlin(cell) is var old
        && (BlockUtil.IsAir(old) || IsPlant(cell) || old is BlockDataBase.WaterID or BlockDataBase.LavaID && block.isCanExistUnderwater);

    static bool IsSupported(HitInfo hit, BlockData block) => block.isCanFly || IsDownBlockCanAttachUs(hit);

    static bool IsDownBlockCanAttachUs(HitInfo hit) => CanAttach(hit.blockBuildPos + Vector3Int.Down);

    static bool CanAttach(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { isCanAttachBlocks: true };

    /// <summary>Multi-cell blocks need all their cells to be free.</summary>
    static bool TryPlaceBlock(HitInfo hit, BlockData block)
    {
        var (cell, side) = (hit.blockBuildPos, hit.side);
        if (block.isPartBlock)
        {
            // Additional offsets are stored for side 0 and turned to the player's side. Without
            // them there is one second cell, above or next to the first.
            var parts = block.HasAdditionalParts() ? Array.ConvertAll(block.additionalParts, part => TransformPartBlockOffset(part, side))
                : [block.isPartVertical ? Vector3Int.Up : FaceUtil.SideOffsets[CellState.GetQuarterTurns(side)]];
            // All parts are checked before the first update is sent, so a block is never left half
            // placed. Unlike the first cell, these must hold air; a plant or liquid refuses the
            // block.
            if (!Array.TrueForAll(parts, part => BlockUtil.IsAir(BlockProvider.GetIgnorePerlin(cell + part))))
                return false;
            // The second cell of a flat two-cell block is turned by half a turn, other parts keep
            // the side. FindDamagedCell relies on the SecondaryPart mark.
            var partSide = block.HasAdditionalParts() || block.isPartVertical ? side | CellState.SecondaryPart : CellState.GetQuarterTurns(side + 2) | CellState.SecondaryPart;
            SendBlockUpdate(cell, side, block);
            foreach (var part in parts)
                SendBlockUpdate(cell + part, partSide, block);
            return true;
        }
        if (block.shape == BlockShape.SeaPlant)
            return false;
        var isUpsideDown = block.rotation == BlockRotation.XYZ && hit.isHitUpperSide && block.collider != BlockCollider.Step;
        // For a liquid the state holds a level instead of a side.
        SendBlockUpdate(cell, block.type == BlockType.Liquid ? CellState.WithLevel(0, 1) : side | (isUpsideDown ? CellState.Upper : 0), block);
        return true;
    }

    /// <summary>Places a block such as a torch, which stands on the ground or attaches to a wall and faces away from it.</summary>
    static bool TryPlaceAttached(HitInfo hit, BlockData block)
    {
        var isHorizontalFace = hit.face is Face.BlockSide.Top or Face.BlockSide.Bottom;
        // On a top face the support is the block below the new cell; on other faces it is the
        // block that was hit.
        if (isHorizontalFace && !block.isCanPlaceOnGround || !(hit.face == Face.BlockSide.Top ? IsSupported(hit, block) : block.isCanFly || CanAttach(hit.blockDestroyPos)))
            return false;
        // On a wall the side follows from the face that was hit, not from the player's view. On
        // the ground the player's side is kept, and Upper tells it from the wall states.
        SendBlockUpdate(hit.blockBuildPos, hit.face switch
        {
            Face.BlockSide.Right => 1,
            Face.BlockSide.Back => 2,
            Face.BlockSide.Front => 0,
            Face.BlockSide.Top => hit.side + CellState.Upper,
            _ => 3,
        }, block);
        return true;
    }

    /// <summary>
    /// Turns an offset around the vertical axis: (1, 0, 0) becomes (0, 0, -1) for side 1, (-1, 0,
    /// 0) for side 2 and (0, 0, 1) for side 3.
    /// </summary>
    static Vector3Int TransformPartBlockOffset(Vector3Int offset, byte side) => side switch
    {
        0 => offset,
        1 => new(offset.Z, offset.Y, -offset.X),
        2 => new(-offset.X, offset.Y, -offset.Z),
        3 => new(-offset.Z, offset.Y, offset.X),
        _ => default,
    };

    static void SendBlockUpdate(Vector3Int cell, int state, BlockData block) => NetworkManager.SendUpdateBlockOthers(cell, (byte)state, (ushort)block.id, dropReplaced: true);
}
