namespace Tamberlyn.Game;

/// <summary>Which content packs the player has switched on.</summary>
public static class AddonManager
{
    static readonly HashSet<string> enabled = [];

    public static bool AddonEnabled(string key) => enabled.Contains(key);

    public static void TurnAddon(string key)
    {
        if (!enabled.Remove(key))
            enabled.Add(key);
    }
}
