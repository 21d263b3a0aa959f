namespace Tamberlyn.Common;

/// <summary>Pools of chunk-sized arrays, preallocated at startup so that loading a world need not allocate them.</summary>
public static partial class Memory
{
    /// <summary>The number of cells in a chunk.</summary>
    public const int BufferSize = 4096;
    public const int FreeBufferCount = 6000;
    public const int FreeShortBufferCount = 200;
    public const int FreeUShortBufferCount = 6000;

    public static bool isDebug;

    static readonly object Locker = new();
    static Queue<byte[]>? _FreeBuffer;
    static Queue<short[]>? _FreeShortBuffer;
    static Queue<ushort[]>? _FreeUShortBuffer;

    public static bool IsInitializing { get; private set; }

    /// <summary>Allocates new pools; callable from any thread. Requests that find no pooled array in the meantime allocate their own.</summary>
    public static void InitAllocate()
    {
        if (IsInitializing)
            return;
        IsInitializing = true;
        var (bytes, shorts, ushorts) = (CreatePool<byte>(FreeBufferCount), CreatePool<short>(FreeShortBufferCount), CreatePool<ushort>(FreeUShortBufferCount));
        lock (Locker)
            (_FreeBuffer, _FreeShortBuffer, _FreeUShortBuffer) = (bytes, shorts, ushorts);
        if (isDebug)
            Log.Info("Allocated 71 MB free buffer memory");
        IsInitializing = false;
    }

    /// <summary>Rents a light or state array. Reused arrays keep their old contents.</summary>
    public static byte[] GetMemory() => Rent(_FreeBuffer);

    /// <summary>Rents a block ID array.</summary>
    public static void GetMemory(out ushort[] memory) => memory = Rent(_FreeUShortBuffer);

    /// <summary>Rents from the byte or ushort pool, depending on <typeparamref name="T"/>.</summary>
    internal static T[] RentCells<T>() => Rent(PoolOf<T>());

    /// <summary>Clears the array before returning it to its pool, because chunks expect zeroed arrays.</summary>
    internal static void ClearAndReturn<T>(T[] memory)
    {
        Array.Clear(memory);
        Return(PoolOf<T>(), memory);
    }

    static Queue<T[]>? PoolOf<T>() => _FreeBuffer as Queue<T[]> ?? _FreeUShortBuffer as Queue<T[]>;

    static Queue<T[]> CreatePool<T>(int count) where T : struct
    {
        var pool = new Queue<T[]>(count);
        for (var i = 0; i < count; i++)
            // Pinned arrays are allocated on their own heap, so the GC never copies them between generations.
            pool.Enqueue(GC.AllocateArray<T>(BufferSize, pinned: true));
        return pool;
    }

    static T[] Rent<T>(Queue<T[]>? pool)
    {
        lock (Locker)
        {
            if (pool is not null && pool.TryDequeue(out var memory))
                return memory;
        }
        return new T[BufferSize];
    }

    static void Return<T>(Queue<T[]>? pool, T[]? memory)
    {
        if (pool is null || memory?.Length != BufferSize)
            return;
        lock (Locker)
            pool.Enqueue(memory);
    }
}
