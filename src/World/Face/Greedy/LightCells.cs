namespace Tamberlyn.World;

/// <summary>
/// A copy of a chunk's light with a one-cell border from its 26 neighbors, so that the mesher can sample without chunk lookups.
/// Values are packed so that adding four of them gives the sunlight sum, the block light sum and the number of blocked cells.
/// </summary>
sealed class LightCells
{
    public const int StepX = 18 * 18, StepY = 18, StepZ = 1;

    /// <summary>Sunlight is in the lowest byte, block light in the next.</summary>
    public const uint LightMask = 0xFFFF;

    /// <summary>The cell blocks light.</summary>
    public const uint Blocked = 1 << 16;

    /// <summary>The cell contains a half block; whether it blocks light depends on the face being lit.</summary>
    public const uint Half = 1 << 24;
    public const uint UpperHalf = 1 << 25;

    const uint FullSunlight = 15;
    static readonly uint[] unpackedLight = CreateUnpackTable();

    readonly uint[] cells = new uint[18 * 18 * 18];
    readonly Chunk?[] chunks = new Chunk?[27];
    byte[] blockFlags = [];

    public uint[] Cells => cells;

    /// <summary>Coordinates are local to the chunk and range from -1 to 16.</summary>
    public static int IndexOf(int x, int y, int z) => (x + 1) * StepX + (y + 1) * StepY + z + 1;

    public void Read(Chunk chunk, CellRows rows)
    {
        blockFlags = BlockMeshFlags.Table;
        FindNeighbors(chunk);
        var own = chunk.lights;
        for (var row = 0; row < 256; row++)
            ReadOwnRow(own, chunk, row, rows[row], IndexOf(row >> 4, row & 15, 0));
        for (var x = -1; x <= 16; x++)
            for (var y = -1; y <= 16; y++)
            {
                var index = 9 * (GetChunkOffset(x) + 1) + 3 * (GetChunkOffset(y) + 1);
                var target = IndexOf(x, y, -1);
                var row = (x & 15) << 8 | (y & 15) << 4;
                ReadCells(chunk, chunks[index], x, y, -1, row | 15, target, 1);
                if (index != 12)
                    ReadCells(chunk, chunks[index + 1], x, y, 0, row, target + 1, 16);
                ReadCells(chunk, chunks[index + 2], x, y, 16, row, target + 17, 1);
            }
        Array.Clear(chunks);
    }

    static int GetChunkOffset(int coordinate) => coordinate < 0 ? -1 : coordinate > 15 ? 1 : 0;

    /// <summary>Diagonal chunks are reached through neighbors in x, y, z order, and are null if a chunk on that path is missing.</summary>
    void FindNeighbors(Chunk chunk)
    {
        for (var index = 0; index < chunks.Length; index++)
            chunks[index] = chunk.GetNeighborhoodChunk(index);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void ReadOwnRow(byte[]? lights, Chunk chunk, int row, in CellRows.Row flags, int target)
    {
        var destination = cells.AsSpan(target, 16);
        if ((flags.BlocksLight & ~flags.Half) == 0xFFFF)
        {
            destination.Fill(Blocked);
            return;
        }
        if (lights is null)
            destination.Clear();
        else
        {
            var source = lights.AsSpan(row * 16, 16);
            for (var z = 0; z < destination.Length; z++)
                destination[z] = unpackedLight[source[z]];
        }
        for (var blocked = flags.BlocksLight & ~flags.Half; blocked != 0; blocked &= blocked - 1)
            destination[BitOperations.TrailingZeroCount(blocked)] = Blocked;
        for (var halves = flags.BlocksLight & flags.Half; halves != 0; halves &= halves - 1)
        {
            var z = BitOperations.TrailingZeroCount(halves);
            destination[z] |= GetHalfFlags(chunk.Rotations![row * 16 + z]);
        }
    }

    void ReadCells(Chunk center, Chunk? chunk, int x, int y, int z, int first, int target, int count)
    {
        if (chunk is not { isFilledLightData: true, isFilledBlockData: true })
        {
            EstimateLight(center, x, y, z, target, count);
            return;
        }
        var (blocks, lights) = (chunk.blocks, chunk.lights);
        for (var i = 0; i < count; i++)
        {
            var flags = blocks is null ? 0 : blockFlags[blocks[first + i]];
            var light = lights is null ? 0 : unpackedLight[lights[first + i]];
            cells[target + i] = (flags & BlockMeshFlags.BlocksLight) == 0 ? light
                : (flags & BlockMeshFlags.CanBeHalf) != 0 && chunk.IsHasRotations && CellState.IsHalf(chunk.Rotations![first + i]) ? light | GetHalfFlags(chunk.Rotations[first + i])
                : Blocked;
        }
    }

    /// <summary>Estimates the light of a neighbor that is not ready yet: full sunlight above the terrain height, blocked below.</summary>
    void EstimateLight(Chunk center, int x, int y, int z, int target, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var column = LightGeneration.GetColumnIndex(center.position.X + Math.Clamp(x, 0, 15), center.position.Z + Math.Clamp(z + i, 0, 15));
            cells[target + i] = PerlinNoise.noiseBuffer is not { } heights || center.position.Y + y > heights[column] ? FullSunlight : Blocked;
        }
    }

    static uint GetHalfFlags(byte state) => CellState.IsUpper(state) ? Half | UpperHalf : Half;

    static uint[] CreateUnpackTable()
    {
        var values = new uint[256];
        for (var light = 0u; light < values.Length; light++)
            values[light] = light & 15 | light >> 4 << 8;
        return values;
    }
}
