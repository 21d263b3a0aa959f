namespace Tamberlyn.Game;

/// <summary>Tracks which add-ons the player has enabled.</summary>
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
