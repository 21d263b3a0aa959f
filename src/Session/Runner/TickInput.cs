using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tamberlyn.Session;

/// <summary>The local player's input record of one tick. It may be of a different type each time.</summary>
public sealed class TickInput
{
    readonly byte[] record = new byte[256];
    Type? type;

    public void Set<T>(in T value) where T : unmanaged
    {
        if (Unsafe.SizeOf<T>() > record.Length)
            throw new ArgumentException($"{typeof(T).Name} has {Unsafe.SizeOf<T>()} bytes; an input record may have {record.Length}");
        MemoryMarshal.Write(record, in value);
        type = typeof(T);
    }

    /// <summary>False when there is no record for this tick, or one of another type.</summary>
    public bool TryGet<T>(out T value) where T : unmanaged
    {
        var fits = type == typeof(T);
        value = fits ? MemoryMarshal.Read<T>(record) : default;
        return fits;
    }

    internal void Clear() => type = null;
}
