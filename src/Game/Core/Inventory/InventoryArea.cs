/*
 * Connects the inventory to the game's start-up and to the drive commands. Content registration
 * names the category asset that the start step then loads and copies into the static arrays.
 */
namespace Tamberlyn.Game;

sealed class InventoryArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
        [new(StartOrder.Inventory, "InventoryDataBase.Initialize", static () => InventoryDataBase.Instance.Initialize())];

    public override IEnumerable<ScreenSample> Screens => InventoryScreens.All;

    public override void RegisterContent()
    {
        InventoryAssets.Register();
        DropEntity.RegisterTemplates();
    }

    public override void RegisterDriveCommands()
    {
        // The name is read once, while the returned delegate counts again on each call. It gives
        // null, not 0, while there is no local player.
        DriveValues.Register("item-count", static line =>
        {
            var name = line.Word(1);
            return () => LocalPlayer.Instance?.CarriedStacks.Where(slot => slot.baseData!.Name == name).Sum(static slot => slot.count);
        });
        DriveValues.Register("guest-item-count", static line =>
        {
            var name = line.Word(1);
            // HasInventories has to be tested before the three arrays are joined, since they can
            // be null.
            return () => WorldEntity.Instance?.playerSaveDictionary.Values.Where(static save => save.id != SessionManager.UserId && save.HasInventories)
                .SelectMany(static save => save.quickbar!.Concat(save.equipment!).Concat(save.inventory!))
                .Sum(saved => saved?.ToSlot() is { } slot && slot.baseData!.Name == name ? slot.count : 0);
        });
    }
}
