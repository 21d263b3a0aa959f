/*
 * Queues the object's mesh once for each existing material in range, measuring from the camera to
 * a world box that is rebuilt only when the transform or the mesh bounds change.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Draws the mesh of the object's <see cref="MeshFilter"/>: material i draws submesh i.</summary>
public sealed class MeshRenderer : Drawable
{
    MeshFilter? filter;
    Bounds worldBounds, meshBounds;
    int transformVersion = -1;

    public MeshRenderer() => CastShadows = true;

    public override Bounds Bounds
    {
        get
        {
            var transform = Transform;
            if (Mesh is not { } mesh)
                return new Bounds(transform.Position, default);
            if (transformVersion != transform.Version || meshBounds != mesh.Bounds)
            {
                meshBounds = mesh.Bounds;
                worldBounds = meshBounds.Transform(transform.LocalToWorld);
                transformVersion = transform.Version;
            }
            return worldBounds;
        }
    }

    /// <summary>
    /// Looks the filter up again once the cached one no longer exists; without a filter or mesh the
    /// result is null.
    /// </summary>
    Mesh? Mesh => (filter.Exists() ? filter : filter = Get<MeshFilter>())?.SharedMesh.OrNull();

    internal override void CollectDraws(DrawQueue queue)
    {
        if (Mesh is not { VertexCount: > 0 } mesh || mesh.SubMeshCount == 0)
            return;
        var materials = MaterialSpan;
        var bounds = Bounds;
        // Clamping finds the nearest point of the box, so the distance is 0 while the camera is
        // inside.
        var distance = Vector3.Distance(queue.CameraPosition, Vector3.Clamp(queue.CameraPosition, bounds.Min, bounds.Max));
        // Surplus materials draw the last submesh again: with 2 submeshes, material 2 gets submesh
        // 1.
        for (var i = 0; i < materials.Length; i++)
            if (materials[i].Exists() && distance < materials[i]!.MaxDistance)
                queue.Add(mesh, Math.Min(i, mesh.SubMeshCount - 1), materials[i]!, Transform.LocalToWorld);
    }
}
