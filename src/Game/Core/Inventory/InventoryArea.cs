namespace Tamberlyn.Game;

sealed class InventoryArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
        [new(StartOrder.Inventory, "InventoryDataBase.Initialize", static () => InventoryDataBase.Instance.Initialize())];

    public override void RegisterContent()
    {
        InventoryAssets.Register();
        DropEntity.RegisterTemplate();
    }
}
