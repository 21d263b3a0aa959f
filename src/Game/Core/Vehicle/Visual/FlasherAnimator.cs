using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Runs the turn signal's lamps as a chasing light: one after another brightens and falls back.</summary>
public sealed class FlasherAnimator : Component
{
    const float _flashDuration = 0.2f;

    /// <summary>The alpha at the start and at the end of a flash.</summary>
    static readonly Vector2 _alphaInterval = new(0.15f, 1);

    Material[] _flareMaterials = [];
    Color[] _flareColors = [];
    Routine? _flasherRoutine;

    /// <param name="flares">The lamps, in flashing order.</param>
    /// <param name="colors">One for each lamp.</param>
    public void Init(MeshRenderer[] flares, Color[] colors)
    {
        (_flareMaterials, _flareColors) = (Array.ConvertAll(flares, static flare => flare.Material!), colors);
        Stop();
    }

    public void Run() => _flasherRoutine ??= StartRoutine(RunFlasher());

    public void Stop()
    {
        StopRoutine(_flasherRoutine);
        _flasherRoutine = null;
        foreach (var material in _flareMaterials)
            material.Color = Color.Clear;
    }

    IEnumerator RunFlasher()
    {
        for (var index = 0; _flareMaterials.Length > 0; index = (index + 1) % _flareMaterials.Length)
        {
            var (material, color) = (_flareMaterials[index], _flareColors[index]);
            for (var startTime = Time.Now; Time.Now <= startTime + _flashDuration;)
            {
                material.Color = color.WithAlpha(float.Lerp(_alphaInterval.X, _alphaInterval.Y, (Time.Now - startTime) / _flashDuration));
                yield return null;
            }
            material.Color = color.WithAlpha(_alphaInterval.X);
        }
    }
}
