namespace Tamberlyn.Game;

/// <summary>Removes its object after a while, with the material that was made for its particles.</summary>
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
