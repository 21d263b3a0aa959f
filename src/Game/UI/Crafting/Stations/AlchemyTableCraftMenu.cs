/*
 * Supplies CraftMenuBase with the alchemy table's title, recipe list and inventory category;
 * InitDB puts the list into currentCraftDB.
 */
namespace Tamberlyn.Game;

/// <summary>Brews potions.</summary>
public sealed class AlchemyTableCraftMenu : CraftMenuBase
{
    protected override TextSource Title => static texts => texts.alchemyTable;

    public override void InitDB() => currentCraftDB = CraftDataBase.AlchemyTableCraftDB;

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.FoodAndPotions;
}
