namespace Tamberlyn.Game;

public static class ShareUtil
{
    /// <summary>Copies the game's URL to the clipboard.</summary>
    public static void ShareApp() => Input.Clipboard = SettingsManager.SiteLink;
}
