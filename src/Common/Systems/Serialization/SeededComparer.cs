using System.Runtime.InteropServices;

namespace Tamberlyn.Common;

/// <summary>
/// Hashes keys with a per-process seed. The default hashes of numbers and vectors are predictable, so untrusted data could put
/// every key into one bucket.
/// </summary>
sealed class SeededComparer<T> : IEqualityComparer<T>
{
    public bool Equals(T? x, T? y) => EqualityComparer<T>.Default.Equals(x, y);

    public int GetHashCode(T key) => Hash(key);

    static int Hash<TKey>(TKey key) => key switch
    {
        null => 0,
        long number => Mix((int)number, (int)(number >> 32)),
        ulong number => Hash((long)number),
        Vector3Int cell => Mix(cell.X, cell.Y, cell.Z),
        ITuple tuple => HashTuple(tuple),
        _ => Mix(key.GetHashCode()),
    };

    static int HashTuple(ITuple tuple)
    {
        var hash = 0;
        for (var i = 0; i < tuple.Length; i++)
            hash = Mix(hash, Hash(tuple[i]));
        return hash;
    }

    /// <summary>Uses the runtime's string hash, which is seeded and designed to resist flooding.</summary>
    static int Mix(params ReadOnlySpan<int> values) => string.GetHashCode(MemoryMarshal.Cast<int, char>(values));
}
