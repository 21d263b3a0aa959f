/*
 * Registers three one-shot particle bursts under their prefab paths, so that other code can refer
 * to them by path. The public Register passes each burst's count, shape, speed, size and lifetime
 * to the private overload, whose factory builds an object with the common settings and then
 * applies those values. Each object also gets a delayed removal that matches its particles.
 */
namespace Tamberlyn.Game;

/// <summary>Particle bursts for breaking a block, hitting a block and eating. Debris shows a piece of the block's or item's texture.</summary>
static class BurstTemplates
{
    public const string Break = "Prefabs/Particle/ParticlesPrefab";
    public const string Small = "Prefabs/Particle/ParticlesSmallPrefab";
    public const string Eat = "Prefabs/Particle/ParticlesEatPrefab";

    public static void Register()
    {
        Register(Break, particles =>
        {
            particles.BurstCount = 36;
            particles.Shape = ParticleShape.Box;
            particles.ShapeSize = new Vector3(0.4f);
            particles.Speed = new(0.6f, 2.4f);
            particles.Size = new(0.07f, 0.16f);
            particles.Lifetime = new(0.5f, 1);
        });
        Register(Small, particles =>
        {
            particles.BurstCount = 6;
            particles.Shape = ParticleShape.Sphere;
            particles.ShapeSize = new Vector3(0.1f);
            particles.Speed = new(0.8f, 1.8f);
            particles.Size = new(0.06f, 0.1f);
            particles.Lifetime = new(0.25f, 0.5f);
        });
        Register(Eat, particles =>
        {
            particles.BurstCount = 8;
            particles.Shape = ParticleShape.Sphere;
            particles.ShapeSize = new Vector3(0.06f);
            particles.Speed = new(0.3f, 0.9f);
            particles.Size = new(0.025f, 0.05f);
            particles.Lifetime = new(0.3f, 0.6f);
        });
    }

    static void Register(string path, Action<ParticleSystem> configure) => Template.Register(path, () =>
    {
        var burst = new SceneObject();
        var particles = burst.Add<ParticleSystem>();
        particles.SharedMaterial = new Material(Shader.Find("ParticleSolid"));
        particles.PlayOnEnable = false;
        particles.IsLooping = false;
        particles.EmissionRate = 0;
        // The texture is cut into 4 x 4 = 16 tiles, and the random start frame gives particles
        // different ones.
        particles.SheetSize = new(4, 4);
        particles.StartsAtRandomFrame = true;
        particles.Gravity = new Vector3(0, -10, 0);
        // A particle keeps its full size for 70% of its life, then shrinks to nothing at the end.
        particles.SizeOverLife = new((0, 1), (0.7f, 1), (1, 0));
        configure(particles);
        // Read after configure, which sets the lifetime; the longest possible life decides, so
        // Break gets 1 second and Small 0.5.
        burst.Add<DestroyWithDelay>().delay = particles.Lifetime.Max;
        return burst;
    });
}
