using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Keeps a text in the player's settings, together with the time at which it was stored.</summary>
public static class CacheManager
{
    public static bool isDebug;

    public static void SetCacheText(string dataKey, string textKey, string text)
    {
        PlayerPrefs.SetString(dataKey, DateTime.UtcNow.ToString(CultureInfo.InvariantCulture));
        PlayerPrefs.SetString(textKey, text);
        PlayerPrefs.Save();
        Log.D(isDebug, $"Stored '{textKey}'");
    }

    /// <summary>Null if the text was never stored or has expired.</summary>
    public static string? GetCacheText(string dataKey, string textKey, double lifetimeMinutes)
    {
        var isValid = DateTime.TryParse(PlayerPrefs.GetString(dataKey), CultureInfo.InvariantCulture, out var storedAt)
            && (DateTime.UtcNow - storedAt).TotalMinutes < lifetimeMinutes;
        Log.D(isDebug, $"'{textKey}' is {(isValid ? "valid" : "missing or expired")}");
        return isValid ? PlayerPrefs.GetString(textKey) : null;
    }
}
