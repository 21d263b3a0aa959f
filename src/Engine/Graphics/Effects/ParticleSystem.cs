using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The emitter's shape.</summary>
public enum ParticleShape { Point, Box, Sphere, Cone }

/// <summary>Billboard mode: facing the camera, rotating only around the vertical axis, or aligned with the velocity.</summary>
public enum ParticleFacing { Camera, Upright, Velocity }

/// <summary>Emits, simulates and draws billboard particles: smoke, sparks, debris, rain.</summary>
public sealed partial class ParticleSystem : Drawable
{
    /// <summary>Length of one emission cycle.</summary>
    public float DurationSeconds { get; set; } = 1;

    public bool IsLooping { get; set; } = true;

    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Particles per second.</summary>
    public float EmissionRate { get; set; } = 10;

    /// <summary>Particles emitted at the start of each cycle.</summary>
    public int BurstCount { get; set; }

    public int MaxParticles { get; set; } = 1000;

    /// <summary>When false, no particles are emitted automatically; live ones keep updating.</summary>
    public bool EmissionEnabled { get; set; } = true;

    public FloatRange Lifetime { get; set; } = 1;

    public FloatRange Speed { get; set; } = 1;

    public FloatRange Size { get; set; } = 0.1f;

    /// <summary>Initial rotation in degrees.</summary>
    public FloatRange Rotation { get; set; }

    /// <summary>Degrees per second.</summary>
    public FloatRange AngularVelocity { get; set; }

    public Color StartColor { get; set; } = Color.White;

    /// <summary>Multiplies the start colour over the normalized lifetime (0 to 1).</summary>
    public Gradient ColorOverLife { get; set; } = Color.White;

    /// <summary>Multiplies the start size over the normalized lifetime (0 to 1).</summary>
    public Curve SizeOverLife { get; set; } = 1;

    /// <summary>A cone emits along the object's forward direction; the other shapes emit in all directions.</summary>
    public ParticleShape Shape { get; set; } = ParticleShape.Cone;

    /// <summary>Half extents of a box. For a sphere or cone, x is the radius.</summary>
    public Vector3 ShapeSize { get; set; }

    public Vector3 ShapeOffset { get; set; }

    /// <summary>The cone's half angle in degrees.</summary>
    public float ConeAngle { get; set; } = 25;

    public Vector3 Gravity { get; set; }

    /// <summary>Fraction of the velocity lost per second.</summary>
    public float Drag { get; set; }

    public float MaxSpeed { get; set; } = float.PositiveInfinity;

    /// <summary>When true, emitted particles don't follow the object.</summary>
    public bool IsWorldSpace { get; set; } = true;

    public ParticleFacing Facing { get; set; }

    /// <summary>Columns and rows of the sprite sheet.</summary>
    public Vector2Int SheetSize { get; set; } = new(1, 1);

    /// <summary>Sprite sheet frames played over a particle's lifetime; 0 stays on the start frame.</summary>
    public float SheetFrames { get; set; }

    /// <summary>Starts each particle on a random frame, so that block debris shows different parts of the texture.</summary>
    public bool StartsAtRandomFrame { get; set; }

    /// <summary>Restricts particles to this region of the texture. Null uses the whole texture.</summary>
    public Sprite? Sprite { get; set; }

    public bool IsPlaying { get; private set; }

    public int ParticleCount => count;

    /// <summary>Starts an emission cycle, keeping live particles.</summary>
    public void Play()
    {
        IsPlaying = true;
        age = 0;
        pendingEmission = 0;
        if (EmissionEnabled)
            Emit(BurstCount);
    }

    /// <summary>Stops emitting. Live particles run out their lifetime unless cleared.</summary>
    public void Stop(bool clear = false)
    {
        IsPlaying = false;
        if (clear)
            count = 0;
    }

    public void Emit(int amount)
    {
        // Most effects are a single burst, so the first buffer fits it exactly.
        if (particles.Length == 0 && amount > 1)
            particles = new Particle[Math.Min(amount, MaxParticles)];
        for (var i = 0; i < amount && count < MaxParticles; i++)
            Spawn();
    }
}
