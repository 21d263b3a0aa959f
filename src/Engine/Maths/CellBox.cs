/*
 * Describes a block of integer cells by its lowest and highest cell, and walks through them with a
 * struct enumerator. A box is empty when Max is below Min on some axis; the enumerator turns each
 * such case into an x beyond the end, the one condition that MoveNext uses to stop.
 */
using System.Collections;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A box of cells, both corners included. Enumerates them with z fastest, then y, then x, and without allocating.</summary>
public readonly record struct CellBox(Vector3Int Min, Vector3Int Max) : IEnumerable<Vector3Int>
{
    /// <summary>
    /// Runs from (0, 0, 0) to (-1, -1, -1), so its size is zero. The default value is not empty: it
    /// holds the cell (0, 0, 0).
    /// </summary>
    public static readonly CellBox Empty = OfSize(Vector3Int.Zero);

    public Vector3Int Size => Max - Min + Vector3Int.One;

    public static CellBox OfSize(Vector3Int size) => new(Vector3Int.Zero, size - Vector3Int.One);

    /// <summary>The smallest box that contains the cells.</summary>
    public static CellBox Around(params IEnumerable<Vector3Int> cells)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var cell in cells)
            (min, max) = (Vector3.Min(min, cell), Vector3.Max(max, cell));
        // The starting values stay inverted only if there were no cells.
        return min.X > max.X ? Empty : new(Vector3Int.Round(min), Vector3Int.Round(max));
    }

    public bool Contains(Vector3Int cell) => cell.X >= Min.X && cell.X <= Max.X && cell.Y >= Min.Y && cell.Y <= Max.Y && cell.Z >= Min.Z && cell.Z <= Max.Z;

    /// <summary>
    /// A foreach over the box itself binds to this overload; going through the interfaces boxes the
    /// enumerator.
    /// </summary>
    public Enumerator GetEnumerator() => new(this);

    IEnumerator<Vector3Int> IEnumerable<Vector3Int>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator : IEnumerator<Vector3Int>
    {
        readonly CellBox box;
        int x, y, z;

        internal Enumerator(CellBox box)
        {
            this.box = box;
            Reset();
        }

        public readonly Vector3Int Current => new(x, y, z);

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            // Testing x here, rather than returning true, keeps an empty box from yielding cells
            // while z is still in range.
            if (++z <= box.Max.Z)
                return x <= box.Max.X;
            z = box.Min.Z;
            if (++y > box.Max.Y)
                (x, y) = (x + 1, box.Min.Y);
            return x <= box.Max.X;
        }

        public void Reset()
        {
            // An empty x range ends by itself, but empty y or z ranges must be signalled through
            // x. Z starts one below Min because MoveNext increments before the first read.
            var isEmpty = box.Max.Y < box.Min.Y || box.Max.Z < box.Min.Z;
            (x, y, z) = (isEmpty ? box.Max.X + 1 : box.Min.X, box.Min.Y, box.Min.Z - 1);
        }

        public readonly void Dispose() { }
    }
}
