namespace Tamberlyn.Game;

public static class ReviewUtil
{
    /// <summary>Opens the page where the game can be rated.</summary>
    public static void ReviewInStore()
    {
        if (Config.Instance.reviewUrl is { Length: > 0 } url)
            WebUtil.OpenUrl(url);
    }
}
