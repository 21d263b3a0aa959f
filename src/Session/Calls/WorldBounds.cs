using System.Numerics;

namespace Tamberlyn.Session;

/// <summary>The space in which every received position must lie.</summary>
public static class WorldBounds
{
    /// <summary>Applies until the world's size is known, and on dedicated servers. Poses can't express more either.</summary>
    const float MaxCoordinate = 32 * 1024;

    /// <summary>How far outside a position may be, in blocks: players can fall off the edge or fly above the world.</summary>
    const float Margin = 256;

    /// <summary>The size of the world that this process plays, in blocks; 0 while it is unknown. The game sets it.</summary>
    public static int Width { get; set; }

    public static bool Contains(Vector3 position) => IsInside(position, Width > 0 ? -Margin : -MaxCoordinate, Width > 0 ? Width + Margin : MaxCoordinate);

    /// <summary>Whether any world could contain the position.</summary>
    internal static bool IsPossible(Vector3 position) => IsInside(position, -MaxCoordinate, MaxCoordinate);

    /// <summary>False for NaN.</summary>
    static bool IsInside(Vector3 position, float min, float max) =>
        Vector3.GreaterThanOrEqualAll(position, new Vector3(min)) && Vector3.LessThanOrEqualAll(position, new Vector3(max));
}
