/*
 * Lays saved edits over a chunk's generated cells. LoadAllBlocks runs the placed blocks first and
 * the removed ones second, both through Write, and then updates the flags that tell a first load
 * from a repeated one. On the master client each edit is also handed to WorldEntity as a change
 * made outside playtime.
 */
namespace Tamberlyn.Game;

/// <summary>
/// Applies player edits on top of the generated blocks. The chunk keeps the edits, because a later generation step can overwrite them.
/// </summary>
public static partial class ChunkGeneration
{
    public static void LoadAllBlocks(Chunk chunk)
    {
        LoadAnyBlocks(chunk);
        // Comes last, so a cell found in both sets ends up as air.
        LoadAirBlocks(chunk);
        chunk.isWasAnyBlockLoadedOnce = true;
        chunk.isModifiedWithGeneration = false;
    }

    public static void LoadAnyBlocks(Chunk chunk)
    {
        // Only LoadAllBlocks sets the flag, after both passes. On later runs the rotations stay,
        // since the saved ones are no longer there to restore them.
        var isFirst = !chunk.isWasAnyBlockLoadedOnce;
        foreach (var (cell, block) in chunk.anyBlocksLoaded ?? [])
        {
            var place = Write(chunk, cell, block);
            if (isFirst)
            {
                // Clear the generated block's state. The saved state, if any, is applied below.
                if (chunk.Rotations is { } generated)
                    generated[cell] = 0;
                BlockProvider.StartEffects(chunk, place.X, place.Y, place.Z, block);
            }
            if (!NetworkManager.IsMasterClient)
                continue;
            ChestInteractEntity.TryRemoveNatureChest(place);
            WorldEntity.Instance!.SaveBlockOnly(BlockUtil.GetIndexByWorldPosition(place), block, isDuringPlaytime: false);
        }
        // Takes the saved states out of the chunk, so they are applied once, and only after the
        // loop above has cleared the generated ones. Cell 935 (0x3A7) unpacks to x 3, y 10, z 7.
        foreach (var (cell, state) in Interlocked.Exchange(ref chunk.rotationsLoaded, null) ?? [])
            chunk.SetRotation(cell >> 8, cell >> 4 & 15, cell & 15, state);
    }

    public static void LoadAirBlocks(Chunk chunk)
    {
        foreach (var (cell, _) in chunk.airBlocksLoaded ?? [])
        {
            var place = Write(chunk, cell, BlockDataBase.AirID);
            if (NetworkManager.IsMasterClient)
                WorldEntity.Instance!.SaveBlock(BlockUtil.GetIndexByWorldPosition(place), BlockDataBase.AirID, 0, isDuringPlaytime: false);
        }
    }

    static Vector3Int Write(Chunk chunk, int cell, ushort block)
    {
        var local = ChunkCells.PlaceOf(cell);
        var place = chunk.position + local;
        BlockProvider.SetAsAnyBlockFast(place.X, place.Y, place.Z, block, chunk);
        // Removes the particle of the block that stood here, unless the new block has one itself.
        // Particles go by local coordinates, blocks by world coordinates.
        if (!ParticleManager.IsHasParticle(block))
            ParticleManager.DefferedRemoveParticle(local.X, local.Y, local.Z, chunk);
        return place;
    }
}
