namespace Tamberlyn.Game;

/// <summary>
/// How an ammunition item looks and sounds as a projectile. It sits on an inactive child of the item's model, which is also the
/// burst that is shown at the impact.
/// </summary>
public sealed class HitEffect : Component
{
    /// <summary>The "hitEffect" of an item definition.</summary>
    public sealed class Settings
    {
        /// <summary>The projectile ends at anything that it can't damage.</summary>
        public bool hideOnImpact;

        /// <summary>The projectile leaves its item where it lands, if the item has a drop.</summary>
        public bool spawnLootOnImpact;
        public Vector3 inHandPrefabOverride;
        public AudioClip[] hitEffects = [];
        public Color trailOverride = Color.White;

        // The local transform of the model in flight.
        public Vector3 positionOverride;
        public Vector3 scaleOverride = Vector3.One;
        public Vector3 rotationOverride;

        /// <summary>The texture of the burst, in Textures/Effects, and the number and size of its particles.</summary>
        public string burst = "spark";
        public int burstCount = 12;
        public float burstSize = 0.15f;
    }

    public Settings settings = new();
    public Transform visualRoot = null!;

    public AudioClip? EffectSound => settings.hitEffects is { Length: > 0 } clips ? clips[Random.Shared.Next(clips.Length)] : null;

    public Color Color => settings.trailOverride;

    /// <summary>Returns a template of the model with the effect added.</summary>
    public static Template AddTo(Template model, Settings settings) => new(model.Name, () =>
    {
        var root = model.Instantiate();
        var effect = new SceneObject(nameof(HitEffect), root.Transform);
        effect.SetActive(false);
        var burst = EffectTemplates.AddBurst(effect, "ParticleGlow", settings.burst, settings.burstCount);
        (burst.Speed, burst.Size, burst.Lifetime, burst.Drag) = (new(1, 5), new(settings.burstSize, settings.burstSize * 2), new(0.25f, 0.6f), 4);
        (burst.StartColor, burst.SizeOverLife) = (settings.trailOverride, new((0, 1), (1, 0)));
        var component = effect.Add<HitEffect>();
        (component.settings, component.visualRoot) = (settings, root.Transform);
        return root;
    });

    public void ApplyOverrides() =>
        (visualRoot.LocalPosition, visualRoot.LocalScale, visualRoot.LocalEuler) = (settings.positionOverride, settings.scaleOverride, settings.rotationOverride);
}
