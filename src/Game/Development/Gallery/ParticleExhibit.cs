namespace Tamberlyn.Game;

/// <summary>A campfire with smoke, and repeated bursts of brick debris.</summary>
static class ParticleExhibit
{
    public static void Build(Vector3 place)
    {
        var dot = MakeDot();
        AddFire(place, new Material(Shader.Find("ParticleGlow")) { MainTexture = dot });
        AddSmoke(place + Vector3.UnitY, new Material(Shader.Find("Particle")) { MainTexture = dot });
        AddSplinters(place + new Vector3(2, 0.5f, 0), new Material(Shader.Find("ParticleSolid")) { MainTexture = Texture2D.Find("Textures/Blocks/brickRed") });
    }

    static void AddFire(Vector3 place, Material material)
    {
        var fire = Make("Fire", place, material);
        fire.Rate = 60;
        fire.Lifetime = new(0.5f, 1.1f);
        fire.Speed = new(0.8f, 1.6f);
        fire.ShapeSize = new Vector3(0.25f);
        fire.ConeAngle = 8;
        fire.Size = new(0.35f, 0.6f);
        fire.SizeOverLife = new((0, 0.6f), (0.3f, 1), (1, 0.1f));
        fire.ColorOverLife = new((0, new(1, 0.8f, 0.35f, 0.7f)), (0.5f, new(1, 0.4f, 0.1f, 0.5f)), (1, new(0.6f, 0.1f, 0, 0)));
    }

    static void AddSmoke(Vector3 place, Material material)
    {
        var smoke = Make("Smoke", place, material);
        smoke.Rate = 8;
        smoke.Lifetime = new(2, 3);
        smoke.Speed = 0.9f;
        smoke.ConeAngle = 10;
        smoke.Size = new(0.5f, 0.8f);
        smoke.SizeOverLife = new((0, 0.5f), (1, 2));
        smoke.Spin = new(-40, 40);
        smoke.ColorOverLife = new((0, new(0.45f, 0.45f, 0.48f, 0)), (0.2f, new(0.5f, 0.5f, 0.53f, 0.35f)), (1, new(0.7f, 0.7f, 0.72f, 0)));
    }

    static void AddSplinters(Vector3 place, Material material)
    {
        var splinters = Make("Splinters", place, material);
        splinters.Rate = 0;
        splinters.Burst = 30;
        splinters.Duration = 1.2f;
        splinters.Lifetime = new(0.5f, 0.9f);
        splinters.Shape = ParticleShape.Box;
        splinters.ShapeSize = new Vector3(0.4f);
        splinters.Speed = new(1, 3);
        splinters.Gravity = new Vector3(0, -12, 0);
        splinters.Size = new(0.08f, 0.2f);
        // Each particle shows a random tile of the brick texture.
        splinters.Sheet = new(4, 4);
        splinters.StartsAtRandomFrame = true;
    }

    static ParticleSystem Make(string name, Vector3 place, Material material)
    {
        var holder = new SceneObject(name);
        holder.Transform.Place(place, Angles.Look(Vector3.UnitY, Vector3.UnitZ));
        var particles = holder.Add<ParticleSystem>();
        particles.SharedMaterial = material;
        return particles;
    }

    static Texture2D MakeDot()
    {
        const int size = 32;
        var dot = new Texture2D(size, size) { Name = "Dot", IsPoint = false, Wrap = TextureWrap.Clamp };
        for (var x = 0; x < size; x++)
            for (var y = 0; y < size; y++)
            {
                var strength = Math.Clamp(1 - Vector2.Distance(new(x, y), new((size - 1) / 2f)) / (size / 2f), 0, 1);
                dot[x, y] = Color.White.WithAlpha(strength * strength * (3 - 2 * strength));
            }
        return dot;
    }
}
