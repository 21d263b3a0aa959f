/*
 * Turns a game mode into a set of switches that turn features off. GetTemplate logs the request
 * and passes the mode to Create, which picks the flags in one switch. Each call builds a new
 * object, so changing a returned template does not affect later ones.
 */
namespace Tamberlyn.World;

/// <summary>The rules of a game mode. Each flag disables a feature.</summary>
public sealed partial class WorldModeData : EngineObject
{
    public static bool isDebug;

    public WorldMode worldMode;
    public bool noHealth;
    public bool noHunger;
    public bool noThirst;
    public bool noBuilding;
    public bool noInventory;
    public bool noCreative;
    public bool noCraft;
    public bool noFly;

    /// <summary>Broken blocks leave nothing behind.</summary>
    public bool noDrop;
    /// <summary>
    /// Stays false only in Survival; the other three modes set it.
    /// </summary>
    public bool noPlayerDieDrop;
    public bool noDurability;
    public bool noPvP;
    public bool noPvE;

    /// <summary>Returns null for an unknown mode.</summary>
    public static WorldModeData? GetTemplate(WorldMode mode)
    {
        // Logged before the lookup, so the message does not show that a template was found.
        Log.D(isDebug, $"Got world template: {mode}");
        return Create(mode);
    }

    /// <summary>
    /// Flags not listed for a mode stay false, which leaves the feature on: Battle omits noHealth
    /// and noPvP, so both health and PvP remain. A new flag therefore restricts nothing until it is
    /// added to a mode here.
    /// </summary>
    static WorldModeData? Create(WorldMode mode) => mode switch
    {
        WorldMode.Survival => new() { worldMode = mode, noCreative = true, noFly = true },
        WorldMode.Building => new()
        {
            worldMode = mode, noHealth = true, noHunger = true, noThirst = true, noDrop = true, noPlayerDieDrop = true, noDurability = true, noPvP = true,
        },
        WorldMode.Adventure => new()
        {
            worldMode = mode, noHealth = true, noHunger = true, noThirst = true, noBuilding = true, noCreative = true, noFly = true, noPlayerDieDrop = true,
        },
        WorldMode.Battle => new()
        {
            worldMode = mode, noHunger = true, noThirst = true, noBuilding = true, noCreative = true, noCraft = true, noFly = true, noPlayerDieDrop = true,
        },
        _ => null,
    };
}
