/*
 * Turns the live particles into quads in world space, which is why the mesh is queued with the
 * identity matrix. CollectDraws passes each particle to AddQuad, which gets its axes from the
 * facing mode and its UVs from the sprite sheet. The builder is shared by all particle systems, so
 * each must flush its quads before another adds its own.
 */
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
                // A full Size on each side leaves room for rotation: a corner is about 0.71 * Size
                // from the centre before SizeOverLife is applied.
                var extents = new Vector3(particles[i].Size);
                min = Vector3.Min(min, particles[i].Position - extents);
                max = Vector3.Max(max, particles[i].Position + extents);
            }
            var bounds = Bounds.FromCorners(min, max);
            return IsWorldSpace ? bounds : bounds.Transform(Transform.LocalToWorld);
        }
    }

    internal override void CollectDraws(DrawQueue queue)
    {
        if (count == 0)
            return;
        // Quads stay square, so only the x scale counts; world-space particles ignore the object's
        // scale.
        var scale = IsWorldSpace ? 1 : Transform.WorldScale.X;
        for (var i = 0; i < count; i++)
            AddQuad(particles[i], scale, queue);
        builder.Flush(mesh);
        queue.Add(mesh, 0, SharedMaterial.OrNull() ?? EffectMaterials.Default, Matrix4x4.Identity);
    }

    protected override void OnDestroy() => DestroyNow(mesh);

    void AddQuad(in Particle particle, float scale, DrawQueue queue)
    {
        // Stays below 1, because Simulate removes a particle as soon as its age reaches its
        // lifetime.
        var life = particle.Age / particle.Lifetime;
        var position = IsWorldSpace ? particle.Position : Transform.TransformPoint(particle.Position);
        var (right, up) = GetBillboardAxes(particle, position, queue);
        var half = particle.Size * SizeOverLife.Evaluate(life) * scale * 0.5f;
        var (sin, cos) = MathF.SinCos(particle.Rotation * Angles.ToRadians);
        // Rotates the two axes within the quad's plane: at 90 degrees x points along up and y
        // along -right.
        var (x, y) = ((right * cos + up * sin) * half, (up * cos - right * sin) * half);
        var color = particle.Color * ColorOverLife.Evaluate(life);
        builder.Add(position - x - y, position - x + y, position + x + y, position + x - y, GetFrameUv(particle, life), color, color);
    }

    (Vector3 Right, Vector3 Up) GetBillboardAxes(in Particle particle, Vector3 position, DrawQueue queue)
    {
        // A particle that hardly moves has no usable direction, so it faces the camera instead.
        if (Facing == ParticleFacing.Camera || (Facing == ParticleFacing.Velocity && particle.Velocity.LengthSquared() < 1e-6f))
            return (queue.CameraRight, queue.CameraUp);
        var up = Facing == ParticleFacing.Upright ? Vector3.UnitY : Vector3.Normalize(particle.Velocity);
        var right = Vector3.Cross(up, position - queue.CameraPosition);
        // The cross product vanishes when up points along the line of sight; the camera's right
        // axis then stands in.
        return right.LengthSquared() < 1e-8f ? (queue.CameraRight, up) : (Vector3.Normalize(right), up);
    }

    /// <summary>Frames are numbered row by row from the upper left.</summary>
    Rect GetFrameUv(in Particle particle, float life)
    {
        var whole = Sprite.OrNull()?.Uv ?? new Rect(0, 0, 1, 1);
        var (columns, rows) = (Math.Max(SheetSize.X, 1), Math.Max(SheetSize.Y, 1));
        // Wraps past the last frame: on a 4 by 2 sheet, start frame 6 plus 3 gives 9 % 8 = 1, the
        // second column of the top row.
        var frame = (particle.Frame + (int)(life * SheetFrames)) % (columns * rows);
        var (width, height) = (whole.Width / columns, whole.Height / rows);
        return new Rect(whole.X + frame % columns * width, whole.Top - (frame / columns + 1) * height, width, height);
    }
}
