/*
 * Scrolls after a forced layout, at once or some frames later, and only while the calling view is
 * active.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Scrolls a list to the top or bottom after its content has changed.</summary>
public static partial class ScrollRectExtensions
{
    public static void ScrollToBottom(this Component view, ScrollView scrollView)
    {
        if (view.SceneObject.ActiveInHierarchy)
            Move(scrollView, 0);
    }

    public static void ScrollToBottomDelayed(this Component view, ScrollView scrollView, int framesDelay)
    {
        // Goes through ScrollToBottom so that the view's activity is checked again after the wait.
        if (view.SceneObject.ActiveInHierarchy)
            view.StartRoutine(AtEndOfFrame(framesDelay, () => view.ScrollToBottom(scrollView)));
    }

    static void Move(ScrollView scrollView, float position)
    {
        // The first update gives new content its size before the position, where 0 is the bottom,
        // is applied to it.
        Canvas.ForceUpdate();
        scrollView.VerticalPosition = position;
        Canvas.ForceUpdate();
    }

    static IEnumerator AtEndOfFrame(int frames, Action action)
    {
        for (var i = 0; i < frames; i++)
            yield return Wait.EndOfFrame;
        action();
    }
}
