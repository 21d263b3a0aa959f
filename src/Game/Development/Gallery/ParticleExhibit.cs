/*
 * Sets up three particle systems that then run without further code. Each goes through
 * CreateEmitter, which places it and assigns its material, and then gets its own numbers. Fire and
 * smoke share one soft dot that is computed here, while the debris uses a block texture.
 */
namespace Tamberlyn.Game;

/// <summary>A campfire with smoke, and repeated bursts of brick debris.</summary>
static class ParticleExhibit
{
    public static void Build(Vector3 position)
    {
        var dot = CreateDotTexture();
        AddFire(position, new Material(Shader.Find("ParticleGlow")) { MainTexture = dot });
        AddSmoke(position + Vector3.UnitY, new Material(Shader.Find("Particle")) { MainTexture = dot });
        AddDebris(position + new Vector3(2, 0.5f, 0), new Material(Shader.Find("ParticleSolid")) { MainTexture = Texture2D.Find("Textures/Blocks/brickRed") });
    }

    static void AddFire(Vector3 position, Material material)
    {
        var fire = CreateEmitter("Fire", position, material);
        // At 60 a second and at most 1.1 seconds of life, up to about 66 flames exist at once.
        fire.EmissionRate = 60;
        fire.Lifetime = new(0.5f, 1.1f);
        fire.Speed = new(0.8f, 1.6f);
        fire.ShapeSize = new Vector3(0.25f);
        fire.ConeAngle = 8;
        fire.Size = new(0.35f, 0.6f);
        fire.SizeOverLife = new((0, 0.6f), (0.3f, 1), (1, 0.1f));
        // Alpha reaches zero at the end of life, so flames fade out and don't vanish suddenly.
        fire.ColorOverLife = new((0, new(1, 0.8f, 0.35f, 0.7f)), (0.5f, new(1, 0.4f, 0.1f, 0.5f)), (1, new(0.6f, 0.1f, 0, 0)));
    }

    static void AddSmoke(Vector3 position, Material material)
    {
        var smoke = CreateEmitter("Smoke", position, material);
        smoke.EmissionRate = 8;
        smoke.Lifetime = new(2, 3);
        smoke.Speed = 0.9f;
        smoke.ConeAngle = 10;
        smoke.Size = new(0.5f, 0.8f);
        smoke.SizeOverLife = new((0, 0.5f), (1, 2));
        smoke.AngularVelocity = new(-40, 40);
        // Smoke starts invisible, is densest at a fifth of its life and fades again, which hides
        // where it appears above the flames.
        smoke.ColorOverLife = new((0, new(0.45f, 0.45f, 0.48f, 0)), (0.2f, new(0.5f, 0.5f, 0.53f, 0.35f)), (1, new(0.7f, 0.7f, 0.72f, 0)));
    }

    static void AddDebris(Vector3 position, Material material)
    {
        var debris = CreateEmitter("Splinters", position, material);
        // There is no steady stream, only bursts of 30. The duration of 1.2 seconds exceeds the
        // longest life of 0.9, so one burst is gone before the next.
        debris.EmissionRate = 0;
        debris.BurstCount = 30;
        debris.DurationSeconds = 1.2f;
        debris.Lifetime = new(0.5f, 0.9f);
        debris.Shape = ParticleShape.Box;
        debris.ShapeSize = new Vector3(0.4f);
        debris.Speed = new(1, 3);
        debris.Gravity = new Vector3(0, -12, 0);
        debris.Size = new(0.08f, 0.2f);
        // Each particle shows a random tile of the brick texture.
        debris.SheetSize = new(4, 4);
        debris.StartsAtRandomFrame = true;
    }

    static ParticleSystem CreateEmitter(string name, Vector3 position, Material material)
    {
        var holder = new SceneObject(name);
        // Turns the forward axis upward. The second direction is Z because it must not be parallel
        // to the first.
        holder.Transform.SetPositionAndRotation(position, Angles.LookRotation(Vector3.UnitY, Vector3.UnitZ));
        var particles = holder.Add<ParticleSystem>();
        particles.SharedMaterial = material;
        return particles;
    }

    static Texture2D CreateDotTexture()
    {
        const int size = 32;
        // Smooth filtering suits the soft edge, and clamping keeps opposite edges from blending
        // into each other.
        var dot = new Texture2D(size, size) { Name = "Dot", UsesPointFilter = false, Wrap = TextureWrap.Clamp };
        for (var x = 0; x < size; x++)
            for (var y = 0; y < size; y++)
            {
                // Falls from the center at 15.5 to zero at a distance of 16. Pixel (15, 15) gets
                // about 0.96, and the corners lie farther out and are clamped to 0.
                var strength = Math.Clamp(1 - Vector2.Distance(new(x, y), new((size - 1) / 2f)) / (size / 2f), 0, 1);
                // The curve is flat at both ends, so the dot has no visible rim: 0.5 stays 0.5,
                // but 0.25 drops to 0.16.
                dot[x, y] = Color.White.WithAlpha(strength * strength * (3 - 2 * strength));
            }
        return dot;
    }
}
