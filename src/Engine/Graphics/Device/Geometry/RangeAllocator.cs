/*
 * Tracks which parts of a fixed-length buffer are free, as bookkeeping only; it never touches the
 * buffer. TryAllocate cuts ranges from the free list, and Free puts them back, merging neighbours.
 * Callers keep the start and length of what they took and must return them, since allocated ranges
 * are not recorded.
 */
namespace Tamberlyn.Engine;

/// <summary>A first-fit allocator of buffer ranges. Adjacent free ranges are merged.</summary>
sealed class RangeAllocator(int length)
{
    /// <summary>
    /// Sorted by start, with no two entries touching; the binary search and the merging in Free
    /// both depend on it.
    /// </summary>
    readonly List<(int Start, int Length)> freeRanges = [(0, length)];

    public int Size { get; } = length;

    public int FreeTotal { get; private set; } = length;

    public bool TryAllocate(int length, out int start)
    {
        for (var i = 0; i < freeRanges.Count && length <= FreeTotal; i++)
        {
            var range = freeRanges[i];
            if (range.Length < length)
                continue;
            start = range.Start;
            if (range.Length == length)
                freeRanges.RemoveAt(i);
            else
                freeRanges[i] = (range.Start + length, range.Length - length);
            FreeTotal -= length;
            return true;
        }
        start = 0;
        return false;
    }

    public void Free(int start, int length)
    {
        if (length == 0)
            return;
        FreeTotal += length;
        var next = FindNextFreeRange(start);
        var joinsNext = next < freeRanges.Count && freeRanges[next].Start == start + length;
        if (next > 0 && freeRanges[next - 1].Start + freeRanges[next - 1].Length == start)
        {
            // Example: with (0, 10) and (20, 10) free, returning (10, 10) fills the gap and leaves
            // the single entry (0, 30).
            freeRanges[next - 1] = (freeRanges[next - 1].Start, freeRanges[next - 1].Length + length + (joinsNext ? freeRanges[next].Length : 0));
            if (joinsNext)
                freeRanges.RemoveAt(next);
        }
        else if (joinsNext)
            freeRanges[next] = (start, length + freeRanges[next].Length);
        else
            freeRanges.Insert(next, (start, length));
    }

    int FindNextFreeRange(int start)
    {
        var (low, high) = (0, freeRanges.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (freeRanges[middle].Start < start)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }
}
