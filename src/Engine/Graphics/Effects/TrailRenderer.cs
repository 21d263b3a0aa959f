using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>Draws a fading ribbon behind a moving object.</summary>
public sealed class TrailRenderer : Drawable
{
    static readonly QuadBuilder builder = new();
    readonly List<Vector3> points = [];
    readonly List<double> times = [];
    readonly Mesh mesh = new("Trail");
    Gradient? gradient;
    Color gradientStart, gradientEnd;

    /// <summary>How long each point of the trail lasts.</summary>
    public float LifetimeSeconds { get; set; } = 0.6f;

    /// <summary>How far the object must move before a point is added.</summary>
    public float MinPointDistance { get; set; } = 0.1f;

    /// <summary>Width along the trail, from the object (0) to the tail (1).</summary>
    public Curve Width { get; set; } = new((0, 0.2f), (1, 0));

    public Color StartColor { get; set; } = Color.White;

    public Color EndColor { get; set; } = new(1, 1, 1, 0);

    /// <summary>When false, no points are added and the trail fades out.</summary>
    public bool Emitting { get; set; } = true;

    public override Bounds Bounds => Bounds.FromPoints(CollectionsMarshal.AsSpan(points));

    /// <summary>Removes the trail immediately, for example after a teleport.</summary>
    public void Clear()
    {
        points.Clear();
        times.Clear();
    }

    internal override void CollectDraws(DrawQueue queue)
    {
        if (points.Count < 2)
            return;
        Ribbon.Build(builder, queue.CameraPosition, CollectionsMarshal.AsSpan(points), Width, GetGradient());
        builder.Flush(mesh);
        queue.Add(mesh, 0, SharedMaterial.OrNull() ?? EffectMaterials.Default, Matrix4x4.Identity);
    }

    protected override void OnLateFrame()
    {
        while (times.Count > 0 && times[^1] + LifetimeSeconds < Time.NowExact)
        {
            times.RemoveAt(times.Count - 1);
            points.RemoveAt(points.Count - 1);
        }
        if (!Emitting)
            return;
        var position = Transform.Position;
        if (points.Count < 2 || Vector3.Distance(points[1], position) >= MinPointDistance)
        {
            points.Insert(0, position);
            times.Insert(0, Time.NowExact);
        }
        // The first point stays with the object, so that no gap opens between them.
        (points[0], times[0]) = (position, Time.NowExact);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Clear();
    }

    protected override void OnDestroy() => DestroyNow(mesh);

    Gradient GetGradient()
    {
        if (gradient is null || gradientStart != StartColor || gradientEnd != EndColor)
            (gradient, gradientStart, gradientEnd) = (new Gradient((0, StartColor), (1, EndColor)), StartColor, EndColor);
        return gradient;
    }
}
