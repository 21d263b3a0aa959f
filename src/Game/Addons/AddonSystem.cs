namespace Tamberlyn.Game;

/// <summary>Applies add-ons to a world. Each peer uses its own switches; the save holds the master's.</summary>
public static class AddonSystem
{
    /// <summary>In the order in which they append to the shared lists.</summary>
    static readonly IWorldAddon[] addons =
    [
        new LuckyBlockWorldAddon(), new FurnitureAddon(), new DinosaursAddon(), new WeaponAddon(), new GalacticAddon(), new DragonAddon(),
        new TechnoAddon(), new MagicAddon(), new UnicornsAddon(), new VehicleAddon(), new IndustrialAddon(),
    ];

    /// <summary>Switched on since the last world, or listed in the current world's save.</summary>
    static readonly HashSet<string> _toggledAddons = [];

    /// <summary>Already applied in this world once, so they hand nothing out.</summary>
    static readonly HashSet<string> _inittedAddons = [];

    /// <summary>Only a player who is new to the world receives the add-ons' content.</summary>
    public static bool bGiveItems { get; private set; }

    public static bool IsAddonInitted(string id) => _inittedAddons.Contains(id);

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
        var hadLuckyBlocks = IsAddonInitted(AddonManager.LUCKY_BLOCK_KEY);
        bGiveItems = WorldEntity.Instance?.loadedPlayerSave is null;
        if (bGiveItems)
            _inittedAddons.Clear();
        foreach (var addon in addons)
        {
            var id = addon.GetId();
            if (!_toggledAddons.Contains(id) && !AddonManager.AddonEnabled(id))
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
            LuckyBlockSpawnSystem.Start(isNew: !hadLuckyBlocks);
    }
}
