namespace Tamberlyn.Game;

/// <summary>Starts the provider of accounts, achievements and leaderboards, which <see cref="SocialManager"/> then uses.</summary>
public static class GamingServices
{
    public const string environment = "production";

    public static IGameServices Service { get; set; } = new LocalGameServices();

    public static bool IsInitialized { get; private set; }

    public static Task<bool> Initialize()
    {
        IsInitialized = false;
        return PlatformService.Start("GamingServices.Initialize()", static async () => IsInitialized = await Service.Start(environment));
    }
}
