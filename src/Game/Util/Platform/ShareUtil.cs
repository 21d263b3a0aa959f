namespace Tamberlyn.Game;

/// <summary>Lets players tell others about the game.</summary>
public static class ShareUtil
{
    /// <summary>Puts the game's address where the player can paste it into any message.</summary>
    public static void ShareApp() => Input.Clipboard = SettingsManager.SiteLink;
}
