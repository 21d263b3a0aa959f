/*
 * Emits and moves the particles, which fill the first count slots of the array in no lasting
 * order. OnFrame emits before it simulates, so new particles already move in the frame they
 * appear. Simulation doesn't depend on IsPlaying, so particles live on after emission stops, but
 * disabling the component clears them.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

public sealed partial class ParticleSystem
{
    struct Particle
    {
        /// <summary>
        /// In world space if IsWorldSpace was set at the spawn, otherwise in the object's space;
        /// gravity acts in the same space.
        /// </summary>
        public Vector3 Position, Velocity;
        public float Age, Lifetime, Size, Rotation, AngularVelocity;
        public int Frame;
        public Color Color;
    }

    Particle[] particles = [];
    int count;
    float age, pendingEmission;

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
        Simulate(Time.Delta);
    }

    void EmitFor(float seconds)
    {
        age += seconds;
        if (EmissionEnabled)
        {
            // The fraction is carried over, or low rates would never emit: 2.7 pending emits 2 and
            // keeps 0.7, while 10 per second at 60 frames adds about 0.17 a frame.
            pendingEmission += EmissionRate * Quality.ParticleDensity * seconds;
            Emit((int)pendingEmission);
            pendingEmission -= (int)pendingEmission;
        }
        if (age < DurationSeconds)
            return;
        IsPlaying = IsLooping;
        if (!IsLooping)
            return;
        // Keeps the overshoot, so cycles don't drift: age 1.25 with a duration of 1 becomes 0.25.
        // The minimum avoids a remainder by 0, which is NaN.
        age %= Math.Max(DurationSeconds, 0.01f);
        if (EmissionEnabled)
            Emit(BurstCount);
    }

    void Simulate(float seconds)
    {
        // The clamp keeps a long frame from reversing the velocity: a drag of 5 leaves half after
        // 0.1 s and nothing after 0.3 s.
        var dragFactor = Math.Clamp(1 - Drag * seconds, 0, 1);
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
            particle.Velocity = (particle.Velocity + Gravity * seconds) * dragFactor;
            if (particle.Velocity.LengthSquared() > MaxSpeed * MaxSpeed)
                particle.Velocity = Vector3.Normalize(particle.Velocity) * MaxSpeed;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.AngularVelocity * seconds;
        }
    }

    void Spawn()
    {
        // The minimum of 16 matters for an empty array, since doubling 0 would add no room.
        if (count == particles.Length)
            Array.Resize(ref particles, Math.Max(16, count * 2));
        var (position, direction) = SampleShape();
        if (IsWorldSpace)
            (position, direction) = (Transform.TransformPoint(position), Transform.TransformDirection(direction));
        // Age starts at 0, and the lower limit on Lifetime keeps the division in AddQuad valid.
        particles[count++] = new Particle
        {
            Position = position,
            Velocity = direction * Speed.PickRandom(),
            Lifetime = Math.Max(Lifetime.PickRandom(), 0.001f),
            Size = Size.PickRandom(),
            Rotation = Rotation.PickRandom(),
            AngularVelocity = AngularVelocity.PickRandom(),
            Frame = StartsAtRandomFrame ? Random.Shared.Next(Math.Max(SheetSize.X * SheetSize.Y, 1)) : 0,
            Color = StartColor,
        };
    }

    (Vector3 Position, Vector3 Direction) SampleShape()
    {
        if (Shape == ParticleShape.Cone)
            return SampleCone();
        var outwards = RandomDirection();
        // The sphere's radius is picked evenly, so particles crowd towards the centre: half of
        // them start within half the radius.
        var position = Shape switch
        {
            ParticleShape.Box => ShapeSize * new Vector3(RandomSigned(), RandomSigned(), RandomSigned()),
            ParticleShape.Sphere => outwards * (ShapeSize.X * Random.Shared.NextSingle()),
            _ => Vector3.Zero,
        };
        return (ShapeOffset + position, outwards);
    }

    (Vector3 Position, Vector3 Direction) SampleCone()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        // The square root spreads points evenly over the disc; without it they would crowd at the
        // centre.
        var ring = new Vector3(cos, sin, 0) * MathF.Sqrt(Random.Shared.NextSingle());
        // The same ring tilts the direction, so particles leave straight ahead at the centre and
        // at the full ConeAngle on the rim.
        return (ShapeOffset + ring * ShapeSize.X, Vector3.Normalize(Vector3.UnitZ + ring * MathF.Tan(ConeAngle * Angles.ToRadians)));
    }

    static Vector3 RandomDirection()
    {
        // An even height with the matching circle radius spreads directions evenly over the
        // sphere, without crowding at the poles.
        var height = RandomSigned();
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        var radius = MathF.Sqrt(1 - height * height);
        return new Vector3(cos * radius, height, sin * radius);
    }

    static float RandomSigned() => Random.Shared.NextSingle() * 2 - 1;
}
