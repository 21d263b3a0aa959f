/*
 * Builds the template of a wheel's ground effects and switches its two emitters. The factory in
 * RegisterTemplate creates the trail and the dust, both off, and stores them in the fields that
 * SetState needs.
 */
namespace Tamberlyn.Game;

/// <summary>The tire mark and the dust of one wheel.</summary>
public sealed class VehicleEffect : Component
{
    public const string TemplatePath = "Prefabs/Addons/Vehicle/TireEffect";

    TrailRenderer tireTrail = null!;
    ParticleSystem particles = null!;

    public static void RegisterTemplate() => Template.Register(TemplatePath, static () =>
    {
        var root = new SceneObject("TireEffect");
        var effect = root.Add<VehicleEffect>();
        var trail = effect.tireTrail = root.Add<TrailRenderer>();
        (trail.Emitting, trail.LifetimeSeconds, trail.MinPointDistance, trail.Width) = (false, 1.2f, 0.4f, new((0, 0.26f), (1, 0.26f)));
        (trail.StartColor, trail.EndColor) = (new(0.05f, 0.04f, 0.03f, 0.35f), new(0.05f, 0.04f, 0.03f, 0));
        // With a burst count of 0, dust comes only from the emission rate, once SetState has
        // enabled it. World space leaves the particles behind the moving wheel.
        var dust = effect.particles = EffectTemplates.AddBurst(root, "Particle", "smoke", count: 0);
        (dust.IsLooping, dust.IsWorldSpace, dust.EmissionEnabled, dust.EmissionRate) = (true, true, false, 16);
        (dust.ShapeSize, dust.Speed, dust.Gravity, dust.Lifetime, dust.Size) = (new(0.1f), new(0.2f, 0.8f), new(0, 2.5f, 0), new(0.35f, 0.6f), new(0.3f, 0.55f));
        // The dust grows while its alpha falls to 0, so it doesn't pop out of view when its
        // lifetime ends.
        dust.SizeOverLife = new((0, 0.6f), (1, 1.6f));
        dust.ColorOverLife = new((0, new(0.7f, 0.64f, 0.54f, 0.45f)), (1, new(0.7f, 0.64f, 0.54f, 0)));
        return root;
    });

    public void SetState(bool trail, bool ps)
    {
        // A trail is one ribbon, which would otherwise bridge the gap since the last mark.
        if (trail && !tireTrail.Emitting)
            tireTrail.Clear();
        (tireTrail.Emitting, particles.EmissionEnabled) = (trail, ps);
    }
}
