/*
 * Builds the crafting windows and opens the right one, by hand or at a station. AddCrafting has to
 * run first: it creates each menu, hands it this interface as its hub, and enters those of
 * stations in stationMenus, which ShowStation and HasStationMenu look up. The menus call back into
 * ShowThingInfo and OfferIngredients to describe the selected recipe or what is missing.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The crafting windows.</summary>
public sealed partial class PlayerInterface
{
    public PlayerCraftMenu playerCraftMenu = null!;
    public WorkbenchCraftMenu workbenchCraftMenu = null!;
    public AnvilCraftMenu anvilCraftMenu = null!;
    public FurnaceCraftMenu furnaceCraftMenu = null!;
    public GrinderCraftMenu grinderCraftMenu = null!;
    public BonfireCraftMenu bonfireCraftMenu = null!;
    public AlchemyTableCraftMenu alchemyTableCraftMenu = null!;
    public MagicTableCraftMenu magicTableCraftMenu = null!;
    public EnchantmentTableCraftMenu enchantmentTableCraftMenu = null!;

    readonly Dictionary<BlockData, CraftMenuBase> stationMenus = [];

    public void ShowPlayerCraft() => ShowView(playerCraftMenu);

    public void HidePlayerCraft() => HideView(playerCraftMenu);

    /// <summary>
    /// Throws for a block that has no menu, so check HasStationMenu first.
    /// </summary>
    public void ShowStation(BlockData station, Vector3Int cell)
    {
        var menu = stationMenus[station];
        // Set before the menu is shown: while open, it compares the block at this cell with the
        // station and hides once they differ. Stations of the same block share one menu, so each
        // call replaces the cell.
        menu.Station = (station, cell);
        ShowView(menu);
    }

    public bool HasStationMenu(BlockData block) => stationMenus.ContainsKey(block);

    public void ShowThingInfo(BaseData data, CraftData recipe)
    {
        // An enchanted product is described by its enchantment; only the other tooltip is given
        // the required level.
        if (recipe.enchantment >= 1)
            tipsView.Show(data, recipe.enchantment);
        else
            tipsView.ShowRecipe(data, recipe.levelCraft);
    }

    /// <summary>Names what the player lacks for a recipe, and asks whether to look for it in the shop.</summary>
    public YesNoDialogView OfferIngredients(string missing) => YesNoDialogView.Show(Transform, static texts => texts.dialogNeedCurrencyTitle,
        texts => string.Format(CultureInfo.InvariantCulture, texts.ingredientsMissing, missing), OpenItemShop);

    partial void OpenItemShop();

    void AddCrafting(LocalPlayer player)
    {
        var (keys, blocks) = (Keys.Instance, BlockDataBase.Instance);
        // Without a station the menu is not entered in stationMenus and its Station stays null, so
        // it is not tied to a block in the world.
        playerCraftMenu = Add<PlayerCraftMenu>(null);
        workbenchCraftMenu = Add<WorkbenchCraftMenu>(blocks.workbench);
        anvilCraftMenu = Add<AnvilCraftMenu>(blocks.anvil);
        furnaceCraftMenu = Add<FurnaceCraftMenu>(blocks.furnace);
        grinderCraftMenu = Add<GrinderCraftMenu>(blocks.grinder);
        bonfireCraftMenu = Add<BonfireCraftMenu>(blocks.bonfire);
        alchemyTableCraftMenu = Add<AlchemyTableCraftMenu>(blocks.alchemyTable);
        magicTableCraftMenu = Add<MagicTableCraftMenu>(blocks.magicTable);
        enchantmentTableCraftMenu = Add<EnchantmentTableCraftMenu>(blocks.enchantmentTable);
        AddButton(HudButtonId.Craft, "hudCraft", static texts => texts.craft, keys.craft, ShowPlayerCraft);

        T Add<T>(BlockData? station) where T : CraftMenuBase, new()
        {
            var menu = AddWindow(CraftMenuBase.Build<T>(windows, player.Inventory, player.QuickBar, player.Equipment, this), WindowKind.Workspace, closeKey: keys.craft);
            if (station is not null)
                stationMenus[station] = menu;
            return menu;
        }
    }
}
