/*
 * Registers a template for each particle burst under its path. RegisterBurst supplies what the
 * bursts share, namely the shrinking at the end and the delayed destruction, and a callback sets
 * the motion, size and shape of each kind.
 */
namespace Tamberlyn.Game;

/// <summary>Templates of the particle bursts for a hit, a death and a tamed creature. Each destroys itself.</summary>
static class PlayerParticles
{
    public const string HitPath = "Prefabs/Particle/HitPrefab";
    public const string DestroyPath = "Prefabs/Particle/DestroyPrefab";
    public const string TamedPath = "Prefabs/Particle/CreatureTamedPS";

    /// <summary>
    /// Longer than any particle here lives, at most 2 seconds in the tamed burst, so none is cut
    /// off.
    /// </summary>
    const float LifetimeSeconds = 3;

    public static void Register()
    {
        RegisterBurst(HitPath, "star", 18, static burst =>
        {
            (burst.Speed, burst.Size, burst.Lifetime, burst.Gravity) = (new(3, 5.5f), new(0.25f, 0.45f), new(0.4f, 0.7f), new(0, -5, 0));
            // The burst starts at the center of a body, which would hide a narrower one.
            (burst.ShapeSize, burst.Drag, burst.StartColor) = (new(0.5f), 3, new(1, 0.25f, 0.2f));
        });
        // Gravity points upwards here, so the smoke rises, while the stars of a hit fall.
        RegisterBurst(DestroyPath, "smoke", 24, static burst =>
        {
            (burst.Speed, burst.Size, burst.Lifetime, burst.Gravity) = (new(0.5f, 2), new(0.5f, 0.9f), new(0.6f, 1.2f), new(0, 1.5f, 0));
            (burst.ShapeSize, burst.ShapeOffset, burst.Drag) = (new(0.6f), new(0, 0.7f, 0), 2);
        });
        RegisterBurst(TamedPath, "heart", 8, static burst =>
        {
            (burst.Speed, burst.Size, burst.Lifetime, burst.Gravity) = (new(0.3f, 0.8f), new(0.3f, 0.45f), new(1.2f, 2), new(0, 0.6f, 0));
            (burst.ShapeSize, burst.Rotation) = (new(0.5f), 0);
        });
    }

    static void RegisterBurst(string path, string texture, int count, Action<ParticleSystem> configure) => Template.Register(path, () =>
    {
        var root = new SceneObject(Path.GetFileName(path));
        var burst = EffectTemplates.AddBurst(root, "Particle", texture, count);
        // Full size for the first 70% of a particle's life, then down to nothing. Set before
        // configure runs, so a burst can override it.
        burst.SizeOverLife = new((0, 1), (0.7f, 1), (1, 0));
        configure(burst);
        root.Add<DestroyWithDelay>().delay = LifetimeSeconds;
        return root;
    });
}
