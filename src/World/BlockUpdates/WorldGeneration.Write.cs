namespace Tamberlyn.World;

/// <summary>Steps shared by single, bulk and tick block updates. Main thread only.</summary>
public static partial class WorldGeneration
{
    static readonly List<Chunk> chunksToRemesh = [];

    /// <summary>
    /// Writes the cell and records the change. False when there is nothing more to do: the block is unknown, the cell already holds it,
    /// or the change is deferred until the local player has spawned or the chunk is generated.
    /// </summary>
    /// <param name="change">The change to write.</param>
    /// <param name="cell">The applied change.</param>
    /// <param name="isTickResult">A tick result in an ungenerated chunk is only recorded and causes no further ticks.</param>
    static bool TryWriteBlock(BlockChange change, out ChangedCell cell, bool isTickResult = false)
    {
        cell = default;
        // Saved air has no state, so a peer that joins later would not see one.
        if (BlockUtil.IsAir(change.Block))
            change = change with { State = 0 };
        var (pos, side, blockId) = change;
        if (!change.IsValid)
        {
            Log.Warning($"Refused block {blockId} at {pos}");
            return false;
        }
        if (WorldHost.View.ViewPosition is null && !WorldHost.Peer.IsHeadless && WorldHost.Edits.TryDefer(change))
            return false;
        if (ChunkProvider.TryGetChunk(pos) is not { } chunk)
            return false;
        using var editLock = chunk.EditLock.EnterScope();
        if (chunk is { isFilledBlockData: true, isWasAnyBlockLoadedOnce: true } && BlockProvider.Get(pos) == blockId && BlockProvider.GetRotation(pos.X, pos.Y, pos.Z, byte.MaxValue) == side)
            return false;
        BlockProvider.SetAirOrAnyLoaded(pos, blockId);
        // Saved edits are not applied yet and could overwrite the new state with an older one.
        if (!chunk.isWasAnyBlockLoadedOnce)
            BlockProvider.SetRotationLoaded(pos.X, pos.Y, pos.Z, side, withOverride: true);
        if (TryAddFarBlock(chunk, change, isTickResult))
            return false;
        var local = new Vector3Int(pos.X & 15, pos.Y & 15, pos.Z & 15);
        cell = new ChangedCell(chunk, change, chunk.GetBlock(local.X, local.Y, local.Z), BlockProvider.GetRotation(pos.X, pos.Y, pos.Z, byte.MaxValue));
        chunk.SetBlock(local.X, local.Y, local.Z, blockId, updateMinimap: false);
        chunk.SetRotation(local.X, local.Y, local.Z, side);
        chunk.SetWaterHeightFast(local.X, local.Y, local.Z, CellState.GetLevel(side));
        chunk.isNotHaveBlockData &= BlockUtil.IsAir(blockId);
        // A chunk that is being lit right now must be relit.
        chunk.isModifiedBlockAnySource |= !chunk.isFilledLightData;
        LightGeneration.TryUpdateHeight(pos.X, pos.Y, pos.Z, blockId);
        LightGeneration.bulkSun.Add(pos.X, pos.Y, pos.Z);
        LightGeneration.bulkBlock.Add(pos.X, pos.Y, pos.Z);
        TrySaveBlock(change);
        return true;
    }

    /// <summary>A liquid placed in a cell without liquid becomes a source.</summary>
    internal static BlockChange WithPlacedLiquidSource(BlockChange change) =>
        BlockDataBase.Get(change.Block) is { type: BlockType.Liquid, isWaterSource: true } && BlockProvider.GetData(change.Position.X, change.Position.Y, change.Position.Z) is not { type: BlockType.Liquid }
            ? change with { State = CellState.WithLiquidSource(change.State, true) }
            : change;

    /// <summary>
    /// Handles a change in an ungenerated chunk, which generation applies later. Every peer records it, and the master client ticks the neighbors.
    /// Returns false if the chunk is generated.
    /// </summary>
    static bool TryAddFarBlock(Chunk chunk, BlockChange change, bool isTickResult)
    {
        if (chunk.isFilledBlockData || !WorldHost.Peer.HasSession)
            return false;
        var (pos, side, blockId) = change;
        var oldId = WorldHost.Edits.GetExpectedBlock(pos);
        TrySaveBlock(change);
        if (WorldHost.Peer.IsMaster && oldId != blockId && oldId == BlockDataBase.Instance.chest.id)
            WorldHost.Effects.EmptyChest(pos);
        if (isTickResult)
            return true;
        // Generation applies the change without putting it on the minimap.
        WorldHost.Edits.OnChanged(pos, blockId, oldId, updateMinimap: true, cacheDuringPlay: false);
        if (!WorldHost.Peer.IsMaster)
            return true;
        TryTickBlock(pos, blockId);
        WorldHost.Effects.AddInstantParticle(blockId, side, chunk, new Vector3Int(pos.X & 15, pos.Y & 15, pos.Z & 15));
        return true;
    }

    static void TrySaveBlock(BlockChange change) =>
        WorldHost.Edits.SaveBlock(BlockUtil.GetIndexByWorldPosition(change.Position), change.Block, change.State, isDuringPlaytime: true);

    static void TryTickBlock(Vector3Int pos, ushort blockId)
    {
        if (TickSystemProvider.TickSystem is not { } ticks)
            return;
        ticks.AddBlockTickAndNeighbors(pos, blockId);
        ticks.ForceTick(pos);
    }

    /// <summary>Updates light around all cells written since the last call, and queues each affected chunk for one remesh.</summary>
    static void RelightAndRemesh(List<ChangedCell> cells)
    {
        chunksToRemesh.AddRange(LightGeneration.bulkSun.Execute());
        chunksToRemesh.AddRange(LightGeneration.bulkBlock.Execute());
        foreach (var chunk in chunksToRemesh)
            RemeshAfterLightChange(chunk);
        foreach (var cell in cells)
            RemeshTouchedChunks(cell);
        foreach (var chunk in chunksToRemesh)
            chunk.isTempLightPass1 = false;
        chunksToRemesh.Clear();
    }

    /// <summary>Remeshes a shown chunk whose light changed. Any other chunk is marked stale and is meshed when the view sweep finds it.</summary>
    internal static void RemeshAfterLightChange(Chunk chunk)
    {
        chunk.isRaycasted = chunk.entity is not null;
        ChunkGeneration.ManualChunkUpdate(chunk);
    }

    /// <summary>Prioritizes every chunk that touches the cell; otherwise a hole would briefly show at the chunk border.</summary>
    static void PrioritizeTouchedChunks(ChangedCell cell)
    {
        for (var touched = GetTouchedChunkMask(cell); touched != 0; touched &= touched - 1)
            if (cell.Chunk.GetNeighborhoodChunk(BitOperations.TrailingZeroCount(touched)) is { isSpawned: true } chunk)
                chunk.isHighPrio = true;
    }

    static int GetTouchedChunkMask(ChangedCell cell) => ChunkCells.TouchedNeighborMasks[ChunkCells.IndexOf(cell.Position)] | 1 << Chunk.NeighborhoodCenter;

    /// <summary>Remeshes the chunks that touch the cell. They may gain faces even if they had no mesh and no light changed.</summary>
    static void RemeshTouchedChunks(ChangedCell cell)
    {
        // More chunks may be visible without the old block, even if the camera stands still.
        if (LightGeneration.IsNoLightPass(cell.OldId))
            Chunk.RequestViewSweep();
        for (var touched = GetTouchedChunkMask(cell); touched != 0; touched &= touched - 1)
        {
            if (cell.Chunk.GetNeighborhoodChunk(BitOperations.TrailingZeroCount(touched)) is not { isSpawned: true } chunk)
                continue;
            chunk.isTouchedByEdit = true;
            if (chunk is { isTempLightPass1: true, entity: not null })
                continue;
            chunk.isRaycasted = true;
            AddToMesherShow(chunk);
            if (chunk.isTempLightPass1)
                continue;
            chunk.isTempLightPass1 = true;
            chunksToRemesh.Add(chunk);
        }
    }
}
