/*
 * Holds each station's recipes twice: instance arrays as loaded from the recipe files, and static
 * arrays for the windows to read. Instance fetches the database through Assets, which needs the
 * loader that CraftingArea registers under AssetPath. Initialize then fills the static arrays,
 * which are empty until that call. The two Reset methods restore a single static list from the
 * loaded one without reading files again.
 */
namespace Tamberlyn.Game;

/// <summary>The recipe lists of the stations. The windows read the static copies, two of which content packs extend while a world is open.</summary>
public sealed class CraftDataBase : EngineObject
{
    /// <summary>
    /// The loader is registered and requested under this same key, so both sides must use the
    /// constant.
    /// </summary>
    public const string AssetPath = "DataBase/CraftDataBase";

    static CraftDataBase? instance;

    /// <summary>
    /// These arrays are the source of every later copy. A change made here would survive Initialize
    /// and the resets.
    /// </summary>
    public CraftData[] _playerCraftDB = [];
    public CraftData[] _workbenchBuildingCraftDB = [];
    public CraftData[] _workbenchFurnitureCraftDB = [];
    public CraftData[] _workbenchToolsWeaponsArmorsCraftDB = [];
    public CraftData[] _workbenchOtherCraftDB = [];
    public CraftData[] _anvilToolsCraftDB = [];
    public CraftData[] _anvilWeaponsCraftDB = [];
    public CraftData[] _anvilArmorsCraftDB = [];
    public CraftData[] _furnaceCraftDB = [];
    public CraftData[] _grinderCraftDB = [];
    public CraftData[] _bonfireCraftDB = [];
    public CraftData[] _alchemyTableCraftDB = [];

    /// <summary>
    /// The arrays are separate from the loaded ones, but the CraftData objects in them are shared.
    /// Replacing a list leaves the source intact, while editing a recipe changes it in both.
    /// </summary>
    public static CraftData[] PlayerCraftDB = [];
    public static CraftData[] WorkbenchBuildingCraftDB = [];
    public static CraftData[] WorkbenchFurnitureCraftDB = [];
    public static CraftData[] WorkbenchToolsWeaponsArmorsCraftDB = [];
    public static CraftData[] WorkbenchOtherCraftDB = [];
    public static CraftData[] AnvilToolsCraftDB = [];
    public static CraftData[] AnvilWeaponsCraftDB = [];
    public static CraftData[] AnvilArmorsCraftDB = [];
    public static CraftData[] FurnaceCraftDB = [];
    public static CraftData[] GrinderCraftDB = [];
    public static CraftData[] BonfireCraftDB = [];
    public static CraftData[] AlchemyTableCraftDB = [];

    /// <summary>The gems of the enchantment table.</summary>
    public EnchantmentTableCraftMenu.Enchantment[] enchantments = [];

    /// <summary>The level of the strongest gem. There is no other way to enchant.</summary>
    public int MaxEnchantment => enchantments.Select(static entry => entry.enchantment).DefaultIfEmpty().Max();

    /// <summary>
    /// Loads on first use, and again if the cached object no longer exists. A failed load throws,
    /// so callers never receive null.
    /// </summary>
    public static CraftDataBase Instance =>
        instance.Exists() ? instance : instance = Assets.Load<CraftDataBase>(AssetPath) ?? throw new InvalidOperationException($"The recipes {AssetPath} are missing");

    /// <summary>
    /// May be called repeatedly. Each call replaces all the static lists, so recipes added to them
    /// since the last call are dropped.
    /// </summary>
    public static void Initialize()
    {
        var database = Instance;
        PlayerCraftDB = [.. database._playerCraftDB];
        WorkbenchBuildingCraftDB = [.. database._workbenchBuildingCraftDB];
        WorkbenchFurnitureCraftDB = [.. database._workbenchFurnitureCraftDB];
        WorkbenchToolsWeaponsArmorsCraftDB = [.. database._workbenchToolsWeaponsArmorsCraftDB];
        WorkbenchOtherCraftDB = [.. database._workbenchOtherCraftDB];
        AnvilToolsCraftDB = [.. database._anvilToolsCraftDB];
        AnvilWeaponsCraftDB = [.. database._anvilWeaponsCraftDB];
        AnvilArmorsCraftDB = [.. database._anvilArmorsCraftDB];
        FurnaceCraftDB = [.. database._furnaceCraftDB];
        GrinderCraftDB = [.. database._grinderCraftDB];
        BonfireCraftDB = [.. database._bonfireCraftDB];
        AlchemyTableCraftDB = [.. database._alchemyTableCraftDB];
    }

    /// <summary>
    /// Assigns a new array, so whoever still holds the previous one keeps seeing the old list.
    /// </summary>
    public void ResetWorkbenchAvailableFurnitureCrafts() => WorkbenchFurnitureCraftDB = [.. _workbenchFurnitureCraftDB];

    public void ResetWorkbenchAvailableWeaponCrafts() => WorkbenchToolsWeaponsArmorsCraftDB = [.. _workbenchToolsWeaponsArmorsCraftDB];

    /// <summary>
    /// Builds a new database on each call and does not cache it; Instance does that. Gems are
    /// sorted by rising level, so levels 3, 1, 2 become 1, 2, 3. The item definitions must be
    /// available by then, because the gems are picked from them.
    /// </summary>
    internal static CraftDataBase Load() => new()
    {
        _playerCraftDB = RecipeFile.Load("Player"),
        _workbenchBuildingCraftDB = RecipeFile.Load("WorkbenchBuilding"),
        _workbenchFurnitureCraftDB = RecipeFile.Load("WorkbenchFurniture"),
        _workbenchToolsWeaponsArmorsCraftDB = RecipeFile.Load("WorkbenchToolsWeaponsArmors"),
        _workbenchOtherCraftDB = RecipeFile.Load("WorkbenchOther"),
        _anvilToolsCraftDB = RecipeFile.Load("AnvilTools"),
        _anvilWeaponsCraftDB = RecipeFile.Load("AnvilWeapons"),
        _anvilArmorsCraftDB = RecipeFile.Load("AnvilArmors"),
        _furnaceCraftDB = RecipeFile.Load("Furnace"),
        _grinderCraftDB = RecipeFile.Load("Grinder"),
        _bonfireCraftDB = RecipeFile.Load("Bonfire"),
        _alchemyTableCraftDB = RecipeFile.Load("AlchemyTable"),
        enchantments = [.. DefinitionLibrary.Instance.Items.OfType<ItemGemData>().OrderBy(static gem => gem.enchantLevel)
            .Select(static gem => new EnchantmentTableCraftMenu.Enchantment(gem, gem.enchantLevel))],
    };
}
