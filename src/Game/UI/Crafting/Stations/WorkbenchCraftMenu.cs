namespace Tamberlyn.Game;

/// <summary>Makes building blocks, furniture and simple gear.</summary>
public sealed class WorkbenchCraftMenu : TabbedCraftMenu
{
    protected override TextSource Title => static texts => texts.workbench;

    protected override TextSource[] TabTitles =>
        [static texts => texts.categoryBuilding, static texts => texts.categoryFurniture, static texts => texts.equipment, static texts => texts.other];

    public static int ItemCategoryToSelectedCategory(InventoryCategory category) => category switch
    {
        InventoryCategory.Building => 0,
        InventoryCategory.Furniture or InventoryCategory.Interactive => 1,
        InventoryCategory.WeaponsAndArmors => 2,
        _ => 3,
    };

    public override InventoryCategory GetInventoryCategory() => _selectCategory switch
    {
        0 => InventoryCategory.Building,
        1 => InventoryCategory.Furniture,
        2 => InventoryCategory.WeaponsAndArmors,
        _ => InventoryCategory.Other,
    };

    /// <summary>If the product is not on this tab, points at its tab.</summary>
    public override RectTransform? GetHighlightTransform(int[] ids, bool highlightUnavailable, out bool canUseHand)
    {
        if (base.GetHighlightTransform(ids, highlightUnavailable, out canUseHand) is { } cell)
            return cell;
        canUseHand = true;
        return ids is [var id, ..] && GameDataBase.GetDataById(id) is { } product ? tabs[ItemCategoryToSelectedCategory(product.GetInventoryCategory())].Rect : null;
    }

    protected override CraftData[] GetRecipes(int tab) => tab switch
    {
        0 => CraftDataBase.WorkbenchBuildingCraftDB,
        1 => CraftDataBase.WorkbenchFurnitureCraftDB,
        2 => CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB,
        3 => CraftDataBase.WorkbenchOtherCraftDB,
        _ => [],
    };
}
