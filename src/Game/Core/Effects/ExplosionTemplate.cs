/*
 * Plays explosions with effects that are reused. Spawn ignores a request close in place and time
 * to a recent one, then takes an ended effect from the pool or instantiates the template that
 * Register put under Path, and plays it. When its time is up, the helper hides the effect and
 * calls Release, which puts it back into the pool.
 */
namespace Tamberlyn.Game;

/// <summary>The explosion effect: a flash, a fireball, sparks, flying debris and smoke that lingers.</summary>
static class ExplosionTemplate
{
    public const string Path = "Prefabs/Particle/Explosion2PS";

    /// <summary>
    /// Smoke lives up to 3 seconds, so a shorter time would cut it off before it has faded.
    /// </summary>
    const float LiveSeconds = 3;
    const int MaxPooledEffects = 128;

    /// <summary>Explosions closer than this, in blocks and in seconds, share one effect. In a chain they would only cover each other.</summary>
    const float MergeDistance = 3, MergeSeconds = 0.25f;

    static readonly List<(Vector3 Position, float Time)> recent = [];

    /// <summary>Effects that have ended. A chain of explosions would otherwise create hundreds of particle systems within seconds.</summary>
    static readonly Stack<DynamiteExplosionRenderingHelper> pool = [];

    /// <summary>
    /// These collections are static and outlive a world, so the next one would otherwise begin with
    /// old positions and effects.
    /// </summary>
    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        recent.Clear();
        pool.Clear();
    };

    public static void Register() => Template.Register(Path, Build);

    public static void Spawn(Vector3 position, float radius)
    {
        // The absolute difference also drops entries whose time lies ahead of the clock; they
        // would otherwise go on suppressing explosions.
        recent.RemoveAll(static other => Math.Abs(Time.Now - other.Time) > MergeSeconds);
        // A skipped request is not recorded, so it doesn't prolong the pause: after one at 0 s, a
        // neighbor at 0.2 s is skipped, but one at 0.3 s plays.
        if (recent.Exists(other => Vector3.Distance(other.Position, position) < MergeDistance))
            return;
        recent.Add((position, Time.Now));
        // Scaling multiplies the particle ranges in place and happens once, so a pooled effect of
        // another radius is replaced, not rescaled.
        if (!pool.TryPop(out var effect) || effect.Radius != radius)
        {
            EngineObject.Destroy(effect?.SceneObject);
            effect = EffectTemplates.Spawn(Path, position)!.Get<DynamiteExplosionRenderingHelper>()!;
            effect.Ended = Release;
        }
        effect.Transform.Position = position;
        // Activation restarts smoke, sparks and flash, so the position is set before it. Debris
        // and fireball wait for Play.
        effect.SceneObject.SetActive(true);
        effect.Play(radius, LiveSeconds);
    }

    static void Release(DynamiteExplosionRenderingHelper effect)
    {
        // The limit counts effects that wait here, not those still playing.
        if (pool.Count < MaxPooledEffects)
            pool.Push(effect);
        else
            EngineObject.Destroy(effect.SceneObject);
    }

    static SceneObject Build()
    {
        var root = new SceneObject("Explosion");

        var smoke = EffectTemplates.AddBurst(root, "Particle", "smoke", 22);
        (smoke.ShapeSize, smoke.Speed, smoke.Drag, smoke.Gravity) = (new(1.5f), new(3, 9), 3, new(0, 4, 0));
        (smoke.Size, smoke.Lifetime, smoke.AngularVelocity) = (new(2.2f, 3.6f), new(1.6f, 3), new(-30, 30));
        smoke.SizeOverLife = new((0, 0.5f), (0.2f, 1), (1, 1.5f));
        smoke.ColorOverLife = new((0, new(0.9f, 0.4f, 0.1f, 0.6f)), (0.2f, new(0.55f, 0.5f, 0.46f)), (0.6f, new(0.9f, 0.88f, 0.85f, 0.7f)), (1, new(1, 1, 1, 0)));

        // At radius 4, the speed and lifetime of debris double, while its size stays the same, as
        // its factor is 2 · 0.5.
        var debris = EffectTemplates.AddBurst(root, "ParticleSolid", "dust", 50);
        (debris.ShapeSize, debris.Speed, debris.Gravity) = (new(1.5f), new(3, 7.5f), new(0, -18, 0));
        (debris.Size, debris.Lifetime, debris.AngularVelocity) = (new(0.2f, 0.5f), new(0.4f, 0.8f), new(-400, 400));
        debris.StartColor = new(0.3f, 0.22f, 0.15f);

        // At radius 4, the speed limit grows from 4 to 16 and the size doubles. Smoke, sparks and
        // flash look the same at every radius.
        var fireball = EffectTemplates.AddBurst(root, "ParticleGlow", "smoke", 26);
        (fireball.ShapeSize, fireball.Speed, fireball.Drag, fireball.Gravity) = (new(1), new(5, 15), 5, new(0, 6, 0));
        (fireball.Size, fireball.Lifetime, fireball.MaxSpeed) = (new(1, 1.7f), new(0.45f, 0.9f), 4);
        fireball.SizeOverLife = new((0, 0.5f), (0.25f, 1), (1, 1.1f));
        fireball.ColorOverLife = new((0, new(1, 0.85f, 0.45f)), (0.3f, new(1, 0.45f, 0.08f, 0.85f)), (1, new(0.6f, 0.08f, 0, 0)));

        var sparks = EffectTemplates.AddBurst(root, "ParticleGlow", "spark", 60);
        (sparks.Speed, sparks.Drag, sparks.Gravity) = (new(10, 24), 2, new(0, -10, 0));
        (sparks.Size, sparks.Lifetime) = (new(0.25f, 0.5f), new(0.6f, 1.4f));
        sparks.ColorOverLife = new((0, new(1, 0.95f, 0.7f)), (0.6f, new(1, 0.55f, 0.1f)), (1, new(1, 0.2f, 0, 0)));

        var flash = EffectTemplates.AddBurst(root, "ParticleGlow", "smoke", 2);
        (flash.Speed, flash.Size, flash.Lifetime) = (0, 10, 0.18f);
        flash.ColorOverLife = new((0, new(1, 0.95f, 0.8f)), (1, new(1, 0.7f, 0.3f, 0)));

        // Debris and fireball are set up for radius 1, and start once they have been scaled.
        debris.PlayOnEnable = fireball.PlayOnEnable = false;
        var helper = root.Add<DynamiteExplosionRenderingHelper>();
        (helper._shardsPs, helper._blowPs) = (debris, fireball);
        return root;
    }
}
