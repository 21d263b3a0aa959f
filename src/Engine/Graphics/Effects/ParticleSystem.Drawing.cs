using System.Numerics;

namespace Tamberlyn.Engine;

public sealed partial class ParticleSystem
{
    static readonly QuadBuilder builder = new();
    readonly Mesh mesh = new("Particles");

    public override Bounds Bounds
    {
        get
        {
            if (count == 0)
                return new Bounds(Transform.Position, default);
            var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            for (var i = 0; i < count; i++)
            {
                var reach = new Vector3(particles[i].Size);
                min = Vector3.Min(min, particles[i].Position - reach);
                max = Vector3.Max(max, particles[i].Position + reach);
            }
            var bounds = Bounds.FromCorners(min, max);
            return IsWorldSpace ? bounds : bounds.Transform(Transform.LocalToWorld);
        }
    }

    internal override void Collect(DrawQueue queue)
    {
        if (count == 0)
            return;
        var scale = IsWorldSpace ? 1 : Transform.WorldScale.X;
        for (var i = 0; i < count; i++)
            Build(particles[i], scale, queue);
        builder.MoveTo(mesh);
        queue.Add(mesh, 0, SharedMaterial.OrNull() ?? EffectMaterials.Plain, Matrix4x4.Identity);
    }

    protected override void OnDestroy() => DestroyNow(mesh);

    void Build(in Particle particle, float scale, DrawQueue queue)
    {
        var life = particle.Age / particle.Lifetime;
        var place = IsWorldSpace ? particle.Position : Transform.Point(particle.Position);
        var (right, up) = Face(particle, place, queue);
        var half = particle.Size * SizeOverLife.Evaluate(life) * scale * 0.5f;
        var (sin, cos) = MathF.SinCos(particle.Rotation * Angles.ToRadians);
        var (x, y) = ((right * cos + up * sin) * half, (up * cos - right * sin) * half);
        var color = particle.Color * ColorOverLife.Evaluate(life);
        builder.Add(place - x - y, place - x + y, place + x + y, place + x - y, FrameOf(particle, life), color, color);
    }

    (Vector3 Right, Vector3 Up) Face(in Particle particle, Vector3 place, DrawQueue queue)
    {
        if (Facing == ParticleFacing.Camera || (Facing == ParticleFacing.Along && particle.Velocity.LengthSquared() < 1e-6f))
            return (queue.Right, queue.Up);
        var up = Facing == ParticleFacing.Upright ? Vector3.UnitY : Vector3.Normalize(particle.Velocity);
        var right = Vector3.Cross(up, place - queue.Eye);
        return right.LengthSquared() < 1e-8f ? (queue.Right, up) : (Vector3.Normalize(right), up);
    }

    /// <summary>Frames are numbered row by row from the upper left.</summary>
    Rect FrameOf(in Particle particle, float life)
    {
        var whole = Sprite.OrNull()?.Uv ?? new Rect(0, 0, 1, 1);
        var (columns, rows) = (Math.Max(Sheet.X, 1), Math.Max(Sheet.Y, 1));
        var frame = (particle.Frame + (int)(life * SheetFrames)) % (columns * rows);
        var (width, height) = (whole.Width / columns, whole.Height / rows);
        return new Rect(whole.X + frame % columns * width, whole.Top - (frame / columns + 1) * height, width, height);
    }
}
