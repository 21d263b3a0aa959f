using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>Circles on the map where generation does something else than around them. Empty at the start of each world.</summary>
public sealed partial class WorldEntity
{
    public static ConcurrentBag<CircularDecal> MountainDecals = [];
    public static ConcurrentBag<CircularDecal> SnowDecals = [];

    /// <summary>Nothing is built here.</summary>
    public static ConcurrentBag<CircularDecal> NoStructuresDecal = [];

    [ModuleInitializer]
    internal static void ResetDecalsOnWorldEnd() => WorldLifetime.Ended += ClearDecals;

    internal static void ClearDecals() => (MountainDecals, SnowDecals, NoStructuresDecal) = ([], [], []);
}

/// <summary>A circle around a column (x, z).</summary>
public readonly record struct CircularDecal(Vector2Int Point, float Radius);
