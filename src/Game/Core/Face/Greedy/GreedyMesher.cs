using Sides = Tamberlyn.Game.FaceUtil.DirectionBitMask;

namespace Tamberlyn.Game;

/// <summary>
/// Meshes a chunk's cubes, liquids, plants and half blocks: culls hidden faces, computes smooth lighting and merges equal
/// adjacent faces into quads. Each worker thread reuses one instance, so meshing does not allocate.
/// </summary>
/// <remarks>
/// A chunk owns all faces on its -x, -y and -z boundaries, including its neighbours' faces, and none on its positive boundaries.
/// Cells are processed in rows of 16, with bit masks selecting the faces that can be visible.
/// </remarks>
sealed partial class GreedyMesher<TCorner> where TCorner : struct, ICornerLight
{
    const int StateShift = 40, BlockShift = 44;

    static readonly ushort[] noBlocks = new ushort[4096];
    static readonly byte[] noStates = new byte[4096];

    readonly LightCells light = new();
    readonly CellRows ownRows = new();

    /// <summary>The current pass's faces, packed so that equal values can merge: corner light in bits 0-39, state in 40-43, block id from 44.</summary>
    readonly ulong[] faces = new ulong[4096];

    /// <summary>One bit per entry of <see cref="faces"/>, set if the entry is valid and not merged yet.</summary>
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

    /// <summary>Meshes the chunk. Pass its <see cref="CellRows"/> if they were already read.</summary>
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
            Sweep((Sides)target.pendingRenderSides);
        }
        finally
        {
            // After an exception, unmerged faces must not leak into the next chunk.
            Array.Clear(found);
            chunk = null!;
        }
    }

    void Sweep(Sides sides)
    {
        if (rows.HasPlants && (sides & (Sides.Back | Sides.Front)) != 0)
            DrawPlants(Pass.Front);
        if ((sides & Sides.Back) != 0)
            Draw(Pass.Back);
        if ((sides & Sides.Front) != 0)
            Draw(Pass.Front);
        if (rows.HasPlants && (sides & (Sides.Left | Sides.Right)) != 0)
            DrawPlants(Pass.Right);
        if ((sides & Sides.Left) != 0)
            Draw(Pass.Left);
        if ((sides & Sides.Right) != 0)
            Draw(Pass.Right);
        if ((sides & Sides.Bottom) != 0)
            Draw(Pass.Bottom);
        if ((sides & Sides.Top) != 0)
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
                Keep(pass, cell, blocks[cell], states[cell] & CellState.ShapeMask, corner | corner << 10 | corner << 20 | corner << 30);
            }
        Join(pass, isPlants: true);
    }

    /// <summary>Meshes all faces of one side.</summary>
    void Draw(Pass pass)
    {
        var neighbor = chunk.neighbors[pass.Axis * 2];
        var isWorldEdge = pass.Axis switch { 0 => chunk.isEdgeLeft, 1 => chunk.isEdgeDown, _ => chunk.isEdgeBack };
        if (neighbor is not { isFilledBlockData: true, blocks: not null })
            neighbor = null;
        // Empty and solid chunks have no interior faces; an empty chunk can only expose its neighbour's faces.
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

    /// <summary>Collects the faces between two slices of the chunk.</summary>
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

    /// <summary>Collects the faces between the neighbour's last slice and the chunk's first.</summary>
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

    /// <summary>Collects the z border faces of an empty or solid chunk. Only neighbouring cells of a different kind can produce a face.</summary>
    bool DrawFirstCells(Pass pass, Chunk? neighbor)
    {
        var any = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? noBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : noStates);
        var same = rows.IsSolid ? BlockKinds.Solid : BlockKinds.Faceless;
        for (var last = 15; last < otherBlocks.Length; last += 16)
        {
            var kind = kinds[otherBlocks[last]];
            if ((kind & same) == 0 || (kind & BlockKinds.CanBeHalf) != 0 && CellState.IsHalf(otherStates[last]))
                any |= Look(pass, last - 15, 1, otherBlocks, otherStates, -15);
        }
        return any;
    }

    /// <summary>Collects the faces along z by comparing each row with itself shifted by one cell.</summary>
    bool DrawAlongRows(Pass pass, Chunk? neighbor, bool isWorldEdge)
    {
        var any = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? noBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : noStates);
        for (var row = 0; row < 256; row++)
        {
            var last = row * 16 + 15;
            ref readonly var own = ref rows[row];
            var kind = kinds[otherBlocks[last]];
            var isHalf = (kind & BlockKinds.CanBeHalf) != 0 && CellState.IsHalf(otherStates[last]);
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

    /// <summary>A conservative mask of the faces in a row that the row in front may leave visible.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static uint FindSeen(in CellRows.Row own, in CellRows.Row front) =>
        (uint)(ushort)~(own.Faceless | own.Solid & front.Solid | own.Leafy & (front.Leafy | front.Solid) | own.Liquid & front.Liquid);

    /// <summary>Culls a row's candidate faces exactly, then lights and stores the visible ones. Returns true if there were any.</summary>
    /// <param name="pass">The side being meshed.</param>
    /// <param name="first">Index of the row's first cell.</param>
    /// <param name="seen">Mask of the candidate cells in the row.</param>
    /// <param name="otherBlocks">Blocks of the chunk that contains the preceding cells along the pass's axis.</param>
    /// <param name="otherStates">States of that chunk.</param>
    /// <param name="back">Subtracted from a cell's index to get the preceding cell's index in that chunk.</param>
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
            Keep(pass, cell, (ushort)block, state & CellState.ShapeMask, Light(pass, cell, block, state));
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
        return mask != 0 && (((kinds[block] | kinds[front]) & BlockKinds.CanBeHalf) == 0 && (mask & FacePair.SpecialCases) == 0
            ? (mask & FacePair.DrawFullFull) != 0
            : IsDrawnSpecially(pass, ref block, state, front, frontState, mask));
    }

    /// <summary>Slow path for sea plants, water next to opaque cubes, and half blocks.</summary>
    bool IsDrawnSpecially(Pass pass, ref int block, int state, int front, int frontState, int mask)
    {
        if ((mask & FacePair.AnySeaPlant) != 0)
        {
            // The cell of a sea plant is meshed as water.
            if ((mask & FacePair.BlockIsSeaPlant) != 0)
                block = BlockDataBase.WaterID;
            if ((mask & FacePair.NeighborIsSeaPlant) != 0)
                front = BlockDataBase.WaterID;
            mask = pairs[block * FaceUtil.PairStride + front];
        }
        if (mask == 0)
            return false;
        var isHalf = IsHalf(block, state);
        var isFrontHalf = IsHalf(front, frontState);
        if ((mask & FacePair.LiquidAgainstOpaque) != 0)
        {
            // The lowered surface is visible under an opaque block; other water faces are only visible next to a half block.
            if (pass.Side != Face.BlockSide.Top && !isFrontHalf)
                return false;
            if (pass.Side == Face.BlockSide.Top)
                mask &= ~FacePair.LiquidAgainstOpaque;
        }
        if (FacePair.IsAlwaysDrawn(mask))
            return true;
        if (!isHalf && !isFrontHalf)
            return (mask & FacePair.DrawFullFull) != 0;
        var (isUpper, isFrontUpper) = (CellState.IsUpper(state), CellState.IsUpper(frontState));
        return pass.Side switch
        {
            Face.BlockSide.Top => !isUpper || isFrontHalf && (isFrontUpper || !isHalf),
            Face.BlockSide.Bottom => isUpper || isFrontHalf && (!isFrontUpper || !isHalf),
            _ => isHalf && isFrontHalf ? isUpper != isFrontUpper : isFrontHalf,
        };
    }

    bool IsHalf(int block, int state) => CellState.IsHalf(state) && (kinds[block] & BlockKinds.CanBeHalf) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Keep(Pass pass, int cell, ushort block, int state, ulong corners)
    {
        var place = (cell >> 8) * pass.PlaceX + (cell >> 4 & 15) * pass.PlaceY + (cell & 15) * pass.PlaceZ;
        faces[place] = corners | (ulong)(uint)state << StateShift | (ulong)block << BlockShift;
        found[place >> 4] |= (ushort)(1 << (place & 15));
    }
}
