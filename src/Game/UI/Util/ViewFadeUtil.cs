using System.Collections;

namespace Tamberlyn.Game;

/// <summary>
/// Fades and scales a view in or out over 0.1 seconds. The view needs a <see cref="CanvasGroup"/> on its root;
/// without one, the callback runs immediately.
/// </summary>
public static partial class ViewFadeUtil
{
    const float FADE_DURATION = 0.1f;
    const float SCALE_MIN = 0.5f;
    static readonly Wait wait = Wait.UnscaledSeconds(0.01f);

    public static bool isDebug;

    public static void FadeShow(Component owner, Action? action = null) => Start(owner, show: true, action);

    /// <summary>Leaves the view active; deactivate it in the callback.</summary>
    public static void FadeHide(Component owner, Action? action = null) => Start(owner, show: false, action);

    public static IEnumerator FadeRoutine(SceneObject view, bool show, Action? action)
    {
        Log.D(isDebug, "", "FadeUtil");
        if (view.Get<CanvasGroup>() is not { } group || view.Transform is not RectTransform rect)
        {
            action?.Invoke();
            yield break;
        }
        var start = Time.UnscaledNowExact;
        while (Time.UnscaledNowExact - start < FADE_DURATION)
        {
            var progress = (float)(Time.UnscaledNowExact - start) / FADE_DURATION;
            Apply(progress * progress * (3 - 2 * progress));
            yield return wait;
        }
        Apply(1);
        Log.D(isDebug, "Action.Invoke()", "FadeUtil");
        action?.Invoke();

        void Apply(float progress)
        {
            var visibility = show ? progress : 1 - progress;
            var scale = SCALE_MIN + (1 - SCALE_MIN) * visibility;
            group.Alpha = visibility;
            rect.LocalScale = new Vector3(scale, scale, 1);
        }
    }

    static void Start(Component owner, bool show, Action? action)
    {
        if (owner.Exists() && owner.SceneObject.ActiveInHierarchy)
            owner.StartRoutine(FadeRoutine(owner.SceneObject, show, action));
    }
}
