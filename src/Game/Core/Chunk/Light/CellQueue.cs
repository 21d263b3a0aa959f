/*
 * Pending cells lie between first and end: Add appends, TryTake consumes, and MakeRoom runs once
 * end hits the array's length.
 */
namespace Tamberlyn.Game;

/// <summary>FIFO queue for the light flood fill. Each entry packs chunk id, cell index and light level into one uint.</summary>
sealed class CellQueue
{
    uint[] entries = new uint[1024];
    int first;
    int end;

    public void Clear() => first = end = 0;

    public void Add(Chunk chunk, int cell, int level)
    {
        if (end == entries.Length)
            MakeRoom();
        // Level must fit 4 bits, cell 12 and id 16, or decoding fails: chunk 2, cell 0x123, level
        // 14 packs to 0x0002123E.
        entries[end++] = (uint)(chunk.id << 16 | cell << 4 | level);
    }

    public bool TryTake(out Chunk chunk, out int cell, out int level)
    {
        if (first == end)
        {
            // Once drained, the array refills from index 0 instead of growing.
            first = end = 0;
            (chunk, cell, level) = (null!, 0, 0);
            return false;
        }
        var entry = entries[first++];
        chunk = ChunkProvider.GetById((int)(entry >> 16))!;
        cell = (int)(entry >> 4 & 0xFFF);
        level = (int)(entry & 15);
        return true;
    }

    void MakeRoom()
    {
        // With 1024 entries and first at 600, the 424 pending ones slide down in place; at 512 or
        // less the array doubles.
        var target = first > entries.Length / 2 ? entries : new uint[entries.Length * 2];
        Array.Copy(entries, first, target, 0, end - first);
        entries = target;
        end -= first;
        first = 0;
    }
}
