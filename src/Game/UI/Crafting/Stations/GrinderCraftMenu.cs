/*
 * Plugs the grinder recipes into CraftMenuBase directly, so crafting here does not go through the
 * bar of TimedCraftMenu.
 */
namespace Tamberlyn.Game;

/// <summary>Cuts gems and grinds dyes.</summary>
public sealed class GrinderCraftMenu : CraftMenuBase
{
    protected override TextSource Title => static texts => texts.grinder;

    public override void InitDB() => currentCraftDB = CraftDataBase.GrinderCraftDB;

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.ResourcesAndMaterials;
}
