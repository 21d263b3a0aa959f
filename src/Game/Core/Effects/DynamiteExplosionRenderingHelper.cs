namespace Tamberlyn.Game;

/// <summary>Scales the particles of an explosion to its radius.</summary>
public sealed class DynamiteExplosionRenderingHelper : Component
{
    public ParticleSystem _shardsPs = null!;
    public ParticleSystem _blowPs = null!;

    /// <summary>Plays the effect and destroys it after <paramref name="liveTime"/> seconds. Call it once.</summary>
    public void Play(float radius, float liveTime)
    {
        Destroy(SceneObject, liveTime);
        var root = MathF.Sqrt(radius);
        (_shardsPs.Speed, _shardsPs.Lifetime, _shardsPs.Size) = (Scale(_shardsPs.Speed, root), Scale(_shardsPs.Lifetime, root), Scale(_shardsPs.Size, root * 0.5f));
        _blowPs.MaxSpeed *= radius;
        _blowPs.Size = Scale(_blowPs.Size, radius * 0.5f);
        _shardsPs.Play();
        _blowPs.Play();
    }

    static FloatRange Scale(FloatRange range, float factor) => new(range.Min * factor, range.Max * factor);
}
