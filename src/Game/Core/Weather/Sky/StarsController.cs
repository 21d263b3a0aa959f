using System.Collections;

namespace Tamberlyn.Game;

/// <summary>At night, makes one of the individual stars twinkle or fall now and then.</summary>
public sealed partial class StarsController : Component
{
    internal StarEntity[] _stars = [];

    /// <summary>Stars are active only while their alpha is at least this.</summary>
    internal float _alphaThreshold = 0.9f;

    /// <summary>The share of activities that are twinkles; the rest are falls.</summary>
    internal float _flickerFallBalance = 0.7f;

    /// <summary>Min and max seconds between two activities.</summary>
    internal Vector2 _activationCooldown = new(0.5f, 2);

    float _alpha;

    public void SetAlpha(float value)
    {
        _alpha = value;
        foreach (var star in _stars)
            star.SetAlpha(value);
    }

    public void SetMaterial(Material material)
    {
        foreach (var star in _stars)
            star.SetMaterial(material);
        SetAlpha(_alpha);
    }

    // Not OnStart: the routine stops whenever the sky switches the stars off.
    protected override void OnEnable() => StartRoutine(RunActivities());

    protected override void OnPhysicsStep() => SetAlpha(LightDayNight.Instance?.starsAlpha ?? 0);

    IEnumerator RunActivities()
    {
        while (true)
        {
            yield return Wait.Seconds(new FloatRange(_activationCooldown.X, _activationCooldown.Y).PickRandom());
            if (_alpha < _alphaThreshold || PickFreeStar() is not { } star)
                continue;
            if (_flickerFallBalance * 100 > Random.Shared.Next(100))
                star.StartFlicker();
            else
                star.StartFalling();
        }
    }

    StarEntity? PickFreeStar()
    {
        for (var tries = _stars.Length / 2 + 2; tries > 0 && _stars.Length > 0; tries--)
            if (_stars[Random.Shared.Next(_stars.Length)] is { IsBusy: false } star)
                return star;
        return null;
    }
}
