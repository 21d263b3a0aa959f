using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tamberlyn.Session;

/// <summary>The local player's input struct for one tick. Its type may differ from tick to tick.</summary>
public sealed class TickInput
{
    readonly byte[] buffer = new byte[256];
    Type? type;

    public void Set<T>(in T value) where T : unmanaged
    {
        if (Unsafe.SizeOf<T>() > buffer.Length)
            throw new ArgumentException($"{typeof(T).Name} has {Unsafe.SizeOf<T>()} bytes; an input record may have {buffer.Length}");
        MemoryMarshal.Write(buffer, in value);
        type = typeof(T);
    }

    /// <summary>Returns false if no input was set for this tick, or it has another type.</summary>
    public bool TryGet<T>(out T value) where T : unmanaged
    {
        var matches = type == typeof(T);
        value = matches ? MemoryMarshal.Read<T>(buffer) : default;
        return matches;
    }

    internal void Clear() => type = null;
}
