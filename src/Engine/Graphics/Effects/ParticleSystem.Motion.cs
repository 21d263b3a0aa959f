using System.Numerics;

namespace Tamberlyn.Engine;

public sealed partial class ParticleSystem
{
    struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Lifetime, Size, Rotation, Spin;
        public int Frame;
        public Color Color;
    }

    Particle[] particles = [];
    int count;
    float age, owed;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (PlayOnEnable)
            Play();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Stop(clear: true);
    }

    protected override void OnFrame()
    {
        if (IsPlaying)
            EmitFor(Time.Delta);
        Move(Time.Delta);
    }

    void EmitFor(float seconds)
    {
        age += seconds;
        if (Emission)
        {
            owed += Rate * seconds;
            Emit((int)owed);
            owed -= (int)owed;
        }
        if (age < Duration)
            return;
        IsPlaying = IsLooping;
        if (!IsLooping)
            return;
        age %= Math.Max(Duration, 0.01f);
        if (Emission)
            Emit(Burst);
    }

    void Move(float seconds)
    {
        var kept = Math.Clamp(1 - Drag * seconds, 0, 1);
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
            {
                // Swap-remove: the last particle moves into this slot and is updated next.
                particle = particles[--count];
                i--;
                continue;
            }
            particle.Velocity = (particle.Velocity + Gravity * seconds) * kept;
            if (particle.Velocity.LengthSquared() > SpeedLimit * SpeedLimit)
                particle.Velocity = Vector3.Normalize(particle.Velocity) * SpeedLimit;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
        }
    }

    void Add()
    {
        if (count == particles.Length)
            Array.Resize(ref particles, Math.Max(16, count * 2));
        var (position, direction) = PickStart();
        if (IsWorldSpace)
            (position, direction) = (Transform.Point(position), Transform.Direction(direction));
        particles[count++] = new Particle
        {
            Position = position,
            Velocity = direction * Speed.Pick(),
            Lifetime = Math.Max(Lifetime.Pick(), 0.001f),
            Size = Size.Pick(),
            Rotation = Rotation.Pick(),
            Spin = Spin.Pick(),
            Frame = StartsAtRandomFrame ? Random.Shared.Next(Math.Max(Sheet.X * Sheet.Y, 1)) : 0,
            Color = StartColor,
        };
    }

    (Vector3 Position, Vector3 Direction) PickStart()
    {
        if (Shape == ParticleShape.Cone)
            return PickInCone();
        var outwards = PickDirection();
        var place = Shape switch
        {
            ParticleShape.Box => ShapeSize * new Vector3(PickSide(), PickSide(), PickSide()),
            ParticleShape.Sphere => outwards * (ShapeSize.X * Random.Shared.NextSingle()),
            _ => Vector3.Zero,
        };
        return (ShapeOffset + place, outwards);
    }

    (Vector3 Position, Vector3 Direction) PickInCone()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        var ring = new Vector3(cos, sin, 0) * MathF.Sqrt(Random.Shared.NextSingle());
        return (ShapeOffset + ring * ShapeSize.X, Vector3.Normalize(Vector3.UnitZ + ring * MathF.Tan(ConeAngle * Angles.ToRadians)));
    }

    static Vector3 PickDirection()
    {
        var height = PickSide();
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        var radius = MathF.Sqrt(1 - height * height);
        return new Vector3(cos * radius, height, sin * radius);
    }

    static float PickSide() => Random.Shared.NextSingle() * 2 - 1;
}
