using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Tamberlyn.World;

/// <summary>
/// Bit masks of the <see cref="BlockMeshFlags"/> in a chunk, one bit per cell: row x·16 + y holds the 16 cells along z.
/// They let the meshers skip irrelevant cells a row at a time.
/// </summary>
sealed class CellRows
{
    readonly Row[] rows = new Row[256];

    public bool HasPlants { get; private set; }
    public bool HasDecor { get; private set; }

    /// <summary>True if the chunk has nothing to draw.</summary>
    public bool IsFaceless { get; private set; }

    /// <summary>True if the chunk contains only opaque cubes.</summary>
    public bool IsOpaque { get; private set; }

    public ref readonly Row this[int row] => ref rows[row];

    /// <summary>One mask per flag, for a row of 16 cells.</summary>
    public struct Row
    {
        public ushort Faceless, Opaque, SemiTransparent, Liquid, Plant, Decor, BlocksLight;

        /// <summary>Cells that contain a half block.</summary>
        public ushort Half;
    }

    /// <summary>A conservative mask of the faces in a row that the row in front may leave visible.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint GetCandidateFaces(in Row own, in Row front) =>
        (uint)(ushort)~(own.Faceless | own.Opaque & front.Opaque | own.SemiTransparent & (front.SemiTransparent | front.Opaque) | own.Liquid & front.Liquid);

    public void Read(Chunk chunk)
    {
        var (blocks, states, blockFlags) = (chunk.blocks, chunk.IsHasRotations ? chunk.Rotations : null, BlockMeshFlags.Table);
        // Fast path: most chunks are all air.
        if (blocks is null || blocks[0] == BlockDataBase.AirID && !blocks.AsSpan().ContainsAnyExcept((ushort)BlockDataBase.AirID))
        {
            if (!IsFaceless)
                Array.Fill(rows, new Row { Faceless = 0xFFFF });
            (HasPlants, HasDecor, IsFaceless, IsOpaque) = (false, false, true, false);
            return;
        }
        // Fast path: most other chunks are solid rock.
        if (states is null && IsAllOpaque(blocks, blockFlags))
        {
            if (!IsOpaque)
                Array.Fill(rows, new Row { Opaque = 0xFFFF, BlocksLight = 0xFFFF });
            (HasPlants, HasDecor, IsFaceless, IsOpaque) = (false, false, false, true);
            return;
        }
        int plants = 0, decor = 0, faceless = 0xFFFF, opaque = 0xFFFF;
        for (var i = 0; i < rows.Length; i++)
        {
            ref var row = ref rows[i];
            ReadRow(blocks, states, blockFlags, i, ref row);
            plants |= row.Plant;
            decor |= row.Decor;
            faceless &= row.Faceless;
            opaque &= row.Opaque;
        }
        (HasPlants, HasDecor, IsFaceless, IsOpaque) = (plants != 0, decor != 0, faceless == 0xFFFF && plants == 0 && decor == 0, opaque == 0xFFFF);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static bool IsAllOpaque(ushort[] blocks, byte[] blockFlags)
    {
        // No bounds checks: the table has an entry for every ushort value.
        ref var table = ref MemoryMarshal.GetArrayDataReference(blockFlags);
        for (var i = 0; i < blocks.Length; i += 64)
        {
            int all = BlockMeshFlags.Opaque, others = BlockMeshFlags.Opaque;
            var part = blocks.AsSpan(i, 64);
            for (var j = 0; j + 1 < part.Length; j += 2)
            {
                all &= Unsafe.Add(ref table, part[j]);
                others &= Unsafe.Add(ref table, part[j + 1]);
            }
            if ((all & others) == 0)
                return false;
        }
        return true;
    }

    /// <summary>Reads one row of any chunk.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void ReadRow(ushort[] blocks, byte[]? states, byte[] blockFlags, int rowIndex, ref Row row)
    {
        var ids = Vector256.LoadUnsafe(ref MemoryMarshal.GetArrayDataReference(blocks), (nuint)(rowIndex * 16));
        var first = ids[0];
        var same = Vector256.Equals(ids, Vector256.Create(first)).ExtractMostSignificantBits();
        row = default;
        // A chunk without a state array contains no half blocks.
        var flagMask = (byte)(states is null ? ~BlockMeshFlags.CanBeHalf : 0xFF);
        SetFlags(ref row, (byte)(blockFlags[first] & flagMask), same);
        // Rows hold few different blocks, so each is looked up once.
        for (var remaining = ~same & 0xFFFF; remaining != 0; remaining &= ~same)
        {
            var id = blocks[rowIndex * 16 + BitOperations.TrailingZeroCount(remaining)];
            same = Vector256.Equals(ids, Vector256.Create(id)).ExtractMostSignificantBits() & remaining;
            // Another thread may have changed the cell since the row was loaded.
            if (same == 0)
                same = remaining & (~remaining + 1);
            SetFlags(ref row, (byte)(blockFlags[id] & flagMask), same);
        }
        if (row.Half != 0)
            FilterHalfBlocks(states!, rowIndex, ref row);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void SetFlags(ref Row row, byte flags, uint cells)
    {
        var bits = (ushort)cells;
        if ((flags & BlockMeshFlags.Faceless) != 0)
            row.Faceless |= bits;
        if ((flags & BlockMeshFlags.Opaque) != 0)
            row.Opaque |= bits;
        if ((flags & BlockMeshFlags.BlocksLight) != 0)
            row.BlocksLight |= bits;
        if ((flags & ~(BlockMeshFlags.Faceless | BlockMeshFlags.Opaque | BlockMeshFlags.BlocksLight)) != 0)
            SetRareFlags(ref row, flags, bits);
    }

    static void SetRareFlags(ref Row row, byte flags, ushort bits)
    {
        if ((flags & BlockMeshFlags.SemiTransparent) != 0)
            row.SemiTransparent |= bits;
        if ((flags & BlockMeshFlags.Liquid) != 0)
            row.Liquid |= bits;
        if ((flags & BlockMeshFlags.Plant) != 0)
            row.Plant |= bits;
        if ((flags & BlockMeshFlags.Decor) != 0)
            row.Decor |= bits;
        if ((flags & BlockMeshFlags.CanBeHalf) != 0)
            row.Half |= bits;
    }

    /// <summary>Narrows <see cref="Row.Half"/> to the cells whose state has <see cref="CellState.Half"/>, and clears their opaque bit.</summary>
    static void FilterHalfBlocks(byte[] states, int rowIndex, ref Row row)
    {
        var rowStates = Vector128.LoadUnsafe(ref MemoryMarshal.GetArrayDataReference(states), (nuint)(rowIndex * 16));
        // Move CellState.Half (bit 3) into the sign bit of each byte.
        row.Half &= (ushort)Vector128.ShiftLeft(rowStates, 4).ExtractMostSignificantBits();
        row.Opaque &= (ushort)~row.Half;
    }
}
