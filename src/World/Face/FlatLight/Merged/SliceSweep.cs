namespace Tamberlyn.World;

/// <summary>Which face is kept where two adjacent cells both show one to the other.</summary>
enum OpposingFaces { Both, Negative, Positive }

/// <summary>Selects the faces of a <see cref="SliceSweep"/>.</summary>
interface ISweepRule
{
    static abstract OpposingFaces Kept { get; }

    /// <summary>True to finish the positive side of a slice before the negative one; otherwise both are merged row by row.</summary>
    static abstract bool MergesPositiveFirst { get; }

    /// <summary>Returns whether the face is drawn, and how it looks.</summary>
    static abstract bool TrySelect(in CellFace face, int pendingSides, out FaceLook look);
}

/// <summary>What faces must have in common to be merged.</summary>
readonly record struct FaceLook(ushort BlockId, byte Rotation, byte Light)
{
    const byte FullBlockLight = 0xF0;

    /// <summary>In full block light, sunlight makes no difference.</summary>
    public bool MergesWith(FaceLook other) =>
        BlockId == other.BlockId && Rotation == other.Rotation && (Light == other.Light || (Light & other.Light) >= FullBlockLight);
}

/// <summary>Merged faces. Width runs along the slice's columns and Height along its rows, both from the lowest corner.</summary>
readonly record struct FaceRectangle(Vector3 Corner, Vector3 Width, Vector3 Height, int Side, FaceLook Look)
{
    /// <summary>Orders the corners so that the edge from v0 to v1 points up on vertical faces.</summary>
    public Chunk.Quad ToQuad()
    {
        var (start, up, across) = (Face.BlockSide)Side switch
        {
            Face.BlockSide.Top => (Corner, Width, Height),
            Face.BlockSide.Back or Face.BlockSide.Front => (Corner, Height, Width),
            _ => (Corner + Height, Width, -Height),
        };
        return new(start, start + up, start + up + across, start + across, Side, Look.BlockId, Look.Rotation);
    }
}

/// <summary>
/// Merges faces into rectangles: axis by axis, slice by slice, first along a row and then across rows. For axis d, columns run
/// along axis (d + 1) mod 3 and rows along (d + 2) mod 3. Each worker thread reuses one instance.
/// </summary>
sealed class SliceSweep
{
    /// <summary>The planes between and around a chunk's 16 layers of cells.</summary>
    const int SlicesPerAxis = 17;

    /// <summary>Each slice has 16 rows for its negative side, then 16 for its positive side.</summary>
    const int RowsPerSlice = 32, PositiveRows = 16;

    static readonly Vector3[] axes = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];

    /// <summary>One bit per face that is not merged yet. All are clear between runs.</summary>
    readonly ushort[] masks = new ushort[3 * SlicesPerAxis * RowsPerSlice];
    readonly FaceLook[] looks = new FaceLook[3 * SlicesPerAxis * RowsPerSlice * 16];
    readonly List<FaceRectangle> rectangles = [];

    /// <summary>The result is valid until the next run.</summary>
    public List<FaceRectangle> Run<TRule>(ReadOnlySpan<CellFace> faces, int pendingSides) where TRule : struct, ISweepRule
    {
        rectangles.Clear();
        var usedSlices = 0ul;
        foreach (ref readonly var face in faces)
        {
            if (!TRule.TrySelect(face, pendingSides, out var look))
                continue;
            var (axis, isPositive) = (face.Side >> 1, face.Side & 1);
            var (layer, column, row) = axis == 0 ? (face.X, face.Y, face.Z) : axis == 1 ? (face.Y, face.Z, face.X) : (face.Z, face.X, face.Y);
            var slice = axis * SlicesPerAxis + layer + isPositive;
            var index = slice * RowsPerSlice + isPositive * PositiveRows + row;
            masks[index] |= (ushort)(1 << column);
            looks[index * 16 + column] = look;
            usedSlices |= 1ul << slice;
        }
        for (; usedSlices != 0; usedSlices &= usedSlices - 1)
            MergeSlice<TRule>(BitOperations.TrailingZeroCount(usedSlices) * RowsPerSlice);
        return rectangles;
    }

    void MergeSlice<TRule>(int firstRow) where TRule : struct, ISweepRule
    {
        var endRow = firstRow + PositiveRows;
        for (var row = firstRow; row < endRow && TRule.Kept != OpposingFaces.Both; row++)
            if (TRule.Kept == OpposingFaces.Negative)
                masks[row + PositiveRows] &= (ushort)~masks[row];
            else
                masks[row] &= (ushort)~masks[row + PositiveRows];
        for (var row = endRow; row < endRow + PositiveRows && TRule.MergesPositiveFirst; row++)
            while (masks[row] != 0)
                MergeRectangle(row, BitOperations.TrailingZeroCount(masks[row]));
        for (var row = firstRow; row < endRow; row++)
            while ((masks[row] | masks[row + PositiveRows]) is not 0 and var columns)
            {
                var column = BitOperations.TrailingZeroCount(columns);
                MergeRectangle((masks[row] >> column & 1) != 0 ? row : row + PositiveRows, column);
            }
    }

    void MergeRectangle(int row, int column)
    {
        var look = looks[row * 16 + column];
        var width = CountMatches(row, column, 16 - column, look);
        var height = 1;
        while (row % 16 + height < 16 && CountMatches(row + height, column, width, look) == width)
            height++;
        for (var i = 0; i < height; i++)
            masks[row + i] &= (ushort)~((1 << width) - 1 << column);
        var (axis, plane) = Math.DivRem(row / RowsPerSlice, SlicesPerAxis);
        var (columnAxis, rowAxis) = (axes[(axis + 1) % 3], axes[(axis + 2) % 3]);
        var corner = axes[axis] * plane + columnAxis * column + rowAxis * (row % 16) - new Vector3(0.5f);
        rectangles.Add(new(corner, columnAxis * width, rowAxis * height, axis * 2 + row / PositiveRows % 2, look));
    }

    int CountMatches(int row, int column, int max, FaceLook look)
    {
        var count = 0;
        while (count < max && (masks[row] >> column + count & 1) != 0 && looks[row * 16 + column + count].MergesWith(look))
            count++;
        return count;
    }
}
