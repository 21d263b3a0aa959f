using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tamberlyn.Session;

/// <summary>Where a value of the type holds floats, also inside nested structs.</summary>
static class FloatLayout<T> where T : unmanaged
{
    /// <summary>In bytes from the start of the value.</summary>
    public static readonly int[] Offsets = [.. Enumerable.Range(0, Math.Max(Unsafe.SizeOf<T>() - sizeof(float) + 1, 0)).Where(IsFloat)];

    /// <summary>Found by a NaN written there, because Marshal.OffsetOf returns the offsets of another layout.</summary>
    static bool IsFloat(int offset)
    {
        var bytes = new byte[Unsafe.SizeOf<T>()];
        MemoryMarshal.Write(bytes.AsSpan(offset), float.NaN);
        return HasNaN(MemoryMarshal.Read<T>(bytes));
    }

    static bool HasNaN(object value) => value is float number ? float.IsNaN(number)
        : value.GetType() is { IsPrimitive: false, IsEnum: false } type
            && Array.Exists(type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic), field => HasNaN(field.GetValue(value)!));
}
