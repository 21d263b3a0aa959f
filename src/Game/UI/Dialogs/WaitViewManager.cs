/*
 * Keeps the wait view in a static field: Show creates it under the UI canvas unless it still
 * exists, and Hide destroys it and clears the field. Calls are not counted, so one Hide ends any
 * number of Shows.
 */
namespace Tamberlyn.Game;

/// <summary>Shows and hides one shared <see cref="WaitView"/>, for operations that have no UI of their own.</summary>
public static class WaitViewManager
{
    static WaitView? waitView;

    public static void Show()
    {
        if (waitView.Exists())
            return;
        // Without a canvas the field stays as it was, so a later call tries again.
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
        {
            Log.D(WaitView.isDebug, "CanvasTransform not found");
            return;
        }
        waitView = WaitView.GetInstance(canvas);
        if (waitView is null)
            return;
        waitView.SetTitleText(static texts => texts.loading + "...");
        waitView.Show();
        Log.D(WaitView.isDebug, "WaitView shown");
    }

    public static void Hide()
    {
        if (!waitView.Exists())
            return;
        waitView.Destroy();
        waitView = null;
        Log.D(WaitView.isDebug, "WaitView hidden");
    }
}
