/*
 * Loads the same recipe list as AlchemyTableCraftMenu, but under its own title and with the
 * weapons and armors inventory category.
 */
namespace Tamberlyn.Game;

/// <summary>Offers the recipes of the alchemy table.</summary>
public sealed class MagicTableCraftMenu : CraftMenuBase
{
    protected override TextSource Title => static texts => texts.magicTable;

    public override void InitDB() => currentCraftDB = CraftDataBase.AlchemyTableCraftDB;

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.WeaponsAndArmors;
}
