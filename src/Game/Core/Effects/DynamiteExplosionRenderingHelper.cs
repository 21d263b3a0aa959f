namespace Tamberlyn.Game;

/// <summary>Scales the particles of an explosion to its radius. The effect can be played again after it has ended.</summary>
public sealed class DynamiteExplosionRenderingHelper : Component
{
    public ParticleSystem _shardsPs = null!;
    public ParticleSystem _blowPs = null!;

    /// <summary>Raised when the effect has ended and was hidden.</summary>
    public Action<DynamiteExplosionRenderingHelper>? Ended;

    float endTime;

    /// <summary>The radius to which the particles are scaled; 0 before the first use.</summary>
    public float Radius { get; private set; }

    /// <summary>Plays the effect and hides it after <paramref name="liveTime"/> seconds. The radius must not change between uses.</summary>
    public void Play(float radius, float liveTime)
    {
        if (Radius == 0)
            ScaleTo(radius);
        endTime = Time.Now + liveTime;
        _shardsPs.Play();
        _blowPs.Play();
    }

    protected override void OnFrame()
    {
        if (Time.Now < endTime)
            return;
        SceneObject.SetActive(false);
        Ended?.Invoke(this);
    }

    static FloatRange Scale(FloatRange range, float factor) => new(range.Min * factor, range.Max * factor);

    void ScaleTo(float radius)
    {
        Radius = radius;
        var root = MathF.Sqrt(radius);
        (_shardsPs.Speed, _shardsPs.Lifetime, _shardsPs.Size) = (Scale(_shardsPs.Speed, root), Scale(_shardsPs.Lifetime, root), Scale(_shardsPs.Size, root * 0.5f));
        _blowPs.MaxSpeed *= radius;
        _blowPs.Size = Scale(_blowPs.Size, radius * 0.5f);
    }
}
