namespace Tamberlyn.Game;

/// <summary>
/// Draws the cubes, liquids, plants and half blocks of a chunk: finds the faces that can be seen, gives their corners soft light, and joins equal
/// neighbours to large rectangles. An object serves one worker and is used again for chunk after chunk, so that meshing allocates nothing.
/// </summary>
/// <remarks>
/// A chunk draws the faces on its own lower planes, those of its neighbours included, and leaves its upper planes to the next chunk.
/// Everything works on rows of 16 bits: a word of bits tells which faces of a row need a look at all.
/// </remarks>
sealed partial class GreedyMesher<TCorner> where TCorner : struct, ICornerLight
{
    static readonly ushort[] noBlocks = new ushort[4096];
    static readonly byte[] noStates = new byte[4096];

    readonly LightCells light = new();
    readonly CellRows ownRows = new();

    /// <summary>The faces of one pass as numbers that are equal when the faces can be joined: block, state and the four corners.</summary>
    readonly ulong[] faces = new ulong[4096];

    /// <summary>Which of them are there.</summary>
    readonly ushort[] found = new ushort[256];

    Chunk chunk = null!;
    CellRows rows = null!;
    ushort[] blocks = noBlocks;
    byte[] states = noStates;
    byte[] pairs = [];
    byte[] kinds = [];
    bool isLightRead;
    int count;
    Chunk.CoolQuad[] quads = new Chunk.CoolQuad[1024];

    /// <summary>The result of the last run, valid until the next.</summary>
    public ReadOnlySpan<Chunk.CoolQuad> Quads => quads.AsSpan(0, count);

    /// <summary>Without rows that were read before, it reads them itself.</summary>
    public void Run(Chunk target, CellRows? readRows = null)
    {
        count = 0;
        if (target.pendingRenderSides == 0)
            return;
        chunk = target;
        if (readRows is null)
            ownRows.Read(target);
        rows = readRows ?? ownRows;
        (pairs, kinds) = (FaceUtil.DrawFaceBitmask, BlockKinds.Table);
        blocks = target.blocks ?? noBlocks;
        states = target.IsHasRotations ? target.Rotations! : noStates;
        isLightRead = false;
        try
        {
            Sweep(target.pendingRenderSides);
        }
        finally
        {
            // After a fault, faces that were not joined yet must not appear in the next chunk.
            Array.Clear(found);
            chunk = null!;
        }
    }

    void Sweep(int sides)
    {
        if (rows.HasPlants && (sides & 0x30) != 0)
            DrawPlants(Pass.Front);
        if ((sides & 0x10) != 0)
            Draw(Pass.Back);
        if ((sides & 0x20) != 0)
            Draw(Pass.Front);
        if (rows.HasPlants && (sides & 0x03) != 0)
            DrawPlants(Pass.Right);
        if ((sides & 0x01) != 0)
            Draw(Pass.Left);
        if ((sides & 0x02) != 0)
            Draw(Pass.Right);
        if ((sides & 0x04) != 0)
            Draw(Pass.Bottom);
        if ((sides & 0x08) != 0)
            Draw(Pass.Top);
    }

    void DrawPlants(Pass pass)
    {
        var lights = chunk.lights;
        for (var row = 0; row < 256; row++)
            for (var cells = (uint)rows[row].Plant; cells != 0; cells &= cells - 1)
            {
                var cell = row * 16 + BitOperations.TrailingZeroCount(cells);
                var corner = lights is null ? 0ul : lights[cell];
                Keep(pass, cell, blocks[cell], states[cell] & 15, corner | corner << 10 | corner << 20 | corner << 30);
            }
        Join(pass, isPlants: true);
    }

    /// <summary>All faces that look to one side.</summary>
    void Draw(Pass pass)
    {
        var neighbor = chunk.neighbors[pass.Axis * 2];
        var isWorldEdge = pass.Axis switch { 0 => chunk.isEdgeLeft, 1 => chunk.isEdgeDown, _ => chunk.isEdgeBack };
        if (neighbor is not { isFilledBlockData: true, blocks: not null })
            neighbor = null;
        // Inside a chunk that is empty or full there is nothing to see, and an empty one has nothing to show to others.
        var isPlain = rows.IsFaceless || rows.IsSolid;
        if (rows.IsFaceless && (!pass.IsUpper || neighbor is null))
            return;
        var any = false;
        if (pass.Axis == 2)
            any = isPlain ? !isWorldEdge && DrawFirstCells(pass, neighbor) : DrawAlongRows(pass, neighbor, isWorldEdge);
        else
            for (var slice = isWorldEdge ? 1 : 0; slice < (isPlain ? 1 : 16); slice++)
                any |= slice == 0 ? DrawBorder(pass, neighbor) : DrawInside(pass, slice);
        if (any)
            Join(pass, isPlants: false);
    }

    /// <summary>Between two planes of the chunk.</summary>
    bool DrawInside(Pass pass, int slice)
    {
        var any = false;
        var back = pass.Axis == 0 ? 16 : 1;
        for (var i = 0; i < 16; i++)
        {
            var row = pass.Axis == 0 ? slice * 16 + i : i * 16 + slice;
            var seen = pass.IsUpper ? FindSeen(rows[row - back], rows[row]) : FindSeen(rows[row], rows[row - back]);
            if (seen != 0)
                any |= Look(pass, row * 16, seen, blocks, states, pass.CellStep);
        }
        return any;
    }

    /// <summary>Between the neighbour's last plane and the chunk's first.</summary>
    bool DrawBorder(Pass pass, Chunk? neighbor)
    {
        var any = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? noBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : noStates);
        var before = default(CellRows.Row);
        for (var i = 0; i < 16; i++)
        {
            var row = pass.Axis == 0 ? i : i * 16;
            CellRows.ReadRow(otherBlocks, neighbor is { IsHasRotations: true } ? otherStates : null, kinds, row + pass.CellStep / 16 * 15, ref before);
            var seen = pass.IsUpper ? FindSeen(before, rows[row]) : FindSeen(rows[row], before);
            if (seen != 0)
                any |= Look(pass, row * 16, seen, otherBlocks, otherStates, -15 * pass.CellStep);
        }
        return any;
    }

    /// <summary>The same across z, for chunks that are empty or full: only what differs from the chunk can be seen.</summary>
    bool DrawFirstCells(Pass pass, Chunk? neighbor)
    {
        var any = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? noBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : noStates);
        var same = rows.IsSolid ? BlockKinds.Solid : BlockKinds.Faceless;
        for (var last = 15; last < otherBlocks.Length; last += 16)
        {
            var kind = kinds[otherBlocks[last]];
            if ((kind & same) == 0 || (kind & BlockKinds.CanBeHalf) != 0 && (otherStates[last] & 8) != 0)
                any |= Look(pass, last - 15, 1, otherBlocks, otherStates, -15);
        }
        return any;
    }

    /// <summary>Faces towards z: a row looks at itself, moved by one cell.</summary>
    bool DrawAlongRows(Pass pass, Chunk? neighbor, bool isWorldEdge)
    {
        var any = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? noBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : noStates);
        for (var row = 0; row < 256; row++)
        {
            var last = row * 16 + 15;
            ref readonly var own = ref rows[row];
            var kind = kinds[otherBlocks[last]];
            var isHalf = (kind & BlockKinds.CanBeHalf) != 0 && (otherStates[last] & 8) != 0;
            var before = new CellRows.Row
            {
                Faceless = Move(own.Faceless, kind & BlockKinds.Faceless),
                Solid = Move(own.Solid, isHalf ? 0 : kind & BlockKinds.Solid),
                Leafy = Move(own.Leafy, kind & BlockKinds.Leafy),
                Liquid = Move(own.Liquid, kind & BlockKinds.Liquid),
            };
            var seen = pass.IsUpper ? FindSeen(before, own) : FindSeen(own, before);
            if ((seen & 1) != 0 && !isWorldEdge)
                any |= Look(pass, row * 16, 1, otherBlocks, otherStates, -15);
            if ((seen & ~1u) != 0)
                any |= Look(pass, row * 16, seen & ~1u, blocks, states, 1);
        }
        return any;

        static ushort Move(ushort cells, int isSet) => (ushort)(cells << 1 | (isSet != 0 ? 1 : 0));
    }

    /// <summary>The faces of a row that may be seen through the row in front of them. What is left out here is hidden for certain.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static uint FindSeen(in CellRows.Row own, in CellRows.Row front) =>
        (uint)(ushort)~(own.Faceless | own.Solid & front.Solid | own.Leafy & (front.Leafy | front.Solid) | own.Liquid & front.Liquid);

    /// <summary>Decides the faces that may be seen and lights those that are.</summary>
    /// <param name="pass">The side.</param>
    /// <param name="first">The row's first cell in the chunk.</param>
    /// <param name="seen">Which cells of the row.</param>
    /// <param name="otherBlocks">The chunk of the cells before them.</param>
    /// <param name="otherStates">Their states.</param>
    /// <param name="back">How far before them these cells stand in that chunk.</param>
    bool Look(Pass pass, int first, uint seen, ushort[] otherBlocks, byte[] otherStates, int back)
    {
        var any = false;
        for (; seen != 0; seen &= seen - 1)
        {
            var cell = first + BitOperations.TrailingZeroCount(seen);
            int block, front, state, frontState;
            if (pass.IsUpper)
                (block, state, front, frontState) = (otherBlocks[cell - back], otherStates[cell - back], blocks[cell], states[cell]);
            else
                (block, state, front, frontState) = (blocks[cell], states[cell], otherBlocks[cell - back], otherStates[cell - back]);
            if (!IsDrawn(pass, ref block, state, front, frontState))
                continue;
            if (!isLightRead)
            {
                light.Read(chunk, rows);
                isLightRead = true;
            }
            Keep(pass, cell, (ushort)block, state & 15, Light(pass, cell, block, state));
            any = true;
        }
        return any;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    bool IsDrawn(Pass pass, ref int block, int state, int front, int frontState)
    {
        if ((uint)block >= FaceUtil.PairStride)
            return false;
        if ((uint)front >= FaceUtil.PairStride)
            front = BlockDataBase.AirID;
        var mask = pairs[block * FaceUtil.PairStride + front];
        return mask != 0 && (((kinds[block] | kinds[front]) & BlockKinds.CanBeHalf) == 0 && mask < 32 ? (mask & 1) != 0 : IsDrawnSpecially(pass, ref block, state, front, frontState, mask));
    }

    /// <summary>Sea plants, shores and half blocks.</summary>
    bool IsDrawnSpecially(Pass pass, ref int block, int state, int front, int frontState, int mask)
    {
        if (mask >= 64)
        {
            // A sea plant stands in water and is drawn as such.
            if ((mask & 64) != 0)
                block = BlockDataBase.WaterID;
            if ((mask & 128) != 0)
                front = BlockDataBase.WaterID;
            mask = pairs[block * FaceUtil.PairStride + front];
        }
        if (mask == 0)
            return false;
        var isHalf = IsHalf(block, state);
        var isFrontHalf = IsHalf(front, frontState);
        if ((mask & 32) != 0)
        {
            // The surface lies below the block above it; elsewhere only a half block leaves something of the water to see.
            if (pass.Side != Face.BlockSide.Top && !isFrontHalf)
                return false;
            if (pass.Side == Face.BlockSide.Top)
                mask &= ~32;
        }
        if (mask is 1 or 3 or 5)
            return true;
        if (!isHalf && !isFrontHalf)
            return (mask & 1) != 0;
        var (isUpper, isFrontUpper) = ((state & 4) != 0, (frontState & 4) != 0);
        return pass.Side switch
        {
            Face.BlockSide.Top => !isUpper || isFrontHalf && (isFrontUpper || !isHalf),
            Face.BlockSide.Bottom => isUpper || isFrontHalf && (!isFrontUpper || !isHalf),
            _ => isHalf && isFrontHalf ? isUpper != isFrontUpper : isFrontHalf,
        };
    }

    bool IsHalf(int block, int state) => (state & 8) != 0 && (kinds[block] & BlockKinds.CanBeHalf) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Keep(Pass pass, int cell, ushort block, int state, ulong corners)
    {
        var place = (cell >> 8) * pass.PlaceX + (cell >> 4 & 15) * pass.PlaceY + (cell & 15) * pass.PlaceZ;
        faces[place] = corners | (ulong)(uint)state << 40 | (ulong)block << 44;
        found[place >> 4] |= (ushort)(1 << (place & 15));
    }
}
