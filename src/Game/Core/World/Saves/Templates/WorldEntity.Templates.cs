namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>The world template with this pack name or product id, or null.</summary>
    public static WorldProductData? GetWorldByName(string name) =>
        GameDataBase.Instance.worldsItemDataList.Find(product => product.packName == name || product.id == name);
}
