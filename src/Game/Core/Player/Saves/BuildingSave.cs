namespace Tamberlyn.Game;

/// <summary>The building that a player is constructing block by block, in a <see cref="PlayerSave"/>.</summary>
[Serializable]
public sealed class BuildingSave
{
    public Vector3Int pos;

    /// <summary>The building's product id; empty for none.</summary>
    public string buildingId = "";

    /// <summary>Index of the last block that was placed.</summary>
    public int lastOrdered;
}
