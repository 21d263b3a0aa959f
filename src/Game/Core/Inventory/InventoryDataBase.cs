namespace Tamberlyn.Game;

/// <summary>
/// The blocks and items that the inventory screen lists in each category. The static arrays start as the instance arrays;
/// add-ons replace them with longer ones, and <see cref="Reset"/> restores them.
/// </summary>
public sealed class InventoryDataBase : EngineObject
{
    static InventoryDataBase? instance;

    public BaseData[] natural = [];
    public BaseData[] building = [];
    public BaseData[] furniture = [];
    public BaseData[] interactive = [];
    public BaseData[] weaponsAndArmors = [];
    public BaseData[] resourcesAndMaterials = [];
    public BaseData[] foodAndPotions = [];
    public BaseData[] other = [];

    public static BaseData[] Natural = [];
    public static BaseData[] Building = [];
    public static BaseData[] Furniture = [];
    public static BaseData[] Interactive = [];
    public static BaseData[] WeaponsAndArmors = [];
    public static BaseData[] ResourcesAndMaterials = [];
    public static BaseData[] FoodAndPotions = [];
    public static BaseData[] Other = [];

    public static InventoryDataBase Instance =>
        instance.Exists() ? instance : instance = Assets.Load<InventoryDataBase>("DataBase/InventoryDataBase")
            ?? throw new InvalidOperationException("The inventory categories DataBase/InventoryDataBase are missing");

    public void Initialize()
    {
        Natural = natural;
        Building = building;
        Furniture = furniture;
        Interactive = interactive;
        WeaponsAndArmors = weaponsAndArmors;
        ResourcesAndMaterials = resourcesAndMaterials;
        FoodAndPotions = foodAndPotions;
        Other = other;
    }

    /// <summary>Removes the entries that add-ons added.</summary>
    public void Reset() => Initialize();
}
