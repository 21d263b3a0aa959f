/*
 * Runs the furnace recipes through TimedCraftMenu's progress bar and pairs them with the resources
 * and materials category of the inventory.
 */
namespace Tamberlyn.Game;

/// <summary>Smelts ore and fires glass and bricks.</summary>
public sealed class FurnaceCraftMenu : TimedCraftMenu
{
    protected override TextSource Title => static texts => texts.furnace;

    public override void InitDB() => currentCraftDB = CraftDataBase.FurnaceCraftDB;

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.ResourcesAndMaterials;
}
