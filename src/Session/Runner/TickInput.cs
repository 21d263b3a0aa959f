using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tamberlyn.Session;

/// <summary>The local player's input struct for one tick. Its type may differ from tick to tick.</summary>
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

    /// <summary>Returns false if no input was set for this tick, or it has another type.</summary>
    public bool TryGet<T>(out T value) where T : unmanaged
    {
        var fits = type == typeof(T);
        value = fits ? MemoryMarshal.Read<T>(record) : default;
        return fits;
    }

    internal void Clear() => type = null;
}
