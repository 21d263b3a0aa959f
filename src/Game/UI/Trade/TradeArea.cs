/*
 * Registers the loader for trade databases and provides a sample of the trade window that runs
 * without a player interface.
 */
namespace Tamberlyn.Game;

sealed class TradeArea : GameArea
{
    public override IEnumerable<ScreenSample> Screens => [new("trade", static canvas => OpenSample(canvas).Forget())];

    public override void RegisterContent() => Assets.RegisterLoader(TradeDataBase.Load);

    static async Task OpenSample(Transform canvas)
    {
        var menu = TradeMenu.Build(canvas, InventoryScreens.SampleInventory, InventoryScreens.SampleQuickBar, hub: null);
        menu.InitDB(Assets.Load<TradeDataBase>($"{TradeDataBase.Folder}/Weapons")!);
        menu.showAllToggle.IsOn = true;
        menu.SceneObject.SetActive(true);
        // The list is filled when the scene starts.
        await Task.Yield();
        // The menu may have been destroyed during the yield; with an empty list, null is selected,
        // which clears the panel.
        menu.OrNull()?.SelectEntry(menu.AvailableTradeEntries.FirstOrDefault());
    }
}
