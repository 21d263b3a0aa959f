namespace Tamberlyn.Game;

/// <summary>A copy of everything that a save contains, taken on the main thread so that a worker can write it while the world changes.</summary>
/// <param name="Info">The finished ".inf" record.</param>
/// <param name="Data">The ".dat" record with only its plain values filled in; the worker converts the rest.</param>
sealed record WorldSnapshot(
    WorldInfoSave Info,
    WorldSave Data,
    WorldState State,
    ArraySegment<KeyValuePair<int, ushort>> Blocks,
    ArraySegment<KeyValuePair<int, byte>> Rotations,
    KeyValuePair<int, byte>[] HiddenMap);
