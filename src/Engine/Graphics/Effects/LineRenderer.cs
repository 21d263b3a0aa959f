using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>A camera-facing polyline through world positions, such as a fishing line or lightning.</summary>
public sealed class LineRenderer : Drawable
{
    static readonly QuadBuilder builder = new();
    readonly List<Vector3> points = [];
    readonly Mesh mesh = new("Line");

    /// <summary>Width along the line, from start (0) to end (1).</summary>
    public Curve Width { get; set; } = 0.05f;

    public Gradient Colors { get; set; } = Color.White;

    public IReadOnlyList<Vector3> Points => points;

    public override Bounds Bounds => Bounds.FromPoints(CollectionsMarshal.AsSpan(points));

    /// <summary>Fewer than two points are not drawn.</summary>
    public void SetPoints(ReadOnlySpan<Vector3> path)
    {
        points.Clear();
        points.AddRange(path);
    }

    internal override void CollectDraws(DrawQueue queue)
    {
        if (points.Count < 2)
            return;
        Ribbon.Build(builder, queue.CameraPosition, CollectionsMarshal.AsSpan(points), Width, Colors);
        builder.Flush(mesh);
        queue.Add(mesh, 0, SharedMaterial.OrNull() ?? EffectMaterials.Default, Matrix4x4.Identity);
    }

    protected override void OnDestroy() => DestroyNow(mesh);
}
