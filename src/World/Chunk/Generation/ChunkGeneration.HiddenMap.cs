using System.Collections.Concurrent;

namespace Tamberlyn.World;

/// <summary>
/// Legacy hidden-column levels, stored in saves and session settings as pairs of column index and level. No code hides columns
/// any more, so the map is empty; pairs from older saves are accepted and ignored.
/// </summary>
public static partial class ChunkGeneration
{
    public static ConcurrentDictionary<int, byte>? HiddenMapSave;

    [ModuleInitializer]
    internal static void ResetHiddenMapOnWorldEnd() => WorldLifetime.Ended += static () => HiddenMapSave = null;

    /// <summary>Called during world loading.</summary>
    public static void InitDefaultHiddenMap() => HiddenMapSave ??= new();

    /// <summary>Works on a copy taken on the main thread, so it can run in a background save.</summary>
    public static object[] SafeGetHiddenMapSave(KeyValuePair<int, byte>[]? map) => [.. (map ?? []).SelectMany(static pair => new object[] { pair.Key, pair.Value })];
}
