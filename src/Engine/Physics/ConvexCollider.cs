/*
 * Answers queries through the distance test in Hull, so a subclass supplies only world-space
 * vertices and a radius. Each query reads the Hull property, which first reruns UpdateWorldShape
 * if the transform or shape has changed. A subclass may still override Raycast with an exact test.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A collider whose shape is the convex hull of a few vertices, expanded by a radius.</summary>
public abstract class ConvexCollider : Collider
{
    readonly Vector3[] vertices;
    float radius;

    private protected ConvexCollider(int vertices) => this.vertices = new Vector3[vertices];

    internal Hull Hull
    {
        get
        {
            Refresh();
            // The hull is a view of the array, not a copy, so a later refresh changes the vertices
            // under it.
            return new Hull(vertices, radius);
        }
    }

    /// <summary>
    /// Sweeps a single point. A start inside or touching the shape gives distance 0, which the last
    /// condition rejects.
    /// </summary>
    internal override bool Raycast(Vector3 origin, Vector3 direction, float maxDistance, out Vector3 normal, out float distance) =>
        Hull.Sweep(new Hull([origin], 0), direction, maxDistance, Hull, out normal, out distance) && distance > 0;

    internal override bool Overlaps(in Hull other) => Hull.Overlap(Hull, other);

    internal override bool Sweep(in Hull moving, Vector3 direction, float maxDistance, out Vector3 normal, out float distance) =>
        Hull.Sweep(moving, direction, maxDistance, Hull, out normal, out distance);

    /// <summary>Writes the world-space vertices and returns the world-space radius.</summary>
    protected abstract float ComputeWorldVertices(Span<Vector3> vertices);

    protected sealed override Bounds UpdateWorldShape()
    {
        radius = ComputeWorldVertices(vertices);
        var vertexBounds = Bounds.FromPoints(vertices);
        return new Bounds(vertexBounds.Center, vertexBounds.Extents + new Vector3(radius));
    }
}
