using Sides = Tamberlyn.World.FaceUtil.DirectionBitMask;

namespace Tamberlyn.World;

/// <summary>
/// Meshes a chunk's cubes, liquids, plants and half blocks: culls hidden faces, computes smooth lighting and merges equal
/// adjacent faces into quads. Each worker thread reuses one instance, so meshing does not allocate.
/// </summary>
/// <remarks>
/// A chunk owns all faces on its -x, -y and -z boundaries, including its neighbors' faces, and none on its positive boundaries.
/// Cells are processed in rows of 16, with bit masks selecting the faces that can be visible.
/// </remarks>
sealed partial class CoolGreedyMesh<TCorner> where TCorner : struct, ICornerLight
{
    const int StateShift = 40, BlockShift = 44;

    static readonly ushort[] emptyBlocks = new ushort[4096];
    static readonly byte[] emptyStates = new byte[4096];

    readonly LightCells light = new();
    readonly CellRows ownRows = new();

    /// <summary>The current pass's faces, packed so that equal values can merge: corner light in bits 0-39, state in 40-43, block id from 44.</summary>
    readonly ulong[] faces = new ulong[4096];

    /// <summary>One bit per entry of <see cref="faces"/>, set if the entry is valid and not merged yet.</summary>
    readonly ushort[] faceMasks = new ushort[256];

    Chunk chunk = null!;
    CellRows rows = null!;
    ushort[] blocks = emptyBlocks;
    byte[] states = emptyStates;
    byte[] pairs = [];
    byte[] blockFlags = [];
    bool isLightRead;
    int quadCount;
    Chunk.CoolQuad[] quads = new Chunk.CoolQuad[1024];

    /// <summary>The result of the last run, valid until the next.</summary>
    public ReadOnlySpan<Chunk.CoolQuad> Quads => quads.AsSpan(0, quadCount);

    /// <summary>Meshes the chunk. Pass its <see cref="CellRows"/> if they were already read.</summary>
    public void Run(Chunk target, CellRows? readRows = null)
    {
        quadCount = 0;
        if (target.pendingRenderSides == 0)
            return;
        chunk = target;
        if (readRows is null)
            ownRows.Read(target);
        rows = readRows ?? ownRows;
        (pairs, blockFlags) = (FaceUtil.DrawFaceBitmask, BlockMeshFlags.Table);
        blocks = target.blocks ?? emptyBlocks;
        states = target.IsHasRotations ? target.Rotations! : emptyStates;
        isLightRead = false;
        try
        {
            MeshSides((Sides)target.pendingRenderSides);
        }
        finally
        {
            // After an exception, unmerged faces must not leak into the next chunk.
            Array.Clear(faceMasks);
            chunk = null!;
        }
    }

    void MeshSides(Sides sides)
    {
        if (rows.HasPlants && (sides & (Sides.Back | Sides.Front)) != 0)
            MeshPlants(MeshPass.Front);
        if ((sides & Sides.Back) != 0)
            MeshSide(MeshPass.Back);
        if ((sides & Sides.Front) != 0)
            MeshSide(MeshPass.Front);
        if (rows.HasPlants && (sides & (Sides.Left | Sides.Right)) != 0)
            MeshPlants(MeshPass.Right);
        if ((sides & Sides.Left) != 0)
            MeshSide(MeshPass.Left);
        if ((sides & Sides.Right) != 0)
            MeshSide(MeshPass.Right);
        if ((sides & Sides.Bottom) != 0)
            MeshSide(MeshPass.Bottom);
        if ((sides & Sides.Top) != 0)
            MeshSide(MeshPass.Top);
    }

    void MeshPlants(MeshPass pass)
    {
        var lights = chunk.lights;
        for (var row = 0; row < 256; row++)
            for (var cells = (uint)rows[row].Plant; cells != 0; cells &= cells - 1)
            {
                var cell = row * 16 + BitOperations.TrailingZeroCount(cells);
                var corner = lights is null ? 0ul : lights[cell];
                StoreFace(pass, cell, blocks[cell], states[cell] & CellState.ShapeMask, corner | corner << 10 | corner << 20 | corner << 30);
            }
        MergeFaces(pass, isPlants: true);
    }

    /// <summary>Meshes all faces of one side.</summary>
    void MeshSide(MeshPass pass)
    {
        var neighbor = chunk.neighbors[pass.Axis * 2];
        var isWorldEdge = pass.Axis switch { 0 => chunk.isEdgeLeft, 1 => chunk.isEdgeDown, _ => chunk.isEdgeBack };
        if (neighbor is not { isFilledBlockData: true, blocks: not null })
            neighbor = null;
        // Empty and solid chunks have no interior faces; an empty chunk can only expose its neighbor's faces.
        var isUniform = rows.IsFaceless || rows.IsOpaque;
        if (rows.IsFaceless && (!pass.IsPositive || neighbor is null))
            return;
        var hasFaces = false;
        if (pass.Axis == 2)
            hasFaces = isUniform ? !isWorldEdge && CollectUniformZBorderFaces(pass, neighbor) : CollectZFaces(pass, neighbor, isWorldEdge);
        else
            for (var slice = isWorldEdge ? 1 : 0; slice < (isUniform ? 1 : 16); slice++)
                hasFaces |= slice == 0 ? CollectBorderFaces(pass, neighbor) : CollectInteriorFaces(pass, slice);
        if (hasFaces)
            MergeFaces(pass, isPlants: false);
    }

    /// <summary>Collects the faces between two slices of the chunk.</summary>
    bool CollectInteriorFaces(MeshPass pass, int slice)
    {
        var hasFaces = false;
        var previousOffset = pass.Axis == 0 ? 16 : 1;
        for (var i = 0; i < 16; i++)
        {
            var row = pass.Axis == 0 ? slice * 16 + i : i * 16 + slice;
            var candidates = pass.IsPositive ? CellRows.GetCandidateFaces(rows[row - previousOffset], rows[row]) : CellRows.GetCandidateFaces(rows[row], rows[row - previousOffset]);
            if (candidates != 0)
                hasFaces |= CollectVisibleFaces(pass, row * 16, candidates, blocks, states, pass.CellStep);
        }
        return hasFaces;
    }

    /// <summary>Collects the faces between the neighbor's last slice and the chunk's first.</summary>
    bool CollectBorderFaces(MeshPass pass, Chunk? neighbor)
    {
        var hasFaces = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? emptyBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : emptyStates);
        var previous = default(CellRows.Row);
        for (var i = 0; i < 16; i++)
        {
            var row = pass.Axis == 0 ? i : i * 16;
            CellRows.ReadRow(otherBlocks, neighbor is { IsHasRotations: true } ? otherStates : null, blockFlags, row + pass.CellStep / 16 * 15, ref previous);
            var candidates = pass.IsPositive ? CellRows.GetCandidateFaces(previous, rows[row]) : CellRows.GetCandidateFaces(rows[row], previous);
            if (candidates != 0)
                hasFaces |= CollectVisibleFaces(pass, row * 16, candidates, otherBlocks, otherStates, -15 * pass.CellStep);
        }
        return hasFaces;
    }

    /// <summary>Collects the z border faces of an empty or solid chunk. Only neighboring cells of a different kind can produce a face.</summary>
    bool CollectUniformZBorderFaces(MeshPass pass, Chunk? neighbor)
    {
        var hasFaces = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? emptyBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : emptyStates);
        var same = rows.IsOpaque ? BlockMeshFlags.Opaque : BlockMeshFlags.Faceless;
        for (var last = 15; last < otherBlocks.Length; last += 16)
        {
            var flags = blockFlags[otherBlocks[last]];
            if ((flags & same) == 0 || (flags & BlockMeshFlags.CanBeHalf) != 0 && CellState.IsHalf(otherStates[last]))
                hasFaces |= CollectVisibleFaces(pass, last - 15, 1, otherBlocks, otherStates, -15);
        }
        return hasFaces;
    }

    /// <summary>Collects the faces along z by comparing each row with itself shifted by one cell.</summary>
    bool CollectZFaces(MeshPass pass, Chunk? neighbor, bool isWorldEdge)
    {
        var hasFaces = false;
        var (otherBlocks, otherStates) = (neighbor?.blocks ?? emptyBlocks, neighbor is { IsHasRotations: true } ? neighbor.Rotations! : emptyStates);
        for (var row = 0; row < 256; row++)
        {
            var last = row * 16 + 15;
            ref readonly var own = ref rows[row];
            var flags = blockFlags[otherBlocks[last]];
            var isHalf = (flags & BlockMeshFlags.CanBeHalf) != 0 && CellState.IsHalf(otherStates[last]);
            var previous = new CellRows.Row
            {
                Faceless = ShiftIn(own.Faceless, flags & BlockMeshFlags.Faceless),
                Opaque = ShiftIn(own.Opaque, isHalf ? 0 : flags & BlockMeshFlags.Opaque),
                SemiTransparent = ShiftIn(own.SemiTransparent, flags & BlockMeshFlags.SemiTransparent),
                Liquid = ShiftIn(own.Liquid, flags & BlockMeshFlags.Liquid),
            };
            var candidates = pass.IsPositive ? CellRows.GetCandidateFaces(previous, own) : CellRows.GetCandidateFaces(own, previous);
            if ((candidates & 1) != 0 && !isWorldEdge)
                hasFaces |= CollectVisibleFaces(pass, row * 16, 1, otherBlocks, otherStates, -15);
            if ((candidates & ~1u) != 0)
                hasFaces |= CollectVisibleFaces(pass, row * 16, candidates & ~1u, blocks, states, 1);
        }
        return hasFaces;

        static ushort ShiftIn(ushort cells, int isSet) => (ushort)(cells << 1 | (isSet != 0 ? 1 : 0));
    }

    /// <summary>Culls a row's candidate faces exactly, then lights and stores the visible ones. Returns true if there were any.</summary>
    /// <param name="pass">The side being meshed.</param>
    /// <param name="first">Index of the row's first cell.</param>
    /// <param name="candidates">Mask of the candidate cells in the row.</param>
    /// <param name="otherBlocks">Blocks of the chunk that contains the preceding cells along the pass's axis.</param>
    /// <param name="otherStates">States of that chunk.</param>
    /// <param name="previousOffset">Subtracted from a cell's index to get the preceding cell's index in that chunk.</param>
    bool CollectVisibleFaces(MeshPass pass, int first, uint candidates, ushort[] otherBlocks, byte[] otherStates, int previousOffset)
    {
        var hasFaces = false;
        for (; candidates != 0; candidates &= candidates - 1)
        {
            var cell = first + BitOperations.TrailingZeroCount(candidates);
            int block, front, state, frontState;
            if (pass.IsPositive)
                (block, state, front, frontState) = (otherBlocks[cell - previousOffset], otherStates[cell - previousOffset], blocks[cell], states[cell]);
            else
                (block, state, front, frontState) = (blocks[cell], states[cell], otherBlocks[cell - previousOffset], otherStates[cell - previousOffset]);
            if (!IsFaceVisible(pass, ref block, state, front, frontState)
                || (blockFlags[block] & BlockMeshFlags.Liquid) != 0 && (blockFlags[front] & SubmergedModels.Flags) != 0 && IsFrontSubmerged(pass, cell))
                continue;
            if (!isLightRead)
            {
                light.Read(chunk, rows);
                isLightRead = true;
            }
            StoreFace(pass, cell, (ushort)block, state & CellState.ShapeMask, ComputeFaceLight(pass, cell, block, state));
            hasFaces = true;
        }
        return hasFaces;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    bool IsFaceVisible(MeshPass pass, ref int block, int state, int front, int frontState)
    {
        if ((uint)block >= FaceUtil.PairStride)
            return false;
        if ((uint)front >= FaceUtil.PairStride)
            front = BlockDataBase.AirID;
        var mask = pairs[block * FaceUtil.PairStride + front];
        return mask != 0 && (((blockFlags[block] | blockFlags[front]) & BlockMeshFlags.CanBeHalf) == 0 && (mask & FacePair.SpecialCases) == 0
            ? (mask & FacePair.DrawFullFull) != 0
            : IsFaceVisibleSlow(pass, ref block, state, front, frontState, mask));
    }

    /// <summary>Slow path for sea plants, water next to opaque cubes, and half blocks.</summary>
    bool IsFaceVisibleSlow(MeshPass pass, ref int block, int state, int front, int frontState, int mask)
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

    bool IsFrontSubmerged(MeshPass pass, int cell)
    {
        var position = chunk.position + ChunkCells.LocalPositionOf(cell);
        return SubmergedModels.Contains(pass.IsPositive ? position : position + FaceUtil.DirectionFaces[(int)pass.Side]);
    }

    bool IsHalf(int block, int state) => CellState.IsHalf(state) && (blockFlags[block] & BlockMeshFlags.CanBeHalf) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void StoreFace(MeshPass pass, int cell, ushort block, int state, ulong corners)
    {
        var index = (cell >> 8) * pass.StrideX + (cell >> 4 & 15) * pass.StrideY + (cell & 15) * pass.StrideZ;
        faces[index] = corners | (ulong)(uint)state << StateShift | (ulong)block << BlockShift;
        faceMasks[index >> 4] |= (ushort)(1 << (index & 15));
    }
}
