/*
 * Shapes the ground around a segment column by column instead of in cross-sections.
 * CarveRiverSegmentSmooth scans the rectangle around the segment, finds each column's distance
 * from it and the river's value at the nearest point, and hands both to CarveColumn. That method
 * picks bed, coast or bank by distance and writes a height only if it is lower than the present
 * one, so where segments overlap the deeper cut stays.
 */
namespace Tamberlyn.World;

/// <summary>Beds, coasts and banks shaped by their distance from the river.</summary>
public sealed partial class GenericRiverCarver
{
    /// <summary>Where on a segment the nearest point lies.</summary>
    public enum PointPlace { Inner, Start, End }

    public void CarveRiverSegmentSmooth(PerlinWorms2D.WormSegment segment)
    {
        var coast = _riverData.coastWidth + 5;
        var margin = 2 * _riverData.smoothingRadius + coast;
        // From here on, the Y of a Vector2 holds the world's z.
        var (start, end) = (new Vector2(segment.start.X, segment.start.Z), new Vector2(segment.end.X, segment.end.Z));
        var length = MathF.Sqrt((end.Y - start.Y) * (end.Y - start.Y) + (end.X - start.X) * (end.X - start.X));
        var (firstX, lastX) = Range(segment.start.X, segment.end.X, margin, WorldConstants.WorldBlockSizeX);
        var (firstZ, lastZ) = Range(segment.start.Z, segment.end.Z, margin, WorldConstants.WorldBlockSizeZ);
        for (var x = firstX; x <= lastX; x++)
            for (var z = firstZ; z <= lastZ; z++)
            {
                var column = new Vector2(x, z);
                var (distance, location) = DistanceFromPointToSegment(column, start, end);
                // A very wide bed can reach beyond the bank zone, so a column is skipped only when
                // it lies outside both.
                if (distance > _riverData.smoothingRadius + coast && distance > GetHalfWidth(Math.Max(segment.startSegmentData, segment.endSegmentData)))
                    continue;
                // Only an inner point needs the division by length. A segment of length zero never
                // gets there, because its dot product of 0 counts as Start.
                var value = location switch
                {
                    PointPlace.End => segment.endSegmentData,
                    PointPlace.Start => segment.startSegmentData,
                    _ => segment.startSegmentData
                        + (segment.endSegmentData - segment.startSegmentData) * Math.Clamp(ProgressFromStart(column, start, end) / length, 0, 1),
                };
                CarveColumn(x, z, distance, value, coast, isBranch: segment.depth > 0);
            }
    }

    /// <summary>
    /// The signs of two dot products tell whether the point lies before s0, past s1 or between
    /// them. For a segment from (0, 0) to (10, 0), the point (13, 4) is past the end and 5 away
    /// from it.
    /// </summary>
    public static (float Distance, PointPlace Place) DistanceFromPointToSegment(Vector2 p, Vector2 s0, Vector2 s1)
    {
        if (Dot(p - s0, s1 - s0) <= 0)
            return (Length(p - s0), PointPlace.Start);
        if (Dot(p - s1, s1 - s0) >= 0)
            return (Length(p - s1), PointPlace.End);
        return (DistanceFromPointToLine(p, s0, s1), PointPlace.Inner);
    }

    /// <summary>
    /// The cross product divided by the base length. The two line points must differ, or the
    /// divisor is zero.
    /// </summary>
    public static float DistanceFromPointToLine(Vector2 p, Vector2 s0, Vector2 s1) =>
        MathF.Abs(s0.Y * s1.X + (p.X * (s1.Y - s0.Y) - p.Y * (s1.X - s0.X)) - s0.X * s1.Y) / Length(s1 - s0);

    /// <summary>
    /// The result has no sign: a point that projects before p0 also gives a positive length, so it
    /// is meaningful as progress only for inner points.
    /// </summary>
    public static float ProgressFromStart(Vector2 p, Vector2 p0, Vector2 p1) =>
        Length(PointProjection(p, p0 == p1 ? p0 with { X = p0.X - 0.00001f } : p0, p1) - p0);

    /// <summary>The nearest point of the line through both points.</summary>
    public static Vector2 PointProjection(Vector2 p, Vector2 p0, Vector2 p1)
    {
        var direction = p1 - p0;
        var fraction = Dot(p - p0, direction) / Dot(direction, direction);
        return new Vector2(p0.X + direction.X * fraction, p0.Y + direction.Y * fraction);
    }

    int GetHalfWidth(float value) => Round(value * _riverData.dataWidthScaling * 0.5f);

    void CarveColumn(int x, int z, float distance, float value, int coast, bool isBranch)
    {
        float water = _waterLevel, height = PerlinNoise.GetHeightMap(x, z);
        var halfWidth = GetHalfWidth(value);
        float targetHeight;
        if (distance <= halfWidth)
        {
            float bottom = _waterLevel - Round(value * _riverData.dataDepthScaling);
            if (bottom >= height)
                return;
            // Slopes from 2 below the water at the bed's edge to the bottom in the middle. With
            // water 60, bottom 54 and half width 4, distance 2 gives 56. The lower limit of 1 on
            // the divisor covers a bed of half width 0.
            targetHeight = water - 2 + Math.Clamp(1 - distance / Math.Max(halfWidth, 1), 0, 1) * (bottom - (water - 2));
        }
        else if (distance <= coast)
        {
            if (water - 1 >= height)
                return;
            // Starts 1 below the water beside the bed and reaches the water level coastWidth
            // further out.
            targetHeight = water - Math.Clamp(1 - (distance - halfWidth) / _riverData.coastWidth, 0, 1);
        }
        else if (distance <= _riverData.smoothingRadius + coast)
        {
            var bank = isBranch ? water + 1 : water;
            if (bank >= height)
                return;
            // The sine runs from 0 to -1 across the zone, so the height leaves the bank level
            // quickly and flattens out into the terrain. Halfway, with bank 60 and height 80, the
            // result is about 74.
            var rise = StableMath.Sin((distance - coast) / _riverData.smoothingRadius * -MathF.PI * 0.5f);
            targetHeight = (rise + 1) * (bank - height) + height;
        }
        else
            return;
        // The checked cast throws if a height doesn't fit in a byte.
        if (targetHeight < height)
            PerlinNoise.OverrideHeightMap(x, z, checked((byte)MathF.Round(targetHeight)));
    }

    /// <summary>
    /// Both ends are inclusive and kept inside the world: 10 and 4 with margin 8 and size 100 give
    /// 0 to 18.
    /// </summary>
    static (int First, int Last) Range(int a, int b, int margin, int size) => (Math.Max(Math.Min(a, b) - margin, 0), Math.Min(Math.Max(a, b) + margin, size - 1));

    // Written out, since vector instructions may round in another order on another machine.
    static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;

    static float Length(Vector2 a) => MathF.Sqrt(Dot(a, a));
}
