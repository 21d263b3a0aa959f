namespace Tamberlyn.Game;

/// <summary>Applies add-ons to a world: those of its master, which the save also holds, and those that the player has switched on.</summary>
public static class AddonSystem
{
    /// <summary>In the order in which they append to the shared lists.</summary>
    static readonly IWorldAddon[] addons =
    [
        new LuckyBlockWorldAddon(), new FurnitureAddon(), new DinosaursAddon(), new WeaponAddon(), new GalacticAddon(), new DragonAddon(),
        new TechnoAddon(), new MagicAddon(), new UnicornsAddon(), new VehicleAddon(), new IndustrialAddon(),
    ];

    const char Separator = '|';

    /// <summary>Switched on since the last world, listed in the current world's save, or used by its master.</summary>
    static readonly HashSet<string> _toggledAddons = [];

    /// <summary>Already applied in this world once, so they hand nothing out.</summary>
    static readonly HashSet<string> _inittedAddons = [];

    /// <summary>Only a player who is new to the world receives the add-ons' content.</summary>
    public static bool bGiveItems { get; private set; }

    public static bool IsAddonInitted(string id) => _inittedAddons.Contains(id);

    /// <summary>Whether the local player can use the add-on's content in this world or, in the lobby, in the next one.</summary>
    public static bool IsAvailable(string id) => _toggledAddons.Contains(id) || AddonManager.AddonEnabled(id);

    /// <summary>The add-ons of this peer's world, for <see cref="AddMasterAddons"/>.</summary>
    internal static string GetReplicatedList() => string.Join(Separator, AddonManager.Ids.Where(IsAvailable));

    /// <summary>Makes what the master uses available to the local player.</summary>
    internal static void AddMasterAddons(string list) => _toggledAddons.UnionWith(list.Split(Separator).Intersect(AddonManager.Ids));

    public static void AddToggledAddon(string id) => _toggledAddons.Add(id);

    public static void AddInittedAddon(string id) => _inittedAddons.Add(id);

    public static void RemoveToggledAddon(string id) => _toggledAddons.Remove(id);

    public static IReadOnlySet<string> GetToggledAddons() => _toggledAddons;

    public static IReadOnlySet<string> GetInittedAddons() => _inittedAddons;

    /// <summary>Takes over the save's lists, and applies the add-ons when the world is ready.</summary>
    public static void LoadExistingWorldAddons(IEnumerable<string> worldAddons, IEnumerable<string> inittedWorldAddons)
    {
        _toggledAddons.UnionWith(worldAddons);
        _inittedAddons.UnionWith(inittedWorldAddons);
        WorldEntity.OnGameReadyEvent -= InitAddons;
        WorldEntity.OnGameReadyEvent += InitAddons;
    }

    /// <summary>Runs however the world is left, so that no recipe leaks into the next one.</summary>
    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        if (_inittedAddons.Count > 0)
            DeinitAddons();
        _toggledAddons.Clear();
        _inittedAddons.Clear();
        bGiveItems = false;
    };

    static void DeinitAddons()
    {
        InventoryDataBase.Instance.Reset();
        CraftDataBase.Instance.ResetWorkbenchAvailableFurnitureCrafts();
        CraftDataBase.Instance.ResetWorkbenchAvailableWeaponCrafts();
    }

    static void InitAddons()
    {
        bGiveItems = WorldEntity.Instance?.loadedPlayerSave is null;
        if (bGiveItems)
            _inittedAddons.Clear();
        foreach (var addon in addons)
        {
            var id = addon.GetId();
            if (!IsAvailable(id))
                continue;
            if (AddonDataBase.Instance.Database?.GetValueOrDefault(id) is not { } data)
            {
                Log.Warning($"The add-on '{id}' is skipped: DataBase/AddonDataBase does not list it");
                continue;
            }
            addon.InitializeAddon(data);
            AddToggledAddon(id);
            AddInittedAddon(id);
        }
        if (IsAddonInitted(AddonManager.LUCKY_BLOCK_KEY))
            LuckyBlockSpawnSystem.Start();
    }
}
