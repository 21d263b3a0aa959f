namespace Tamberlyn.Game;

/// <summary>
/// Incremental flood-fill lighting, with the same result as a full recomputation. A cell's level is the greater of its own emission
/// and its brightest neighbour's level minus one; full sunlight travels down through open cells without loss.
/// After a change, cells that are too bright are cleared along with all cells lit by them, then light spreads from the remaining sources.
/// Unlit chunks are skipped: generation lights them later and then propagates across their borders.
/// </summary>
sealed class LightFlood
{
    /// <summary>One update at a time: sunlight and block light share a byte, and removal must not overlap spreading.</summary>
    static readonly Lock gate = new();
    static readonly LightFlood sun = new(isSun: true);
    static readonly LightFlood glow = new(isSun: false);
    static int run;
    static List<Chunk> changed = null!;

    readonly bool isSun;
    readonly int shift;
    readonly CellQueue dark = new();
    readonly CellQueue lit = new();

    LightFlood(bool isSun)
    {
        this.isSun = isSun;
        shift = isSun ? 0 : 4;
    }

    /// <summary>
    /// Updates sunlight around cells whose block, state or sun height has changed. Adds the chunks that need a remesh to the list:
    /// those whose light changed and those bordering on changed light.
    /// </summary>
    public static void SettleSun(List<Vector3Int> cells, List<Chunk> changed) => Settle(sun, cells, changed);

    /// <summary>Like <see cref="SettleSun"/>, for block light.</summary>
    public static void SettleGlow(List<Vector3Int> cells, List<Chunk> changed) => Settle(glow, cells, changed);

    /// <summary>Relights a chunk in which any block may have changed.</summary>
    public static void SettleChunk(Chunk chunk, List<Chunk> changed)
    {
        lock (gate)
        {
            Begin(changed);
            sun.SettleChunk(chunk);
            glow.SettleChunk(chunk);
            End();
        }
    }

    /// <summary>Propagates light in both directions between a chunk that was lit in isolation and its lit neighbours.</summary>
    public static void SettleBorders(Chunk chunk, List<Chunk> changed)
    {
        lock (gate)
        {
            Begin(changed);
            sun.SettleBorders(chunk);
            glow.SettleBorders(chunk);
            for (var side = 0; side < 6; side++)
                if (IsBorderOpen(chunk, side, out var neighbor))
                {
                    chunk.sharedLightOffer &= (byte)~(1 << side);
                    neighbor.sharedLightOffer &= (byte)~(1 << (side ^ 1));
                }
            End();
        }
    }

    static void Settle(LightFlood flood, List<Vector3Int> cells, List<Chunk> changed)
    {
        lock (gate)
        {
            Begin(changed);
            foreach (var cell in cells)
                flood.ExamineAround(cell, isRaising: false);
            flood.Clear();
            foreach (var cell in cells)
                flood.ExamineAround(cell, isRaising: true);
            flood.Spread();
            End();
        }
    }

    static void Begin(List<Chunk> chunks)
    {
        changed = chunks;
        run++;
        // Discard entries left by a run that threw.
        foreach (var flood in (ReadOnlySpan<LightFlood>)[sun, glow])
        {
            flood.dark.Clear();
            flood.lit.Clear();
        }
    }

    /// <summary>Adds the chunks that border on changed light, since they need a remesh too.</summary>
    static void End()
    {
        for (var i = changed.Count - 1; i >= 0; i--)
        {
            var chunk = changed[i];
            for (var touched = chunk.lightTouched; touched != 0; touched &= touched - 1)
                if (chunk.GetAround(BitOperations.TrailingZeroCount(touched)) is { } other)
                    MarkChanged(other);
            chunk.lightTouched = 0;
        }
    }

    static void MarkChanged(Chunk chunk)
    {
        if (chunk.lightRun == run)
            return;
        chunk.lightRun = run;
        changed.Add(chunk);
    }

    /// <summary>Whether the neighbour on that side is lit and has not exchanged light with the chunk yet.</summary>
    static bool IsBorderOpen(Chunk chunk, int side, out Chunk neighbor)
    {
        neighbor = chunk.neighbors[side]!;
        return neighbor is { isFilledLightData: true }
            && ((chunk.sharedLightOffer & 1 << side) != 0 || (neighbor.sharedLightOffer & 1 << (side ^ 1)) != 0);
    }

    void SettleChunk(Chunk chunk)
    {
        ExamineChunk(chunk, isRaising: false);
        Clear();
        ExamineChunk(chunk, isRaising: true);
        Spread();
    }

    void SettleBorders(Chunk chunk)
    {
        if (isSun)
        {
            LowerBorders(chunk);
            Clear();
        }
        for (var side = 0; side < 6; side++)
            if (IsBorderOpen(chunk, side, out var neighbor))
                RaiseBorder(chunk, neighbor, side);
        Spread();
    }

    /// <summary>Removes border sunlight that was estimated from sun heights while the chunk on the other side was unlit, where the estimate was wrong.</summary>
    void LowerBorders(Chunk chunk)
    {
        const int leastFromSky = 14;
        for (var side = 0; side < 6; side++)
        {
            if (!IsBorderOpen(chunk, side, out var neighbor))
                continue;
            foreach (var cell in ChunkCells.Faces[side])
                if (GetLevel(chunk, cell) >= leastFromSky)
                    Lower(chunk, cell);
            foreach (var cell in ChunkCells.Faces[side ^ 1])
                if (GetLevel(neighbor, cell) >= leastFromSky)
                    Lower(neighbor, cell);
        }
    }

    void RaiseBorder(Chunk chunk, Chunk neighbor, int side)
    {
        var (own, others) = (ChunkCells.Faces[side], ChunkCells.Faces[side ^ 1]);
        for (var i = 0; i < own.Length; i++)
        {
            if (chunk.lights![own[i]] == neighbor.lights![others[i]])
                continue;
            Give(chunk, own[i], neighbor, others[i], side);
            Give(neighbor, others[i], chunk, own[i], side ^ 1);
        }
    }

    /// <summary>Checks all cells of the chunk and the adjacent cells of its neighbours.</summary>
    void ExamineChunk(Chunk chunk, bool isRaising)
    {
        for (var cell = 0; cell < 4096; cell++)
            Examine(chunk, cell, isRaising);
        for (var side = 0; side < 6; side++)
            if (chunk.neighbors[side] is { isFilledLightData: true } neighbor)
                foreach (var cell in ChunkCells.Faces[side ^ 1])
                    Examine(neighbor, cell, isRaising);
    }

    void ExamineAround(Vector3Int place, bool isRaising)
    {
        if (ChunkProvider.SafeGet(place.X, place.Y, place.Z) is not { isFilledLightData: true } chunk)
            return;
        var cell = ChunkCells.IndexOf(place);
        Examine(chunk, cell, isRaising);
        for (var side = 0; side < 6; side++)
            if (TryStep(chunk, cell, side, out var next, out var nextCell) && next.isFilledLightData)
                Examine(next, nextCell, isRaising);
    }

    void Examine(Chunk chunk, int cell, bool isRaising)
    {
        if (isRaising)
            Raise(chunk, cell);
        else
            Lower(chunk, cell);
    }

    /// <summary>Clears the cell if neither a source nor a neighbour accounts for its level.</summary>
    void Lower(Chunk chunk, int cell)
    {
        var level = GetLevel(chunk, cell);
        if (level > 0 && level > GetExpected(chunk, cell, level))
            Darken(chunk, cell, level);
    }

    void Raise(Chunk chunk, int cell)
    {
        var level = GetLevel(chunk, cell);
        if (level == 15 || GetExpected(chunk, cell, 15) is var expected && expected <= level)
            return;
        SetLevel(chunk, cell, expected);
        lit.Add(chunk, cell, expected);
    }

    void Darken(Chunk chunk, int cell, int level)
    {
        SetLevel(chunk, cell, 0);
        dark.Add(chunk, cell, level);
    }

    void Clear()
    {
        while (dark.TryTake(out var chunk, out var cell, out var level))
        {
            var own = GetOwn(chunk, cell);
            if (own > GetLevel(chunk, cell))
            {
                SetLevel(chunk, cell, own);
                lit.Add(chunk, cell, own);
            }
            for (var side = 0; side < 6; side++)
            {
                if (!TryStep(chunk, cell, side, out var next, out var nextCell) || !next.isFilledLightData)
                    continue;
                var nextLevel = GetLevel(next, nextCell);
                if (nextLevel == 0)
                    continue;
                var isFed = nextLevel < level || isSun && side == (int)Face.BlockSide.Bottom && level == 15;
                if (isFed && GetOwn(next, nextCell) < nextLevel)
                    Darken(next, nextCell, nextLevel);
                else
                    lit.Add(next, nextCell, nextLevel);
            }
        }
    }

    void Spread()
    {
        while (lit.TryTake(out var chunk, out var cell, out _))
            if (GetLevel(chunk, cell) > 1)
                for (var side = 0; side < 6; side++)
                    if (TryStep(chunk, cell, side, out var next, out var nextCell) && next.isFilledLightData)
                        Give(chunk, cell, next, nextCell, side);
    }

    /// <summary>Raises the adjacent cell on that side to the level it receives from this cell.</summary>
    void Give(Chunk chunk, int cell, Chunk next, int nextCell, int side)
    {
        var level = GetLevel(chunk, cell);
        var given = isSun && level == 15 && side == (int)Face.BlockSide.Bottom && IsSunPass(chunk, cell) ? 15 : level - 1;
        if (GetLevel(next, nextCell) >= given || !IsPassing(next, nextCell))
            return;
        SetLevel(next, nextCell, given);
        lit.Add(next, nextCell, given);
    }

    /// <summary>The level the cell should have, given its own source and its neighbours. Stops early once <paramref name="enough"/> is reached.</summary>
    int GetExpected(Chunk chunk, int cell, int enough)
    {
        var best = GetOwn(chunk, cell);
        if (best >= enough || !IsPassing(chunk, cell))
            return best;
        for (var side = 0; side < 6 && best < enough; side++)
        {
            if (!TryStep(chunk, cell, side, out var next, out var nextCell))
                continue;
            var level = next.isFilledLightData ? GetLevel(next, nextCell) : isSun ? GetOwn(next, nextCell) : 0;
            var isFalling = isSun && level == 15 && side == (int)Face.BlockSide.Top && IsSunPass(next, nextCell);
            best = Math.Max(best, isFalling ? 15 : level - 1);
        }
        return best;
    }

    /// <summary>The level the cell has regardless of its neighbours: open sky, or its block's emission.</summary>
    int GetOwn(Chunk chunk, int cell)
    {
        if (isSun)
            return chunk.position.Y + (cell >> 4 & 15) >= LightGeneration.sunMap![LightGeneration.ColumnOf(chunk.position.X + (cell >> 8), chunk.position.Z + (cell & 15))] ? 15 : 0;
        return LightGeneration.GetGlow(chunk, cell);
    }

    int GetLevel(Chunk chunk, int cell) => chunk.lights![cell] >> shift & 15;

    void SetLevel(Chunk chunk, int cell, int level)
    {
        ref var light = ref chunk.lights![cell];
        light = (byte)(light & 0xF0 >> shift | level << shift);
        chunk.lightTouched |= ChunkCells.Touches[cell];
        MarkChanged(chunk);
    }

    static bool IsPassing(Chunk chunk, int cell) => LightGeneration.IsLightPassOrHalf(chunk.blocks![cell], chunk.Rotations is { } states ? states[cell] : 0);

    static bool IsSunPass(Chunk chunk, int cell) => chunk.blocks is not { } blocks || LightGeneration.IsSunPass(blocks[cell]);

    /// <summary>Gets the adjacent cell on a side, possibly in the neighbouring chunk. False at the world border.</summary>
    static bool TryStep(Chunk chunk, int cell, int side, out Chunk next, out int nextCell)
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
