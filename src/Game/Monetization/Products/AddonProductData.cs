namespace Tamberlyn.Game;

/// <summary>A content pack with blocks, items, creatures, recipes and buildings of its own.</summary>
public sealed partial class AddonProductData : BaseGameProductData
{
    public BuildingProductData[] buildingsData = [];
}
