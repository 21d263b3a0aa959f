namespace Tamberlyn.Common;

/// <summary>Destroys its object after a delay, and optionally its particle system's material.</summary>
public sealed class DestroyWithDelay : Component
{
    /// <summary>Seconds.</summary>
    public float delay;
    public bool isDestroyMaterialToo = true;

    protected override void OnStart() => Destroy(SceneObject, delay);

    protected override void OnDestroy()
    {
        if (isDestroyMaterialToo && Get<ParticleSystem>() is { } renderer)
            Destroy(renderer.SharedMaterial);
    }
}
