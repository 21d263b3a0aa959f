namespace Tamberlyn.Game;

/// <summary>Particle bursts for breaking a block, hitting a block and eating. Each particle shows a piece of the block's or item's texture.</summary>
static class BurstTemplates
{
    public const string Break = "Prefabs/Particle/ParticlesPrefab";
    public const string Small = "Prefabs/Particle/ParticlesSmallPrefab";
    public const string Eat = "Prefabs/Particle/ParticlesEatPrefab";

    public static void Register()
    {
        Register(Break, bits =>
        {
            bits.Burst = 36;
            bits.Shape = ParticleShape.Box;
            bits.ShapeSize = new Vector3(0.4f);
            bits.Speed = new(0.6f, 2.4f);
            bits.Size = new(0.07f, 0.16f);
            bits.Lifetime = new(0.5f, 1);
        });
        Register(Small, bits =>
        {
            bits.Burst = 6;
            bits.Shape = ParticleShape.Sphere;
            bits.ShapeSize = new Vector3(0.1f);
            bits.Speed = new(0.8f, 1.8f);
            bits.Size = new(0.06f, 0.1f);
            bits.Lifetime = new(0.25f, 0.5f);
        });
        Register(Eat, bits =>
        {
            bits.Burst = 8;
            bits.Shape = ParticleShape.Sphere;
            bits.ShapeSize = new Vector3(0.06f);
            bits.Speed = new(0.3f, 0.9f);
            bits.Size = new(0.025f, 0.05f);
            bits.Lifetime = new(0.3f, 0.6f);
        });
    }

    static void Register(string path, Action<ParticleSystem> prepare) => Template.Register(path, () =>
    {
        var burst = new SceneObject();
        var bits = burst.Add<ParticleSystem>();
        bits.SharedMaterial = new Material(Shader.Find("ParticleSolid"));
        bits.PlayOnEnable = false;
        bits.IsLooping = false;
        bits.Rate = 0;
        bits.Sheet = new(4, 4);
        bits.StartsAtRandomFrame = true;
        bits.Gravity = new Vector3(0, -10, 0);
        bits.SizeOverLife = new((0, 1), (0.7f, 1), (1, 0));
        prepare(bits);
        burst.Add<DestroyWithDelay>().delay = bits.Lifetime.Max;
        return burst;
    });
}
