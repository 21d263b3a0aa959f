namespace Tamberlyn.Engine;

/// <summary>A first-fit allocator of buffer ranges. Adjacent free ranges are merged.</summary>
sealed class RangeAllocator(int length)
{
    readonly List<(int Start, int Length)> free = [(0, length)];

    public int Size { get; } = length;

    public int FreeTotal { get; private set; } = length;

    public bool TryTake(int length, out int start)
    {
        for (var i = 0; i < free.Count && length <= FreeTotal; i++)
        {
            var range = free[i];
            if (range.Length < length)
                continue;
            start = range.Start;
            if (range.Length == length)
                free.RemoveAt(i);
            else
                free[i] = (range.Start + length, range.Length - length);
            FreeTotal -= length;
            return true;
        }
        start = 0;
        return false;
    }

    public void GiveBack(int start, int length)
    {
        if (length == 0)
            return;
        FreeTotal += length;
        var next = FindAfter(start);
        var joinsNext = next < free.Count && free[next].Start == start + length;
        if (next > 0 && free[next - 1].Start + free[next - 1].Length == start)
        {
            free[next - 1] = (free[next - 1].Start, free[next - 1].Length + length + (joinsNext ? free[next].Length : 0));
            if (joinsNext)
                free.RemoveAt(next);
        }
        else if (joinsNext)
            free[next] = (start, length + free[next].Length);
        else
            free.Insert(next, (start, length));
    }

    int FindAfter(int start)
    {
        var (low, high) = (0, free.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (free[middle].Start < start)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }
}
