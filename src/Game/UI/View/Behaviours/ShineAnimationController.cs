using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Sweeps a highlight across a button at random intervals.</summary>
public sealed class ShineAnimationController : Component
{
    public RectTransform _rectTransform = null!;
    public Vector2 _startPosition = new(-260, 260);
    public Vector2 _endPosition = new(260, -260);

    /// <summary>Seconds for one sweep.</summary>
    public float _animationTime = 1.5f;
    public float _restartAnimationTimeMin = 3;
    public float _restartAnimationTimeMax = 5;

    /// <summary>Adds a shine that fills the parent and sweeps while its object is active.</summary>
    public static ShineAnimationController AddTo(Transform parent)
    {
        const float BorderWidth = 6;
        var area = Ui.Rect(parent, "Shine").Fill(BorderWidth);
        area.SceneObject.Add<Mask>();
        area.SceneObject.SetActive(false);
        var bar = Ui.Image(area, null, Color.White.WithAlpha(0.35f));
        bar.Rect.Pin(new(0.5f), Vector2.Zero, new(36, 400));
        bar.Rect.LocalEuler = new(0, 0, -45);
        var shine = area.SceneObject.Add<ShineAnimationController>();
        shine._rectTransform = bar.Rect;
        return shine;
    }

    protected override void OnEnable()
    {
        _rectTransform.AnchoredPosition = _startPosition;
        StopAllRoutines();
        StartRoutine(Shine());
    }

    IEnumerator Shine()
    {
        while (true)
        {
            for (var remaining = _animationTime; remaining > 0;)
            {
                remaining -= Time.UnscaledDelta;
                _rectTransform.AnchoredPosition = Vector2.Lerp(_endPosition, _startPosition, Math.Clamp(remaining / _animationTime, 0, 1));
                yield return null;
            }
            yield return Wait.UnscaledSeconds(float.Lerp(_restartAnimationTimeMin, _restartAnimationTimeMax, Random.Shared.NextSingle()));
        }
    }
}
