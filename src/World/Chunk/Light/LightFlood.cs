namespace Tamberlyn.World;

/// <summary>
/// Incremental flood-fill lighting, with the same result as a full recomputation. A cell's level is the greater of its own emission
/// and its brightest neighbor's level minus one; full sunlight travels down through open cells without loss.
/// After a change, cells that are too bright are cleared along with all cells lit by them, then light spreads from the remaining sources.
/// Unlit chunks are skipped: generation lights them later and then propagates across their borders.
/// </summary>
sealed class LightFlood
{
    /// <summary>One update at a time: sunlight and block light share a byte, and removal must not overlap spreading.</summary>
    static readonly Lock gate = new();
    static readonly LightFlood sunLight = new(isSun: true);
    static readonly LightFlood blockLight = new(isSun: false);
    static int runId;
    static List<Chunk> changed = null!;

    readonly bool isSun;
    readonly int shift;
    readonly CellQueue removalQueue = new();
    readonly CellQueue spreadQueue = new();

    LightFlood(bool isSun)
    {
        this.isSun = isSun;
        shift = isSun ? 0 : 4;
    }

    /// <summary>
    /// Updates sunlight around cells whose block, state or sun height has changed. Adds the chunks that need a remesh to the list:
    /// those whose light changed and those bordering on changed light.
    /// </summary>
    public static void UpdateSunLightAt(List<Vector3Int> cells, List<Chunk> changed) => RelightCells(sunLight, cells, changed);

    /// <summary>Like <see cref="UpdateSunLightAt"/>, for block light.</summary>
    public static void UpdateBlockLightAt(List<Vector3Int> cells, List<Chunk> changed) => RelightCells(blockLight, cells, changed);

    /// <summary>Relights a chunk in which any block may have changed.</summary>
    public static void RelightChunk(Chunk chunk, List<Chunk> changed)
    {
        lock (gate)
        {
            BeginRun(changed);
            sunLight.RelightChunk(chunk);
            blockLight.RelightChunk(chunk);
            EndRun();
        }
    }

    /// <summary>Propagates light in both directions between a chunk that was lit in isolation and its lit neighbors.</summary>
    public static void PropagateAcrossBorders(Chunk chunk, List<Chunk> changed)
    {
        lock (gate)
        {
            BeginRun(changed);
            sunLight.PropagateAcrossBorders(chunk);
            blockLight.PropagateAcrossBorders(chunk);
            for (var side = 0; side < 6; side++)
                if (IsBorderPending(chunk, side, out var neighbor))
                {
                    chunk.sharedLightOffer &= (byte)~(1 << side);
                    neighbor.sharedLightOffer &= (byte)~(1 << (side ^ 1));
                }
            EndRun();
        }
    }

    static void RelightCells(LightFlood flood, List<Vector3Int> cells, List<Chunk> changed)
    {
        lock (gate)
        {
            BeginRun(changed);
            foreach (var cell in cells)
                flood.CheckCellAndNeighbors(cell, isRaising: false);
            flood.PropagateRemoval();
            foreach (var cell in cells)
                flood.CheckCellAndNeighbors(cell, isRaising: true);
            flood.Spread();
            EndRun();
        }
    }

    static void BeginRun(List<Chunk> chunks)
    {
        changed = chunks;
        runId++;
        // Discard entries left by a run that threw.
        foreach (var flood in (ReadOnlySpan<LightFlood>)[sunLight, blockLight])
        {
            flood.removalQueue.Clear();
            flood.spreadQueue.Clear();
        }
    }

    /// <summary>Adds the chunks that border on changed light, since they need a remesh too.</summary>
    static void EndRun()
    {
        for (var i = changed.Count - 1; i >= 0; i--)
        {
            var chunk = changed[i];
            for (var touched = chunk.lightTouchedNeighborMask; touched != 0; touched &= touched - 1)
                if (chunk.GetNeighborhoodChunk(BitOperations.TrailingZeroCount(touched)) is { } other)
                    MarkChanged(other);
            chunk.lightTouchedNeighborMask = 0;
        }
    }

    static void MarkChanged(Chunk chunk)
    {
        if (chunk.lastLightRunId == runId)
            return;
        chunk.lastLightRunId = runId;
        changed.Add(chunk);
    }

    /// <summary>Whether the neighbor on that side is lit and has not exchanged light with the chunk yet.</summary>
    static bool IsBorderPending(Chunk chunk, int side, out Chunk neighbor)
    {
        neighbor = chunk.neighbors[side]!;
        return neighbor is { isFilledLightData: true }
            && ((chunk.sharedLightOffer & 1 << side) != 0 || (neighbor.sharedLightOffer & 1 << (side ^ 1)) != 0);
    }

    void RelightChunk(Chunk chunk)
    {
        CheckChunk(chunk, isRaising: false);
        PropagateRemoval();
        CheckChunk(chunk, isRaising: true);
        Spread();
    }

    void PropagateAcrossBorders(Chunk chunk)
    {
        if (isSun)
        {
            RemoveStaleBorderSunLight(chunk);
            PropagateRemoval();
        }
        for (var side = 0; side < 6; side++)
            if (IsBorderPending(chunk, side, out var neighbor))
                SpreadAcrossBorder(chunk, neighbor, side);
        Spread();
    }

    /// <summary>Removes border sunlight that was estimated from sun heights while the chunk on the other side was unlit, where the estimate was wrong.</summary>
    void RemoveStaleBorderSunLight(Chunk chunk)
    {
        const int minSkyLevel = 14;
        for (var side = 0; side < 6; side++)
        {
            if (!IsBorderPending(chunk, side, out var neighbor))
                continue;
            foreach (var cell in ChunkCells.FaceCells[side])
                if (GetLevel(chunk, cell) >= minSkyLevel)
                    RemoveIfTooBright(chunk, cell);
            foreach (var cell in ChunkCells.FaceCells[side ^ 1])
                if (GetLevel(neighbor, cell) >= minSkyLevel)
                    RemoveIfTooBright(neighbor, cell);
        }
    }

    void SpreadAcrossBorder(Chunk chunk, Chunk neighbor, int side)
    {
        var (own, others) = (ChunkCells.FaceCells[side], ChunkCells.FaceCells[side ^ 1]);
        for (var i = 0; i < own.Length; i++)
        {
            if (chunk.lights![own[i]] == neighbor.lights![others[i]])
                continue;
            SpreadTo(chunk, own[i], neighbor, others[i], side);
            SpreadTo(neighbor, others[i], chunk, own[i], side ^ 1);
        }
    }

    /// <summary>Checks all cells of the chunk and the adjacent cells of its neighbors.</summary>
    void CheckChunk(Chunk chunk, bool isRaising)
    {
        for (var cell = 0; cell < 4096; cell++)
            CheckCell(chunk, cell, isRaising);
        for (var side = 0; side < 6; side++)
            if (chunk.neighbors[side] is { isFilledLightData: true } neighbor)
                foreach (var cell in ChunkCells.FaceCells[side ^ 1])
                    CheckCell(neighbor, cell, isRaising);
    }

    void CheckCellAndNeighbors(Vector3Int position, bool isRaising)
    {
        if (ChunkProvider.SafeGet(position.X, position.Y, position.Z) is not { isFilledLightData: true } chunk)
            return;
        var cell = ChunkCells.IndexOf(position);
        CheckCell(chunk, cell, isRaising);
        for (var side = 0; side < 6; side++)
            if (TryGetAdjacentCell(chunk, cell, side, out var next, out var nextCell) && next.isFilledLightData)
                CheckCell(next, nextCell, isRaising);
    }

    void CheckCell(Chunk chunk, int cell, bool isRaising)
    {
        if (isRaising)
            RaiseIfTooDark(chunk, cell);
        else
            RemoveIfTooBright(chunk, cell);
    }

    /// <summary>Clears the cell if neither a source nor a neighbor accounts for its level.</summary>
    void RemoveIfTooBright(Chunk chunk, int cell)
    {
        var level = GetLevel(chunk, cell);
        if (level > 0 && level > GetExpectedLevel(chunk, cell, level))
            RemoveLight(chunk, cell, level);
    }

    void RaiseIfTooDark(Chunk chunk, int cell)
    {
        var level = GetLevel(chunk, cell);
        if (level == 15 || GetExpectedLevel(chunk, cell, 15) is var expected && expected <= level)
            return;
        SetLevel(chunk, cell, expected);
        spreadQueue.Enqueue(chunk, cell, expected);
    }

    void RemoveLight(Chunk chunk, int cell, int level)
    {
        SetLevel(chunk, cell, 0);
        removalQueue.Enqueue(chunk, cell, level);
    }

    void PropagateRemoval()
    {
        while (removalQueue.TryDequeue(out var chunk, out var cell, out var level))
        {
            var own = GetSourceLevel(chunk, cell);
            if (own > GetLevel(chunk, cell))
            {
                SetLevel(chunk, cell, own);
                spreadQueue.Enqueue(chunk, cell, own);
            }
            for (var side = 0; side < 6; side++)
            {
                if (!TryGetAdjacentCell(chunk, cell, side, out var next, out var nextCell) || !next.isFilledLightData)
                    continue;
                var nextLevel = GetLevel(next, nextCell);
                if (nextLevel == 0)
                    continue;
                var isDependent = nextLevel < level || isSun && side == (int)Face.BlockSide.Bottom && level == 15;
                if (isDependent && GetSourceLevel(next, nextCell) < nextLevel)
                    RemoveLight(next, nextCell, nextLevel);
                else
                    spreadQueue.Enqueue(next, nextCell, nextLevel);
            }
        }
    }

    void Spread()
    {
        while (spreadQueue.TryDequeue(out var chunk, out var cell, out _))
            if (GetLevel(chunk, cell) > 1)
                for (var side = 0; side < 6; side++)
                    if (TryGetAdjacentCell(chunk, cell, side, out var next, out var nextCell) && next.isFilledLightData)
                        SpreadTo(chunk, cell, next, nextCell, side);
    }

    /// <summary>Raises the adjacent cell on that side to the level it receives from this cell.</summary>
    void SpreadTo(Chunk chunk, int cell, Chunk next, int nextCell, int side)
    {
        var level = GetLevel(chunk, cell);
        var spreadLevel = isSun && level == 15 && side == (int)Face.BlockSide.Bottom && IsSunPass(chunk, cell) ? 15 : level - 1;
        if (GetLevel(next, nextCell) >= spreadLevel || !PassesLight(next, nextCell))
            return;
        SetLevel(next, nextCell, spreadLevel);
        spreadQueue.Enqueue(next, nextCell, spreadLevel);
    }

    /// <summary>The level the cell should have, given its own source and its neighbours. Stops early once <paramref name="stopLevel"/> is reached.</summary>
    int GetExpectedLevel(Chunk chunk, int cell, int stopLevel)
    {
        var best = GetSourceLevel(chunk, cell);
        if (best >= stopLevel || !PassesLight(chunk, cell))
            return best;
        for (var side = 0; side < 6 && best < stopLevel; side++)
        {
            if (!TryGetAdjacentCell(chunk, cell, side, out var next, out var nextCell))
                continue;
            var level = next.isFilledLightData ? GetLevel(next, nextCell) : isSun ? GetSourceLevel(next, nextCell) : 0;
            var isFalling = isSun && level == 15 && side == (int)Face.BlockSide.Top && IsSunPass(next, nextCell);
            best = Math.Max(best, isFalling ? 15 : level - 1);
        }
        return best;
    }

    /// <summary>The level the cell has regardless of its neighbors: open sky, or its block's emission.</summary>
    int GetSourceLevel(Chunk chunk, int cell)
    {
        if (isSun)
            return chunk.position.Y + (cell >> 4 & 15) >= LightGeneration.sunMap![LightGeneration.GetColumnIndex(chunk.position.X + (cell >> 8), chunk.position.Z + (cell & 15))] ? 15 : 0;
        return LightGeneration.GetEmission(chunk, cell);
    }

    int GetLevel(Chunk chunk, int cell) => chunk.lights![cell] >> shift & 15;

    void SetLevel(Chunk chunk, int cell, int level)
    {
        ref var light = ref chunk.lights![cell];
        light = (byte)(light & 0xF0 >> shift | level << shift);
        chunk.lightTouchedNeighborMask |= ChunkCells.TouchedNeighborMasks[cell];
        MarkChanged(chunk);
    }

    static bool PassesLight(Chunk chunk, int cell) => LightGeneration.IsLightPassOrHalf(chunk.blocks![cell], chunk.Rotations is { } states ? states[cell] : 0);

    static bool IsSunPass(Chunk chunk, int cell) => chunk.blocks is not { } blocks || LightGeneration.IsSunPass(blocks[cell]);

    /// <summary>Gets the adjacent cell on a side, possibly in the neighboring chunk. False at the world border.</summary>
    static bool TryGetAdjacentCell(Chunk chunk, int cell, int side, out Chunk next, out int nextCell)
    {
        var step = side switch { 0 => -256, 1 => 256, 2 => -16, 3 => 16, 4 => -1, _ => 1 };
        var axis = side switch { 0 or 1 => 0xF00, 2 or 3 => 0x0F0, _ => 0x00F };
        if ((cell & axis) != ((side & 1) != 0 ? axis : 0))
        {
            (next, nextCell) = (chunk, cell + step);
            return true;
        }
        next = chunk.neighbors[side]!;
        nextCell = cell - 15 * step;
        return next is not null;
    }
}
