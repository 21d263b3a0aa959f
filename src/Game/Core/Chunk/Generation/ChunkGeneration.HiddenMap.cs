using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>
/// Hidden levels of columns, which saves and the settings of a session carry as pairs of column index and level. Nothing hides columns
/// any more, so the pairs are empty; those of older saves are accepted and left alone.
/// </summary>
public static partial class ChunkGeneration
{
    public static ConcurrentDictionary<int, byte>? HiddenMapSave;

    /// <summary>A step of loading a world.</summary>
    public static void InitDefaultHiddenMap() => HiddenMapSave ??= new();

    public static object[] GetHiddenMapSave()
    {
        InitDefaultHiddenMap();
        return SafeGetHiddenMapSave([.. HiddenMapSave!]);
    }

    /// <summary>From a copy that the main thread took, for saving in the background.</summary>
    public static object[] SafeGetHiddenMapSave(KeyValuePair<int, byte>[]? map) => [.. (map ?? []).SelectMany(static pair => new object[] { pair.Key, pair.Value })];
}
