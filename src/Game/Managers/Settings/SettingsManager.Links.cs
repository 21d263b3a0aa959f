namespace Tamberlyn.Game;

public static partial class SettingsManager
{
    // These pages ship with the game, so they open offline.
    public static string UserAgreementLink => GetPageUrl("Agreement");
    public static string PrivacyPolicyLink => GetPageUrl("Privacy");
    public static string LicensesLink => GetPageUrl("Licences");
    public const string SiteLink = "https://tamberlyn.example";

    public const string FacebookLink = SiteLink + "/facebook";
    public const string VkontakteLink = SiteLink + "/vk";
    public const string YoutubeLink = SiteLink + "/youtube";
    public const string InstagramLink = SiteLink + "/instagram";
    public const string TelegramLink = SiteLink + "/telegram";
    public const string TwitterLink = SiteLink + "/twitter";
    public const string DiscordLink = SiteLink + "/discord";
    public const string TikTokLink = SiteLink + "/tiktok";

    static string GetPageUrl(string name) => new Uri(Path.Combine(Assets.Root, "Pages", name + ".html")).AbsoluteUri;
}
