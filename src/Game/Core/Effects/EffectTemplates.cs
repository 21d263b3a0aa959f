namespace Tamberlyn.Game;

/// <summary>Helpers for the templates of short-lived visual effects.</summary>
static class EffectTemplates
{
    const string SmokeTexture = "Textures/Effects/smoke";

    static readonly Dictionary<(string Shader, string Texture), Material> materials = [];

    public static SceneObject? Spawn(string path, Vector3 position) => Assets.Load<Template>(path)?.Instantiate(position, Quaternion.Identity);

    /// <summary>Adds a child that emits one burst of particles in all directions when it is enabled.</summary>
    /// <param name="texture">The name of a texture in Textures/Effects.</param>
    public static ParticleSystem AddBurst(SceneObject parent, string shader, string texture, int count)
    {
        var particles = new SceneObject(texture, parent.Transform).Add<ParticleSystem>();
        particles.SharedMaterial = GetMaterial(shader, $"Textures/Effects/{texture}");
        particles.SharedMaterial.SetKeyword("SOFT");
        particles.IsLooping = false;
        particles.EmissionRate = 0;
        particles.BurstCount = count;
        particles.Shape = ParticleShape.Sphere;
        particles.Rotation = new(0, 360);
        return particles;
    }

    /// <summary>A shared material. The texture is an asset path.</summary>
    public static Material GetMaterial(string shader, string texture)
    {
        if (materials.GetValueOrDefault((shader, texture)) is { } shared && shared.Exists() && shared.MainTexture.Exists())
            return shared;
        var mainTexture = Assets.Load<Texture2D>(texture);
        // Smoke is drawn large, so with sharp texels it would look like a pile of jagged discs.
        if (texture == SmokeTexture)
            mainTexture!.UsesPointFilter = false;
        return materials[(shader, texture)] = new Material(Shader.Find(shader)) { MainTexture = mainTexture };
    }
}
