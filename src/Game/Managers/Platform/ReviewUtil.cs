namespace Tamberlyn.Game;

public static class ReviewUtil
{
    /// <summary>Opens the page where the game can be rated.</summary>
    public static void ReviewInStore() => WebUtil.OpenUrl(SettingsManager.SiteLink + "/rate");
}
