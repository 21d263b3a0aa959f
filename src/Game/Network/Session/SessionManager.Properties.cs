namespace Tamberlyn.Game;

/// <summary>What a hosted session publishes in the session list.</summary>
public static partial class SessionManager
{
    public const string WorldNameKey = "WorldNameKey";
    public const string WorldModeKey = "WorldModeKey";
    public const string WorldBiomeKey = "WorldBiomeKey";
    public const string OfficialServerKey = "OfficialServerKey";
    public const string PasswordKey = "Password";
    public const string BanlistKey = "Banlist";

    /// <summary>The value of <see cref="WorldNameKey"/> for every world that is not a shared template. Its name is the session's.</summary>
    public const string WorldNameCustomSurvival = "CustomSurvivalOnline";

    /// <summary>Reserved for the official server.</summary>
    public const string OfficialWorldName = "Official Game Server #1";

    /// <summary>What players must enter to join the world that is hosted next; empty for none.</summary>
    public static string Password = "";
}
