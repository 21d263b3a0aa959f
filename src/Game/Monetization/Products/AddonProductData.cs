namespace Tamberlyn.Game;

/// <summary>A content pack with blocks, items, creatures, recipes and buildings of its own.</summary>
public sealed class AddonProductData : BaseGameProductData
{
    public CraftData[] CraftData = [];
    public BlockData[] BlockData = [];
    public ItemData[] ItemData = [];
    public BuildingProductData[] buildingsData = [];

    /// <summary>Its items, then its blocks. The catalogue lists them only while the add-on is applied.</summary>
    public IEnumerable<BaseData> Definitions => ItemData.Concat<BaseData>(BlockData);
}
