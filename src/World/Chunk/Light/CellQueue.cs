/*
 * Keeps pending entries between head and tail of one array, moving them to the front or into a
 * larger array when tail reaches the end.
 */
namespace Tamberlyn.World;

/// <summary>FIFO queue for the light flood fill. Each entry packs chunk id, cell index and light level into one uint.</summary>
sealed class CellQueue
{
    uint[] entries = new uint[1024];
    int head;
    int tail;

    public void Clear() => head = tail = 0;

    public void Enqueue(Chunk chunk, int cell, int level)
    {
        if (tail == entries.Length)
            CompactOrGrow();
        // Chunk id 2, cell 0x123 and level 15 pack to 0x2123F; a cell above 0xFFF would spill into
        // the id.
        entries[tail++] = (uint)(chunk.id << 16 | cell << 4 | level);
    }

    public bool TryDequeue(out Chunk chunk, out int cell, out int level)
    {
        if (head == tail)
        {
            head = tail = 0;
            (chunk, cell, level) = (null!, 0, 0);
            return false;
        }
        var entry = entries[head++];
        chunk = ChunkProvider.GetById((int)(entry >> 16))!;
        cell = (int)(entry >> 4 & 0xFFF);
        level = (int)(entry & 15);
        return true;
    }

    void CompactOrGrow()
    {
        // With 1024 entries, head 600 moves the remaining 424 down in place, while head 512
        // doubles the array.
        var target = head > entries.Length / 2 ? entries : new uint[entries.Length * 2];
        Array.Copy(entries, head, target, 0, tail - head);
        entries = target;
        tail -= head;
        head = 0;
    }
}
