namespace Tamberlyn.Game;

/// <summary>The building that a player is constructing block by block, in a <see cref="PlayerSave"/>.</summary>
[Serializable]
public sealed class BuildingSave
{
    public Vector3Int pos;

    /// <summary>The building's product id; empty for none.</summary>
    public string buildingId = "";

    /// <summary>Null if there is none, or its add-on is off.</summary>
    public BuildingProductData? Product => GameDataBase.Instance.GetBuildingsListIncludeActiveAddons().Find(product => product.id == buildingId);

    /// <summary>The index at which the search for the next block continues.</summary>
    public int lastOrdered;

    /// <summary>Quarter turns around the pivot. Older saves lack it.</summary>
    public int rotation;

    /// <summary>How many of its blocks stood there before the player began. Older saves lack it.</summary>
    public int standing;
}
