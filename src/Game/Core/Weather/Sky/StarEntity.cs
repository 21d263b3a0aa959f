using System.Collections;

namespace Tamberlyn.Game;

/// <summary>A star that can twinkle, or fall with a trail and reappear.</summary>
public sealed class StarEntity : Component
{
    /// <summary>The frame rate that <see cref="_fallingSpeed"/> refers to.</summary>
    const float ReferenceFrameRate = 60;

    /// <summary>How much a twinkle enlarges the star's area.</summary>
    readonly float _flickerPhase = 3;

    /// <summary>Radians per second.</summary>
    readonly float _flickerSpeed = 9;

    // In seconds.
    readonly float _clickingTime = 2;
    readonly float _fallingTime = 0.9f;
    readonly float _reapperarDelay = 6;

    /// <summary>Distance per frame.</summary>
    readonly float _fallingSpeed = 1.5f;

    /// <summary>Max sideways drift, as a share of the speed.</summary>
    readonly float _fallingDeviation = 1.6f;

    Routine? _flickerRoutine, _fallRoutine;

    /// <summary>Local, because the sky moves with the player during a fall.</summary>
    Vector3 _cachedPosition;
    Vector3 _cachedScale;
    MeshRenderer _renderer = null!;
    ParticleSystem _system = null!;

    /// <summary>True during a twinkle or fall.</summary>
    public bool IsBusy { get; private set; }

    public void StartFlicker()
    {
        IsBusy = true;
        _flickerRoutine = StartRoutine(Flicker());
    }

    public void StartFalling()
    {
        IsBusy = true;
        _fallRoutine = StartRoutine(Fall());
    }

    public void EndFlicker()
    {
        Transform.LocalScale = _cachedScale;
        StopRoutine(_flickerRoutine);
        IsBusy = false;
    }

    public void EndFalling()
    {
        Transform.LocalPosition = _cachedPosition;
        _renderer.Enabled = true;
        _system.Stop();
        StopRoutine(_fallRoutine);
        IsBusy = false;
    }

    public void SetAlpha(float value) => RenderUtil.SetAlphaLit(_renderer, value);

    public void SetMaterial(Material material) => _renderer.SharedMaterial = material;

    protected override void OnCreate()
    {
        (_cachedPosition, _cachedScale) = (Transform.LocalPosition, Transform.LocalScale);
        _renderer = Get<MeshRenderer>()!;
        _system = SceneObject.GetAllInChildren<ParticleSystem>(includeInactive: true).First();
    }

    IEnumerator Flicker()
    {
        for (var elapsed = 0f; elapsed < _clickingTime; elapsed += Time.Delta)
        {
            Transform.LocalScale = _cachedScale * MathF.Sqrt(_flickerPhase * (MathF.Sin(elapsed * _flickerSpeed) + 1) * 0.5f + 1);
            yield return null;
        }
        EndFlicker();
    }

    IEnumerator Fall()
    {
        _system.Play();
        var drift = new FloatRange(-_fallingDeviation, _fallingDeviation).PickRandom();
        for (var elapsed = 0f; elapsed < _fallingTime; elapsed += Time.Delta)
        {
            Transform.Position += (Transform.Right * drift - Transform.Up) * (_fallingSpeed * ReferenceFrameRate * Time.Delta);
            yield return null;
        }
        _system.Stop();
        _renderer.Enabled = false;
        yield return Wait.Seconds(_reapperarDelay);
        EndFalling();
    }
}
