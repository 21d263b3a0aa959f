namespace Tamberlyn.World;

/// <summary>The tab under which a block or item is listed. There is no 4: block tabs are 0 to 3, item tabs 5 to 8.</summary>
public enum InventoryCategory
{
    Natural = 0,
    Building = 1,
    Furniture = 2,
    Interactive = 3,
    WeaponsAndArmors = 5,
    ResourcesAndMaterials = 6,
    FoodAndPotions = 7,
    Other = 8,
}
