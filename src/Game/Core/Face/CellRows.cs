using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Tamberlyn.Game;

/// <summary>
/// Which kinds of block stand in a chunk, as one bit for each cell: row x·16 + y has the cells along z. Meshers find what concerns them
/// in these rows without a look at every cell.
/// </summary>
sealed class CellRows
{
    readonly Row[] rows = new Row[256];

    public bool HasPlants { get; private set; }
    public bool HasDecor { get; private set; }

    public ref readonly Row this[int row] => ref rows[row];

    /// <summary>The kinds of 16 cells.</summary>
    public struct Row
    {
        public ushort Faceless, Solid, Leafy, Liquid, Plant, Decor, StopsLight;

        /// <summary>Cells that hold the half form of their block.</summary>
        public ushort Half;
    }

    public void Read(Chunk chunk)
    {
        var (blocks, states, kinds) = (chunk.blocks, chunk.IsHasRotations ? chunk.Rotations : null, BlockKinds.Table);
        HasPlants = HasDecor = false;
        if (blocks is null)
        {
            Array.Fill(rows, new Row { Faceless = 0xFFFF });
            return;
        }
        int plants = 0, decor = 0;
        for (var i = 0; i < rows.Length; i++)
        {
            ref var row = ref rows[i];
            ReadRow(blocks, states, kinds, i, ref row);
            plants |= row.Plant;
            decor |= row.Decor;
        }
        (HasPlants, HasDecor) = (plants != 0, decor != 0);
    }

    /// <summary>Reads one row of any chunk.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void ReadRow(ushort[] blocks, byte[]? states, byte[] kinds, int number, ref Row row)
    {
        var ids = Vector256.LoadUnsafe(ref MemoryMarshal.GetArrayDataReference(blocks), (nuint)(number * 16));
        var first = ids[0];
        var same = Vector256.Equals(ids, Vector256.Create(first)).ExtractMostSignificantBits();
        row = default;
        Mark(ref row, kinds[first], same);
        // Rows hold few different blocks, so each is looked up once.
        for (var left = ~same & 0xFFFF; left != 0; left &= ~same)
        {
            var id = blocks[number * 16 + BitOperations.TrailingZeroCount(left)];
            same = Vector256.Equals(ids, Vector256.Create(id)).ExtractMostSignificantBits() & left;
            // The cell may have changed since its row was loaded.
            if (same == 0)
                same = left & (~left + 1);
            Mark(ref row, kinds[id], same);
        }
        if (states is not null && row.Half != 0)
            KeepHalves(states, number, ref row);
        else
            row.Half = 0;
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

    /// <summary>Of the blocks that can be halves, those that are: they are no full cubes, and light passes beside them.</summary>
    static void KeepHalves(byte[] states, int number, ref Row row)
    {
        var marks = Vector128.LoadUnsafe(ref MemoryMarshal.GetArrayDataReference(states), (nuint)(number * 16));
        row.Half &= (ushort)Vector128.ShiftLeft(marks, 4).ExtractMostSignificantBits();
        row.Solid &= (ushort)~row.Half;
    }
}
