/*
 * Connects crafting to the game's startup and to the sample screens. RegisterContent supplies the
 * database loader that the start step needs, since CraftDataBase.Initialize loads through Assets.
 * Each sample builds a menu on sample inventories and selects its first recipe.
 */
namespace Tamberlyn.Game;

sealed class CraftingArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps => [new(StartOrder.Recipes, "CraftDataBase.Initialize", CraftDataBase.Initialize)];

    public override IEnumerable<ScreenSample> Screens =>
    [
        Sample<PlayerCraftMenu>("craft"),
        Sample<WorkbenchCraftMenu>("workbench"),
        Sample<AnvilCraftMenu>("anvil"),
        Sample<FurnaceCraftMenu>("furnace"),
        Sample<BonfireCraftMenu>("bonfire"),
        Sample<GrinderCraftMenu>("grinder"),
        Sample<AlchemyTableCraftMenu>("alchemy-table"),
        Sample<MagicTableCraftMenu>("magic-table"),
        Sample<EnchantmentTableCraftMenu>("enchantment-table"),
    ];

    public override void RegisterContent()
    {
        // Passes the method itself, so no recipe file is read at this point.
        Assets.Register(CraftDataBase.AssetPath, CraftDataBase.Load);
        // Lets a data node name a recipe file by its text, such as "Furnace". An empty list is
        // reported as an error at that node.
        DataReader.RegisterConverter(static node => RecipeFile.Load(node.Text) is { Length: > 0 } recipes ? recipes : throw node.Error($"there are no recipes in DataBase/Recipes/{node.Text}"));
    }

    static ScreenSample Sample<T>(string name) where T : CraftMenuBase, new() => new(name, static canvas =>
    {
        // Fills the static lists before the menu that reads them is built.
        CraftDataBase.Initialize();
        var menu = CraftMenuBase.Build<T>(canvas, InventoryScreens.SampleInventory, InventoryScreens.SampleQuickBar, new Equipment(), hub: null);
        menu.SceneObject.SetActive(true);
        SelectFirstRecipe(menu).Forget();
    });

    /// <summary>The list is filled when the scene starts.</summary>
    static async Task SelectFirstRecipe(CraftMenuBase menu)
    {
        // Without this pause the list could still be empty, and index 0 would fail.
        await Task.Yield();
        // The menu may be gone after the pause; then the entry is not read either.
        menu.OrNull()?.SelectEntry(menu.AvailableCraftEntries[0]);
    }
}
