/*
 * Walks the grid cells between two points for TunnelCarver, which carves one disc per cell. The
 * walk is lazy and integer-like: every step moves one cell along the longest axis, and two error
 * terms decide when the other axes follow.
 */
namespace Tamberlyn.World;

public static class CaveUtility
{
    /// <summary>The cells of a straight line, both ends included.</summary>
    public static IEnumerable<Vector3> Bresenham3D(Vector3 start, Vector3 end) => Bresenham3D(start.X, start.Y, start.Z, end.X, end.Y, end.Z);

    public static IEnumerable<Vector3> Bresenham3D(float x1, float y1, float z1, float x2, float y2, float z2)
    {
        var position = new Vector3(x1, y1, z1);
        var end = new Vector3(x2, y2, z2);
        yield return position;
        var distance = Vector3.Abs(end - position);
        var step = new Vector3(x2 > x1 ? 1 : -1, y2 > y1 ? 1 : -1, z2 > z1 ? 1 : -1);
        // Step along the longest axis; the other two advance when their error term is no longer negative.
        var (major, second, third) = distance.X >= distance.Y && distance.X >= distance.Z ? (0, 1, 2) : distance.Y >= distance.Z ? (1, 0, 2) : (2, 0, 1);
        var (error2, error3) = (2 * distance[second] - distance[major], 2 * distance[third] - distance[major]);
        // The exit test is exact equality, so the ends must lie a whole number of cells apart on
        // the major axis. From (0, 0, 0) to (4, 2, 0) the walk yields y = 0, 1, 1, 2, 2.
        while (position[major] != end[major])
        {
            position[major] += step[major];
            if (error2 >= 0)
            {
                position[second] += step[second];
                error2 -= 2 * distance[major];
            }
            if (error3 >= 0)
            {
                position[third] += step[third];
                error3 -= 2 * distance[major];
            }
            error2 += 2 * distance[second];
            error3 += 2 * distance[third];
            yield return position;
        }
    }
}
