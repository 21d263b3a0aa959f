/*
 * Defines the workbench's four tabs. The tab index ties together the title, the recipe list and
 * the inventory category, so a new or moved tab has to be changed in all three members.
 */
namespace Tamberlyn.Game;

/// <summary>Makes building blocks, furniture and simple gear.</summary>
public sealed class WorkbenchCraftMenu : TabbedCraftMenu
{
    protected override TextSource Title => static texts => texts.workbench;

    protected override TextSource[] TabTitles =>
        [static texts => texts.categoryBuilding, static texts => texts.categoryFurniture, static texts => texts.equipment, static texts => texts.other];

    /// <summary>
    /// Follows the open tab, unlike the gear stations: tab 1 gives Furniture, tab 3 falls through
    /// to Other.
    /// </summary>
    public override InventoryCategory GetInventoryCategory() => _selectCategory switch
    {
        0 => InventoryCategory.Building,
        1 => InventoryCategory.Furniture,
        2 => InventoryCategory.WeaponsAndArmors,
        _ => InventoryCategory.Other,
    };

    protected override CraftData[] GetRecipes(int tab) => tab switch
    {
        0 => CraftDataBase.WorkbenchBuildingCraftDB,
        1 => CraftDataBase.WorkbenchFurnitureCraftDB,
        2 => CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB,
        3 => CraftDataBase.WorkbenchOtherCraftDB,
        _ => [],
    };
}
