/*
 * Feeds the bonfire recipes into TimedCraftMenu, so a craft completes only after the progress bar
 * has filled.
 */
namespace Tamberlyn.Game;

/// <summary>Cooks food.</summary>
public sealed class BonfireCraftMenu : TimedCraftMenu
{
    protected override TextSource Title => static texts => texts.bonfire;

    public override void InitDB() => currentCraftDB = CraftDataBase.BonfireCraftDB;

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.FoodAndPotions;
}
