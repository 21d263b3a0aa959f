namespace Tamberlyn.Game;

/// <summary>The steps that every change of blocks is made of, whether it comes alone, in a batch or from the blocks themselves. Main thread.</summary>
public static partial class WorldGeneration
{
    static readonly List<Chunk> chunksToRemesh = [];

    /// <summary>
    /// Writes the cell and records the change. False when there is nothing more to do: the block is unknown, or the change
    /// waits for the local player or for the chunk's generation.
    /// </summary>
    static bool TryWrite(BlockChange change, out ChangedCell cell)
    {
        cell = default;
        var (pos, side, blockId) = change;
        if (!BlockChange.IsPlaceable(blockId) || ChunkUtil.IsOutsideWorld(pos))
        {
            Log.Warning($"Refused block {blockId} at {pos}");
            return false;
        }
        if (!PlayerEntity.Instance.Exists() && !ServerScene.IsHeadLessServer && WorldEntity.Instance is { } world)
        {
            world.duringConnectBlocks[pos] = (blockId, side);
            return false;
        }
        if (ChunkProvider.TryGetChunk(pos) is not { } chunk)
            return false;
        BlockProvider.SetAirOrAnyLoaded(pos, blockId);
        // The first loading of the saved changes may still be on its way and would turn the block as an older one was.
        if (!chunk.isWasAnyBlockLoadedOnce)
            BlockProvider.SetRotationLoaded(pos.X, pos.Y, pos.Z, side, withOverride: true);
        if (!chunk.isFilledBlockData && NetworkManager.Instance.Exists())
        {
            AddFarBlock(chunk, change);
            return false;
        }
        var local = new Vector3Int(pos.X & 15, pos.Y & 15, pos.Z & 15);
        cell = new ChangedCell(chunk, change, chunk.GetBlock(local.X, local.Y, local.Z), chunk.GetRotationWXYZ(local.X, local.Y, local.Z));
        chunk.SetBlock(local.X, local.Y, local.Z, blockId, updateMinimap: false);
        chunk.SetRotation(local.X, local.Y, local.Z, side);
        chunk.SetWaterHeightFast(local.X, local.Y, local.Z, CellState.GetLevel(side));
        chunk.isNotHaveBlockData &= BlockUtil.IsAir(blockId);
        // A chunk that is only now being lit looks at its blocks once more.
        chunk.isModifiedBlockAnySource |= !chunk.isFilledLightData;
        LightGeneration.TryUpdateHeight(pos.X, pos.Y, pos.Z, blockId);
        LightGeneration.bulkSun.Add(pos.X, pos.Y, pos.Z);
        LightGeneration.bulkBlock.Add(pos.X, pos.Y, pos.Z);
        if (NetworkManager.IsMasterClient)
            Save(change);
        return true;
    }

    /// <summary>What a player pours into a cell without liquid is a source.</summary>
    static BlockChange AsPlaced(BlockChange change) =>
        BlockDataBase.Get(change.Block) is { type: BlockType.Liquid, isWaterSource: true } && BlockProvider.GetData(change.Position.X, change.Position.Y, change.Position.Z) is not { type: BlockType.Liquid }
            ? change with { State = CellState.WithLiquidSource(change.State, true) }
            : change;

    /// <summary>The chunk's generation will find the change. The master saves it now and lets the neighbours react.</summary>
    static void AddFarBlock(Chunk chunk, BlockChange change)
    {
        var (pos, side, blockId) = change;
        if (!NetworkManager.IsMasterClient)
            return;
        Save(change);
        TickAround(pos, blockId);
        ParticleManager.AddInstantParticle(blockId, side, chunk, new Vector3Int(pos.X & 15, pos.Y & 15, pos.Z & 15));
    }

    static void Save(BlockChange change) =>
        WorldEntity.Instance.OrNull()?.SaveBlock(BlockUtil.GetIndexByWorldPosition(change.Position), change.Block, change.State, isDuringPlaytime: true);

    static void TickAround(Vector3Int pos, ushort blockId)
    {
        if (TickSystemProvider.TickSystem is not { } ticks)
            return;
        ticks.AddBlockTickAndNeighbors(pos, blockId);
        ticks.ForceTick();
    }

    /// <summary>Settles the light around all cells written since the last call, and has every chunk meshed once that looks different now.</summary>
    static void LightAndMesh(List<ChangedCell> cells)
    {
        chunksToRemesh.AddRange(LightGeneration.bulkSun.Execute());
        chunksToRemesh.AddRange(LightGeneration.bulkBlock.Execute());
        foreach (var chunk in chunksToRemesh)
            MeshLit(chunk);
        foreach (var cell in cells)
            MeshAround(cell);
        foreach (var chunk in chunksToRemesh)
            chunk.isTempLightPass1 = false;
        chunksToRemesh.Clear();
    }

    /// <summary>A chunk that is not drawn now may become so; whoever looks that way finds out.</summary>
    internal static void MeshLit(Chunk chunk)
    {
        chunk.isRaycasted = chunk.entity is not null;
        ChunkGeneration.ManualChunkUpdate(chunk);
    }

    /// <summary>All chunks that touch the cell go first, or the ground would show a hole at their border for a moment.</summary>
    static void Hurry(ChangedCell cell)
    {
        for (var touched = TouchedBy(cell); touched != 0; touched &= touched - 1)
            if (cell.Chunk.GetAround(BitOperations.TrailingZeroCount(touched)) is { isSpawned: true } chunk)
                chunk.isHighPrio = true;
    }

    static int TouchedBy(ChangedCell cell) => ChunkCells.Touches[ChunkCells.IndexOf(cell.Position)] | 1 << Chunk.Center;

    /// <summary>The cell's chunk and those that touch the cell may have new faces, also when they had none and no light changed.</summary>
    static void MeshAround(ChangedCell cell)
    {
        for (var touched = TouchedBy(cell); touched != 0; touched &= touched - 1)
        {
            if (cell.Chunk.GetAround(BitOperations.TrailingZeroCount(touched)) is not { isSpawned: true } chunk || chunk is { isTempLightPass1: true, entity: not null })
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
