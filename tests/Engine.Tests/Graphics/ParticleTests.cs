using System.Numerics;

namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class ParticleTests : EngineTest
{
    [Fact]
    public void A_single_burst_falls_and_expires()
    {
        var particles = new SceneObject("Burst").Add<ParticleSystem>();
        (particles.EmissionRate, particles.IsLooping, particles.Lifetime, particles.Speed) = (0, false, 0.5f, 0);
        (particles.BurstCount, particles.DurationSeconds, particles.Gravity) = (20, 0.1f, new Vector3(0, -10, 0));
        particles.Play();
        RunFrames(12);
        Assert.Equal(20, particles.ParticleCount);
        Assert.True(particles.Bounds.Max.Y < 0);
        Assert.False(particles.IsPlaying);
        RunFrames(30);
        Assert.Equal(0, particles.ParticleCount);
    }

    [Fact]
    public void A_trail_follows_its_object_and_fades_where_it_was()
    {
        var trail = new SceneObject("Trail").Add<TrailRenderer>();
        trail.LifetimeSeconds = 0.2f;
        for (var i = 0; i < 30; i++)
        {
            trail.Transform.Position += Vector3.UnitX * 0.5f;
            RunFrames();
        }
        Assert.Equal(15, trail.Bounds.Max.X, 3);
        Assert.InRange(trail.Bounds.Min.X, 8, 10);
    }
}
