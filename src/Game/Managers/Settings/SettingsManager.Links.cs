namespace Tamberlyn.Game;

public enum SocialNetwork { Facebook, VKontakte, YouTube, Instagram, Telegram, Twitter, TikTok, Discord }

public static partial class SettingsManager
{
    // These pages ship with the game, so they open offline.
    public static string UserAgreementLink => GetPageUrl("Agreement");
    public static string PrivacyPolicyLink => GetPageUrl("Privacy");
    public static string LicensesLink => GetPageUrl("Licences");

    /// <summary>Empty if the build has no website.</summary>
    public static string SiteLink => Config.Instance.siteUrl;

    /// <summary>Empty if the game has no page on that network.</summary>
    public static string GetSocialLink(SocialNetwork network) => Config.Instance.socialUrls.GetValueOrDefault(network, "");

    static string GetPageUrl(string name) => new Uri(Path.Combine(Assets.Root, "Pages", name + ".html")).AbsoluteUri;
}
