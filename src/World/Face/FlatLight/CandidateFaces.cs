namespace Tamberlyn.World;

/// <summary>
/// The faces of cubes and liquids that may be visible in a chunk. They are collected once per meshing run, and each stage
/// applies its own exact rules to them. Each worker thread reuses one instance.
/// </summary>
sealed class CandidateFaces
{
    static readonly ushort[] emptyBlocks = new ushort[4096];
    static readonly byte[] emptyBytes = new byte[4096];

    /// <summary>By side. Blocks is null without block data, and Lights is null while the chunk is not lit.</summary>
    readonly (ushort[]? Blocks, byte[] States, byte[]? Lights)[] neighbors = new (ushort[]?, byte[], byte[]?)[6];

    ushort[] blocks = emptyBlocks;
    byte[] states = emptyBytes, lights = emptyBytes, blockFlags = [];
    Vector3Int origin;
    CellFace[] faces = new CellFace[2048];
    int count, inwardCount;

    /// <summary>The faces whose front cell is in the chunk, including those of its neighbors' blocks.</summary>
    public ReadOnlySpan<CellFace> Inward => faces.AsSpan(0, inwardCount);

    /// <summary>Cell index offset to the neighboring cell, indexed by side.</summary>
    static ReadOnlySpan<int> Steps => [-256, 256, -16, 16, -1, 1];

    public void Read(Chunk chunk, CellRows rows)
    {
        (blocks, states, lights) = (chunk.blocks ?? emptyBlocks, GetStates(chunk), chunk.lights ?? emptyBytes);
        (origin, blockFlags, count) = (chunk.position, BlockMeshFlags.Table, 0);
        for (var side = 0; side < neighbors.Length; side++)
        {
            neighbors[side] = chunk.neighbors[side] is { isFilledBlockData: true } neighbor
                ? (neighbor.blocks ?? emptyBlocks, GetStates(neighbor), neighbor.isFilledLightData ? neighbor.lights ?? emptyBytes : null)
                : (null, emptyBytes, null);
            CollectNeighborFaces(side, rows.IsOpaque);
        }
        if (!rows.IsFaceless && !rows.IsOpaque)
            CollectInteriorFaces(rows);
        inwardCount = count;
    }

    /// <summary>Returns <see cref="Inward"/> plus the faces of the chunk's own blocks that point into other chunks on the given sides.</summary>
    public ReadOnlySpan<CellFace> IncludeOutward(Chunk chunk, CellRows rows, int sides)
    {
        count = inwardCount;
        for (var side = 0; side < neighbors.Length && !rows.IsFaceless; side++)
        {
            if ((sides >> side & 1) == 0 || chunk.neighbors[side] is null)
                continue;
            var (otherBlocks, otherStates, offset) = (neighbors[side].Blocks ?? emptyBlocks, neighbors[side].States, -15 * Steps[side]);
            foreach (var cell in ChunkCells.FaceCells[side])
                if (MayBeVisible(rows.IsOpaque ? BlockMeshFlags.Opaque : GetFlags(blocks, states, cell), GetFlags(otherBlocks, otherStates, cell + offset)))
                    Add(GetFace(cell, side));
        }
        return faces.AsSpan(0, count);
    }

    public CellSample GetCell(int cell) => new(blocks[cell], (byte)(states[cell] & CellState.ShapeMask), lights[cell]);

    /// <summary>A face of one of the chunk's own cells.</summary>
    public CellFace GetFace(int cell, int side)
    {
        var front = (FaceUtil.DirectSideFilter[cell] >> side & 1) != 0 ? GetCell(cell + Steps[side]) : GetCellAcrossBorder(cell, side);
        return new(GetCell(cell), front, (sbyte)(cell >> 8), (sbyte)(cell >> 4 & 15), (sbyte)(cell & 15), (byte)side);
    }

    /// <summary>Whether the face is a liquid's towards one of the <see cref="SubmergedModels"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool IsTowardsSubmergedModel(in CellFace face) => (blockFlags[face.Front.Id] & SubmergedModels.Flags) != 0
        && (blockFlags[face.Own.Id] & (BlockMeshFlags.Liquid | BlockMeshFlags.Plant)) != 0
        && SubmergedModels.Contains(origin + face.Position + FaceUtil.DirectionFaces[face.Side]);

    /// <summary>The face that a neighboring chunk's block turns towards a border cell.</summary>
    public CellFace GetNeighborFace(int cell, int borderSide)
    {
        var position = ChunkCells.LocalPositionOf(cell) + FaceUtil.DirectionFaces[borderSide];
        return new(GetCellAcrossBorder(cell, borderSide), GetCell(cell), (sbyte)position.X, (sbyte)position.Y, (sbyte)position.Z, (byte)(borderSide ^ 1));
    }

    static byte[] GetStates(Chunk chunk) => chunk.Rotations is { Length: > 0 } states ? states : emptyBytes;

    static bool MayBeVisible(int flags, int frontFlags) =>
        (flags & (BlockMeshFlags.Faceless | BlockMeshFlags.Plant | frontFlags & (BlockMeshFlags.Opaque | BlockMeshFlags.Liquid))) == 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    int GetFlags(ushort[] cellBlocks, byte[] cellStates, int cell)
    {
        var flags = blockFlags[cellBlocks[cell]];
        return CellState.IsHalf(cellStates[cell]) && (flags & BlockMeshFlags.CanBeHalf) != 0 ? flags & ~BlockMeshFlags.Opaque : flags;
    }

    CellSample GetCellAcrossBorder(int cell, int side)
    {
        var (otherBlocks, otherStates, otherLights) = neighbors[side];
        if (otherBlocks is null)
            return CellSample.Missing;
        var other = cell - 15 * Steps[side];
        return new(otherBlocks[other], (byte)(otherStates[other] & CellState.ShapeMask), otherLights?[other] ?? EstimateLight(cell, side));
    }

    /// <summary>For a neighbor that is not lit yet: full sunlight above the terrain height, darkness below.</summary>
    byte EstimateLight(int cell, int side)
    {
        var position = origin + ChunkCells.LocalPositionOf(cell);
        var isAboveGround = PerlinNoise.noiseBuffer is not { } heights
            || position.Y + FaceUtil.DirectionFaces[side].Y > heights[LightGeneration.GetColumnIndex(position.X, position.Z)];
        return isAboveGround ? FlatFaceRules.FullSunlight : FlatFaceRules.Darkness;
    }

    void CollectNeighborFaces(int side, bool isOpaque)
    {
        // Above the ground, neighbors are all air, and a vectorized scan of the whole array is faster than the loop over one layer.
        if (neighbors[side] is not ({ } otherBlocks, var otherStates, _) || !otherBlocks.AsSpan().ContainsAnyExcept((ushort)BlockDataBase.AirID))
            return;
        var offset = -15 * Steps[side];
        foreach (var cell in ChunkCells.FaceCells[side])
        {
            var flags = GetFlags(otherBlocks, otherStates, cell + offset);
            if ((flags & BlockMeshFlags.Faceless) == 0 && MayBeVisible(flags, isOpaque ? BlockMeshFlags.Opaque : GetFlags(blocks, states, cell)))
                Add(GetNeighborFace(cell, side));
        }
    }

    void CollectInteriorFaces(CellRows rows)
    {
        for (var row = 0; row < 256; row++)
        {
            ref readonly var own = ref rows[row];
            var cubes = (uint)(ushort)~(own.Faceless | own.Plant);
            if (cubes == 0)
                continue;
            for (var side = 0; side < 4; side++)
                if ((FaceUtil.DirectSideFilter[row * 16] >> side & 1) != 0)
                    AddRow(row, side, cubes & CellRows.GetCandidateFaces(own, rows[row + Steps[side] / 16]));
            // Along z, the row is compared with itself shifted by one cell.
            AddRow(row, (int)Face.BlockSide.Back, cubes & 0xFFFE & CellRows.GetCandidateFaces(own, Shift(own, left: 1, right: 0)));
            AddRow(row, (int)Face.BlockSide.Front, cubes & 0x7FFF & CellRows.GetCandidateFaces(own, Shift(own, left: 0, right: 1)));
        }

        static CellRows.Row Shift(in CellRows.Row row, int left, int right) => new()
        {
            Opaque = (ushort)(row.Opaque << left >> right),
            SemiTransparent = (ushort)(row.SemiTransparent << left >> right),
            Liquid = (ushort)(row.Liquid << left >> right),
        };
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void AddRow(int row, int side, uint cells)
    {
        for (; cells != 0; cells &= cells - 1)
            Add(GetFace(row * 16 + BitOperations.TrailingZeroCount(cells), side));
    }

    void Add(in CellFace face)
    {
        if (IsTowardsSubmergedModel(face))
            return;
        if (count == faces.Length)
            Array.Resize(ref faces, count * 2);
        faces[count++] = face;
    }
}
