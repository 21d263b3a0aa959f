using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A collider whose shape is the convex hull of a few vertices, expanded by a radius.</summary>
public abstract class ConvexCollider : Collider
{
    readonly Vector3[] corners;
    float radius;

    private protected ConvexCollider(int corners) => this.corners = new Vector3[corners];

    internal Hull Hull
    {
        get
        {
            Refresh();
            return new Hull(corners, radius);
        }
    }

    internal override bool Raycast(Vector3 origin, Vector3 direction, float length, out Vector3 normal, out float distance) =>
        Hull.Sweep(new Hull([origin], 0), direction, length, Hull, out normal, out distance) && distance > 0;

    internal override bool Overlaps(in Hull other) => Hull.Overlap(Hull, other);

    internal override bool Sweep(in Hull moving, Vector3 direction, float length, out Vector3 normal, out float distance) =>
        Hull.Sweep(moving, direction, length, Hull, out normal, out distance);

    /// <summary>Writes the world-space vertices and returns the world-space radius.</summary>
    protected abstract float Place(Span<Vector3> corners);

    protected sealed override Bounds Place()
    {
        radius = Place(corners);
        var around = Bounds.Around(corners);
        return new Bounds(around.Center, around.Extents + new Vector3(radius));
    }
}
