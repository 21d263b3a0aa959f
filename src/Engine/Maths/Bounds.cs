/*
 * Stores a box as center and half size, which lets the containment and overlap tests compare one
 * distance per axis. The corners are derived on demand, and Union and FromPoints work on corners
 * before converting back through FromCorners.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>An axis-aligned bounding box. The extents are half its size.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2;

    /// <summary>
    /// Each component of min must not exceed that of max; otherwise the extents turn negative and
    /// Contains is false for every point.
    /// </summary>
    public static Bounds FromCorners(Vector3 min, Vector3 max) => new((min + max) / 2, (max - min) / 2);

    public static Bounds FromPoints(ReadOnlySpan<Vector3> points)
    {
        // No points give a box of zero size at the origin, which still counts as a point when
        // passed to Union.
        if (points.IsEmpty)
            return default;
        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return FromCorners(min, max);
    }

    public bool Contains(Vector3 point)
    {
        var distance = Vector3.Abs(point - Center);
        // Points on the faces count as inside.
        return distance.X <= Extents.X && distance.Y <= Extents.Y && distance.Z <= Extents.Z;
    }

    public bool Overlaps(Bounds other)
    {
        var distance = Vector3.Abs(other.Center - Center);
        var extents = Extents + other.Extents;
        // Boxes that merely touch overlap.
        return distance.X <= extents.X && distance.Y <= extents.Y && distance.Z <= extents.Z;
    }

    /// <summary>The smallest box that contains both.</summary>
    public Bounds Union(Bounds other) => FromCorners(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The axis-aligned box that encloses this one after it is transformed.</summary>
    public Bounds Transform(in Matrix4x4 matrix)
    {
        // The matrix rows are the images of the box's axes. Summing their absolute values, scaled
        // by the extents, gives the new half size without transforming eight corners: a quarter
        // turn about y makes (1, 2, 3) into (3, 2, 1). Translation affects only the center.
        var extents = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * Extents.X
            + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * Extents.Y
            + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * Extents.Z;
        return new Bounds(Vector3.Transform(Center, matrix), extents);
    }
}
