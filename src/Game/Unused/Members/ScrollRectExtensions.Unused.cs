/*
 * Defers the scroll to a routine run by the view; position 1 is the top.
 */
namespace Tamberlyn.Game;

public static partial class ScrollRectExtensions
{
    public static void ScrollToTop(this Component view, ScrollView scrollView)
    {
        view.StartRoutine(AtEndOfFrame(1, () => Move(scrollView, 1)));
    }
}
