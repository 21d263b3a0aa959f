/*
 * Writes the saved blocks, then their saved states, then the saved air, all under the chunk's edit
 * lock. Block and air lists stay in the chunk so the pass can be repeated, while the states are
 * taken out on the first pass. On the master, each edit is also entered in the world's edit store.
 */
namespace Tamberlyn.World;

/// <summary>
/// Applies player edits on top of the generated blocks. The chunk keeps the edits, because a later generation step can overwrite them.
/// </summary>
public static partial class ChunkGeneration
{
    public static void LoadAllBlocks(Chunk chunk)
    {
        using var editLock = chunk.EditLock.EnterScope();
        LoadAnyBlocks(chunk);
        // Comes second, so a cell found in both lists ends up as air.
        LoadAirBlocks(chunk);
        chunk.isWasAnyBlockLoadedOnce = true;
        // Cleared only after both lists are written; LoadAllBlocksTask reads these two flags to
        // decide whether another pass is due.
        chunk.isModifiedWithGeneration = false;
    }

    public static void LoadAnyBlocks(Chunk chunk)
    {
        // Later passes must not reset the cell state, because the saved states have been consumed
        // by then and could not be restored.
        var isFirst = !chunk.isWasAnyBlockLoadedOnce;
        foreach (var (cell, block) in chunk.anyBlocksLoaded ?? [])
        {
            var position = WriteSavedBlock(chunk, cell, block);
            if (isFirst)
            {
                // Clear the generated block's state. The saved state, if any, is applied below.
                if (chunk.Rotations is { } generated)
                    generated[cell] = 0;
                BlockProvider.StartBlockEffects(chunk, position.X, position.Y, position.Z, block);
            }
            if (!WorldHost.Peer.IsMaster)
                continue;
            WorldHost.Effects.ForgetNaturalChest(position);
            WorldHost.Edits.SaveBlockOnly(BlockUtil.GetIndexByWorldPosition(position), block, isDuringPlaytime: false);
        }
        // The exchange takes the states and leaves null in one atomic step, so they are applied
        // only once.
        foreach (var (cell, state) in Interlocked.Exchange(ref chunk.rotationsLoaded, null) ?? [])
        {
            chunk.SetRotation(cell >> 8, cell >> 4 & 15, cell & 15, state);
            // Plain cubes otherwise lose their level.
            if ((state & CellState.LevelMask) is CellState.WithoutDrops or CellState.GuestMade)
                chunk.SetWaterHeightFastById(cell, CellState.GetLevel(state));
        }
    }

    public static void LoadAirBlocks(Chunk chunk)
    {
        foreach (var (cell, _) in chunk.airBlocksLoaded ?? [])
        {
            var position = WriteSavedBlock(chunk, cell, BlockDataBase.AirID);
            if (chunk.Rotations is { } generated)
                generated[cell] = 0;
            if (WorldHost.Peer.IsMaster)
                WorldHost.Edits.SaveBlock(BlockUtil.GetIndexByWorldPosition(position), BlockDataBase.AirID, 0, isDuringPlaytime: false);
        }
    }

    static Vector3Int WriteSavedBlock(Chunk chunk, int cell, ushort block)
    {
        // For example, cell 291 (0x123) is local position (1, 2, 3).
        var local = ChunkCells.LocalPositionOf(cell);
        var position = chunk.position + local;
        BlockProvider.SetAsAnyBlockFast(position.X, position.Y, position.Z, block, chunk);
        if (!WorldHost.Effects.HasParticles(block))
            WorldHost.Effects.RemoveParticles(chunk, local);
        return position;
    }
}
