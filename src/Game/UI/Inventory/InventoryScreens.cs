/*
 * Offers four sample screens, each a name with a delegate that opens a window on a given canvas.
 * Every opener creates new containers, builds the window, which starts hidden, and activates it
 * last. Fill turns short texts into stacks for these containers.
 */
namespace Tamberlyn.Game;

/// <summary>The inventory windows with sample contents, for the screen registry.</summary>
static class InventoryScreens
{
    public static IEnumerable<ScreenSample> All =>
    [
        new("inventory", static canvas => OpenInventory(canvas, isCreative: false)),
        new("inventory-creative", static canvas => OpenInventory(canvas, isCreative: true)),
        new("chest", OpenChest),
        new("equipment", OpenEquipment),
    ];

    /// <summary>
    /// Each read creates and fills a new inventory, so what is moved in one sample window doesn't
    /// show in another.
    /// </summary>
    public static Inventory SampleInventory =>
        Fill(new Inventory(), "plankOak 64", "stone 37", "ingotIron 9", "bootsIron", "bread 3", "appleRed 5", "bone 12", "helmetIron", "axeWood", "glassBlue 20", "book", "gemAmethyst 2");

    public static QuickBar SampleQuickBar => Fill(new QuickBar(), "swordIron", "pickWood", "torch 14", "brickRed 48");

    static void OpenInventory(Transform canvas, bool isCreative) =>
        InventoryMenu.Build(canvas, SampleInventory, SampleQuickBar, new(() => isCreative, static () => true, static () => true, static () => Log.Info("Chosen: craft"))).SceneObject.SetActive(true);

    static void OpenChest(Transform canvas)
    {
        var menu = ChestMenu.Build(canvas, SampleInventory, SampleQuickBar, static () => Log.Info("Chosen: close"));
        // The chest grid is built without a container, so it gets one before the window is
        // activated.
        menu.OpenChest(Fill(new Inventory(), "ingotCopper 4", "swordCopper", "middleHealthPotion", "bone 3"));
        menu.SceneObject.SetActive(true);
    }

    static void OpenEquipment(Transform canvas)
    {
        var equipment = new Equipment();
        equipment.Update(new SlotItem(DriveArguments.FindItemOrBlock("cuirassIron"), 1, durability: 120, enchantment: 2), Equipment.ARMOR);
        // Comes after the armor is in place, and before the window, which reads only the cached
        // defense.
        equipment.GetAllDefense();
        EquipmentMenu.Build(canvas, SampleInventory, SampleQuickBar, equipment).SceneObject.SetActive(true);
    }

    /// <param name="stacks">Each a name, optionally followed by a count.</param>
    static T Fill<T>(T container, params string[] stacks) where T : Inventory
    {
        // "stone 37" splits into two words and adds 37. "bootsIron" is a single word and adds 1. A
        // second word that is not a number makes int.Parse throw.
        foreach (var words in stacks.Select(static stack => stack.Split(' ')))
            container.TryAdd(SlotProvider.Create(DriveArguments.FindItemOrBlock(words[0]), words is [_, var count] ? int.Parse(count) : 1));
        return container;
    }
}
