namespace Tamberlyn.Game;

public enum SocialNetwork { Facebook, VKontakte, YouTube, Instagram, Telegram, Twitter, TikTok, Discord }

/// <summary>The game's page on a social network.</summary>
public sealed class SocialLink
{
    public SocialNetwork network;
    public string url = "";
}

public static partial class SettingsManager
{
    // These pages ship with the game, so they open offline.
    public static string UserAgreementLink => GetPageUrl("Agreement");
    public static string PrivacyPolicyLink => GetPageUrl("Privacy");
    public static string LicensesLink => GetPageUrl("Licences");

    /// <summary>Empty if the build has no website.</summary>
    public static string SiteLink => Config.Instance.siteUrl;

    /// <summary>Empty if the game has no page on that network.</summary>
    public static string GetSocialLink(SocialNetwork network) => Config.Instance.socialLinks.Find(link => link.network == network)?.url ?? "";

    static string GetPageUrl(string name) => new Uri(Path.Combine(Assets.Root, "Pages", name + ".html")).AbsoluteUri;
}
