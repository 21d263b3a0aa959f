/*
 * Switches two groups of lamps on and off and animates their brightness with at most one running
 * routine. ShowAlarms and ShowStopSignals compare the request with the stored flags, then go
 * through Show, which replaces the routine and sets both holders. Init must come first, since Show
 * uses the holders and the routines use the materials.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Pulses the front and rear lamps as an alarm, or the rear lamps alone as stop signals. The alarm has priority.</summary>
public sealed class AlarmsAnimator : Component
{
    /// <summary>The pulse has a period of 2π times this, in seconds.</summary>
    const float _flashDuration = 0.25f;

    static readonly Color _alarmsColor = new(1, 0.18f, 0.02f);
    static readonly Color _stopSignalsColor = new(1, 0.05f, 0.02f);
    static readonly Vector2 _alphaInterval = new(0.2f, 0.8f);

    SceneObject _forwardHolder = null!, _backHolder = null!;
    Material[] _forwardMaterials = [], _backMaterials = [];
    bool _alarmsShown, _stopSignalsShown;
    Routine? pulse;

    public void Init(SceneObject forwardHolder, MeshRenderer[] forwardLights, SceneObject backHolder, MeshRenderer[] backLights)
    {
        (_forwardHolder, _backHolder) = (forwardHolder, backHolder);
        _forwardMaterials = Array.ConvertAll(forwardLights, static lamp => lamp.Material!);
        _backMaterials = Array.ConvertAll(backLights, static lamp => lamp.Material!);
    }

    public void ShowAlarms(bool value)
    {
        // An unchanged value returns early, so repeated calls don't restart the pulse. A change
        // also clears the stop signal flag, so stop signals that an alarm interrupted return only
        // when they are requested again afterwards.
        if (value == _alarmsShown)
            return;
        (_alarmsShown, _stopSignalsShown) = (value, false);
        Show(front: value, back: value, value ? RunAlarms() : null);
    }

    public void ShowStopSignals(bool value)
    {
        if (_alarmsShown || value == _stopSignalsShown)
            return;
        _stopSignalsShown = value;
        Show(front: false, back: value, value ? RunStopSignals() : null);
    }

    static IEnumerator Pulse(Material[] materials, Color color)
    {
        for (var startTime = Time.Now; ;)
        {
            // The sine is mapped from -1..1 to 0..1 and then to the alpha interval: a pulse starts
            // at 0.5, peaks at 0.8 after about 0.39 seconds and falls to 0.2.
            var alpha = float.Lerp(_alphaInterval.X, _alphaInterval.Y, MathF.Sin((Time.Now - startTime) / _flashDuration) * 0.5f + 0.5f);
            foreach (var material in materials)
                material.Color = color.WithAlpha(alpha);
            yield return null;
        }
    }

    IEnumerator RunAlarms() => Pulse([.. _forwardMaterials, .. _backMaterials], _alarmsColor);

    IEnumerator RunStopSignals() => Pulse(_backMaterials, _stopSignalsColor);

    void Show(bool front, bool back, IEnumerator? routine)
    {
        // The old pulse must end first, or two routines would write different colors to the rear
        // lamps.
        StopRoutine(pulse);
        _forwardHolder.SetActive(front);
        _backHolder.SetActive(back);
        pulse = routine is null ? null : StartRoutine(routine);
    }
}
