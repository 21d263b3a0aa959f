using System.Collections.Concurrent;

namespace Tamberlyn.World;

/// <summary>Circular map areas that override generation. Cleared when a world loads.</summary>
public static class MapZones
{
    /// <summary>Areas in which no structures are generated.</summary>
    public static ConcurrentBag<CircularDecal> NoStructures { get; set; } = [];
}

/// <summary>A circle around a column (x, z).</summary>
public readonly record struct CircularDecal(Vector2Int Point, float Radius);
