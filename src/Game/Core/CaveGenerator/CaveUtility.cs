/*
 * Walks a straight line through the 3D grid lazily, from start to end, yielding one cell per step
 * of the longest axis.
 */
namespace Tamberlyn.Game;

public static class CaveUtility
{
    /// <summary>The cells of a straight line, both ends included.</summary>
    public static IEnumerable<Vector3> Bresenham3D(Vector3 start, Vector3 end) => Bresenham3D(start.X, start.Y, start.Z, end.X, end.Y, end.Z);

    public static IEnumerable<Vector3> Bresenham3D(float x1, float y1, float z1, float x2, float y2, float z2)
    {
        var place = new Vector3(x1, y1, z1);
        var end = new Vector3(x2, y2, z2);
        yield return place;
        var distance = Vector3.Abs(end - place);
        var step = new Vector3(x2 > x1 ? 1 : -1, y2 > y1 ? 1 : -1, z2 > z1 ? 1 : -1);
        // Step along the longest axis; the other two advance when their error term is no longer negative.
        var (lead, second, third) = distance.X >= distance.Y && distance.X >= distance.Z ? (0, 1, 2) : distance.Y >= distance.Z ? (1, 0, 2) : (2, 0, 1);
        // From (0,0,0) to (4,2,0), behind2 alternates between 0 and -4, so y advances on the first
        // and third steps: (1,1,0), (2,1,0), (3,2,0), (4,2,0).
        var (behind2, behind3) = (2 * distance[second] - distance[lead], 2 * distance[third] - distance[lead]);
        // The exact comparison ends the loop only if both ends lie a whole number of cells apart
        // on the lead axis. Equal points yield one cell.
        while (place[lead] != end[lead])
        {
            place[lead] += step[lead];
            if (behind2 >= 0)
            {
                place[second] += step[second];
                behind2 -= 2 * distance[lead];
            }
            if (behind3 >= 0)
            {
                place[third] += step[third];
                behind3 -= 2 * distance[lead];
            }
            behind2 += 2 * distance[second];
            behind3 += 2 * distance[third];
            yield return place;
        }
    }
}
