/*
 * Tests boxes against the view volume of a view-projection matrix: a box fails once it lies wholly
 * behind one of the six planes.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A view frustum, as six inward-facing planes.</summary>
readonly struct Frustum
{
    readonly Vector4 left, right, bottom, top, near, far;

    public Frustum(in Matrix4x4 viewProjection)
    {
        // Row vectors make clip coordinates dot products with the matrix columns; inside, -w <= x
        // <= w, so w + x >= 0.
        var m = Matrix4x4.Transpose(viewProjection);
        var (x, y, z, w) = (Row(m.M11, m.M12, m.M13, m.M14), Row(m.M21, m.M22, m.M23, m.M24), Row(m.M31, m.M32, m.M33, m.M34), Row(m.M41, m.M42, m.M43, m.M44));
        (left, right, bottom, top, near, far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    /// <summary>Conservative test: false only when the box is certainly outside.</summary>
    public bool Intersects(in Bounds box) =>
        IsInFront(left, box) && IsInFront(right, box) && IsInFront(near, box) && IsInFront(bottom, box) && IsInFront(top, box) && IsInFront(far, box);

    static bool IsInFront(Vector4 plane, in Bounds box)
    {
        // Planes stay unnormalized because only the sign counts. The extents add the reach of the
        // corner farthest along the normal.
        var normal = plane.AsVector3();
        return Vector3.Dot(normal, box.Center) + Vector3.Dot(Vector3.Abs(normal), box.Extents) + plane.W >= 0;
    }

    static Vector4 Row(float x, float y, float z, float w) => new(x, y, z, w);
}
