using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>Circular map areas that override generation. Cleared when a world loads.</summary>
public sealed partial class WorldEntity
{
    public static ConcurrentBag<CircularDecal> MountainDecals = [];
    public static ConcurrentBag<CircularDecal> SnowDecals = [];

    /// <summary>Areas in which no structures are generated.</summary>
    public static ConcurrentBag<CircularDecal> NoStructuresDecal = [];

    [ModuleInitializer]
    internal static void ResetDecalsOnWorldEnd() => WorldLifetime.Ended += ClearDecals;

    internal static void ClearDecals() => (MountainDecals, SnowDecals, NoStructuresDecal) = ([], [], []);
}

/// <summary>A circle around a column (x, z).</summary>
public readonly record struct CircularDecal(Vector2Int Point, float Radius);
