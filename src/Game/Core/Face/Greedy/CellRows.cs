using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Tamberlyn.Game;

/// <summary>
/// Bit masks of the <see cref="BlockKinds"/> in a chunk, one bit per cell: row x·16 + y holds the 16 cells along z.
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
    public bool IsSolid { get; private set; }

    public ref readonly Row this[int row] => ref rows[row];

    /// <summary>One mask per flag, for a row of 16 cells.</summary>
    public struct Row
    {
        public ushort Faceless, Solid, Leafy, Liquid, Plant, Decor, StopsLight;

        /// <summary>Cells that contain a half block.</summary>
        public ushort Half;
    }

    public void Read(Chunk chunk)
    {
        var (blocks, states, kinds) = (chunk.blocks, chunk.IsHasRotations ? chunk.Rotations : null, BlockKinds.Table);
        // Fast path: most chunks are all air.
        if (blocks is null || blocks[0] == BlockDataBase.AirID && !blocks.AsSpan().ContainsAnyExcept((ushort)BlockDataBase.AirID))
        {
            if (!IsFaceless)
                Array.Fill(rows, new Row { Faceless = 0xFFFF });
            (HasPlants, HasDecor, IsFaceless, IsSolid) = (false, false, true, false);
            return;
        }
        // Fast path: most other chunks are solid rock.
        if (states is null && IsAllSolid(blocks, kinds))
        {
            if (!IsSolid)
                Array.Fill(rows, new Row { Solid = 0xFFFF, StopsLight = 0xFFFF });
            (HasPlants, HasDecor, IsFaceless, IsSolid) = (false, false, false, true);
            return;
        }
        int plants = 0, decor = 0, faceless = 0xFFFF, solid = 0xFFFF;
        for (var i = 0; i < rows.Length; i++)
        {
            ref var row = ref rows[i];
            ReadRow(blocks, states, kinds, i, ref row);
            plants |= row.Plant;
            decor |= row.Decor;
            faceless &= row.Faceless;
            solid &= row.Solid;
        }
        (HasPlants, HasDecor, IsFaceless, IsSolid) = (plants != 0, decor != 0, faceless == 0xFFFF && plants == 0 && decor == 0, solid == 0xFFFF);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static bool IsAllSolid(ushort[] blocks, byte[] kinds)
    {
        // No bounds checks: the table has an entry for every ushort value.
        ref var table = ref MemoryMarshal.GetArrayDataReference(kinds);
        for (var i = 0; i < blocks.Length; i += 64)
        {
            int all = BlockKinds.Solid, others = BlockKinds.Solid;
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
    public static void ReadRow(ushort[] blocks, byte[]? states, byte[] kinds, int number, ref Row row)
    {
        var ids = Vector256.LoadUnsafe(ref MemoryMarshal.GetArrayDataReference(blocks), (nuint)(number * 16));
        var first = ids[0];
        var same = Vector256.Equals(ids, Vector256.Create(first)).ExtractMostSignificantBits();
        row = default;
        // A chunk without a state array contains no half blocks.
        var asked = (byte)(states is null ? ~BlockKinds.CanBeHalf : 0xFF);
        Mark(ref row, (byte)(kinds[first] & asked), same);
        // Rows hold few different blocks, so each is looked up once.
        for (var left = ~same & 0xFFFF; left != 0; left &= ~same)
        {
            var id = blocks[number * 16 + BitOperations.TrailingZeroCount(left)];
            same = Vector256.Equals(ids, Vector256.Create(id)).ExtractMostSignificantBits() & left;
            // Another thread may have changed the cell since the row was loaded.
            if (same == 0)
                same = left & (~left + 1);
            Mark(ref row, (byte)(kinds[id] & asked), same);
        }
        if (row.Half != 0)
            KeepHalves(states!, number, ref row);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Mark(ref Row row, byte kind, uint cells)
    {
        var bits = (ushort)cells;
        if ((kind & BlockKinds.Faceless) != 0)
            row.Faceless |= bits;
        if ((kind & BlockKinds.Solid) != 0)
            row.Solid |= bits;
        if ((kind & BlockKinds.StopsLight) != 0)
            row.StopsLight |= bits;
        if ((kind & ~(BlockKinds.Faceless | BlockKinds.Solid | BlockKinds.StopsLight)) != 0)
            MarkRare(ref row, kind, bits);
    }

    static void MarkRare(ref Row row, byte kind, ushort bits)
    {
        if ((kind & BlockKinds.Leafy) != 0)
            row.Leafy |= bits;
        if ((kind & BlockKinds.Liquid) != 0)
            row.Liquid |= bits;
        if ((kind & BlockKinds.Plant) != 0)
            row.Plant |= bits;
        if ((kind & BlockKinds.Decor) != 0)
            row.Decor |= bits;
        if ((kind & BlockKinds.CanBeHalf) != 0)
            row.Half |= bits;
    }

    /// <summary>Narrows <see cref="Row.Half"/> to the cells whose state has <see cref="CellState.Half"/>, and clears their opaque bit.</summary>
    static void KeepHalves(byte[] states, int number, ref Row row)
    {
        var marks = Vector128.LoadUnsafe(ref MemoryMarshal.GetArrayDataReference(states), (nuint)(number * 16));
        // Move CellState.Half (bit 3) into the sign bit of each byte.
        row.Half &= (ushort)Vector128.ShiftLeft(marks, 4).ExtractMostSignificantBits();
        row.Solid &= (ushort)~row.Half;
    }
}
