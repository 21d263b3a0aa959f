namespace Tamberlyn.Game;

public static class ReviewUtil
{
    /// <summary>Opens the page where the game can be rated.</summary>
    public static void ReviewInStore()
    {
        if (Config.Instance.reviewUrl is { Length: > 0 } url)
            WebUtil.OpenUrl(url);
    }

    /// <summary>Asks whether to open the review page. Does nothing if the build has none.</summary>
    public static void RequestReviewInApp()
    {
        if (Config.Instance.reviewUrl.Length > 0 && CanvasUtil.GetCanvasTransform() is { } canvas)
            YesNoDialogView.Show(canvas, static texts => texts.rateUsTitle, static texts => texts.rateUsDescription, ReviewInStore);
    }
}
