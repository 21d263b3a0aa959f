/*
 * Keeps one stored switch per add-on, under its id in PlayerPrefs, and passes each flip on to
 * AddonSystem's toggled set. Keys outside Ids read as off and are not stored.
 */
namespace Tamberlyn.Game;

/// <summary>The stored switch of each add-on.</summary>
public static class AddonManager
{
    /// <summary>
    /// These keys are also the ids by which AddonSystem looks up the add-on data, so a changed key
    /// loses both the stored switch and its data.
    /// </summary>
    public const string LUCKY_BLOCK_KEY = "lucky_block";
    public const string FURNITURE_KEY = "furniture_addon";
    public const string DINOSAURS_KEY = "dinosaurs_addon";
    public const string WEAPONS_KEY = "weapon_addon";
    public const string GALACTIC_KEY = "galactic_addon";
    public const string DRAGON_KEY = "dragon_addon";
    public const string TECHNO_KEY = "techno_addon";
    public const string BUILDING_KEY = "building_addon";
    public const string MAGIC_KEY = "magic_addon";
    public const string UNICORNS_KEY = "unicorns_addon";
    public const string TRANSPORT_KEY = "vehicle_addon";
    public const string INDUSTRIAL_KEY = "industrial_addon";

    /// <summary>
    /// AddonSystem filters a master's list through this too.
    /// </summary>
    public static readonly IReadOnlyList<string> Ids =
        [LUCKY_BLOCK_KEY, FURNITURE_KEY, DINOSAURS_KEY, WEAPONS_KEY, GALACTIC_KEY, DRAGON_KEY, TECHNO_KEY, BUILDING_KEY, MAGIC_KEY, UNICORNS_KEY, TRANSPORT_KEY, INDUSTRIAL_KEY];

    public static int EnabledCount => Ids.Count(AddonEnabled);

    public static bool AddonEnabled(string key) => Ids.Contains(key) && PlayerPrefs.GetBool(key);

    /// <summary>Flips the switch. Recipes and catalogue entries follow when the next world becomes ready.</summary>
    public static void TurnAddon(string key)
    {
        if (Ids.Contains(key))
            PlayerPrefs.SetBool(key, !AddonEnabled(key));
        // Reads the switch back after the flip, so an unknown key ends in the removal.
        if (AddonEnabled(key))
            AddonSystem.AddToggledAddon(key);
        else
            AddonSystem.RemoveToggledAddon(key);
    }
}
