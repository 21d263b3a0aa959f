namespace Tamberlyn.Game;

/// <summary>The stored contents of a chest. Field names and order are part of the file format.</summary>
/// <remarks>A background save may be reading a stored record, so replace it instead of changing it.</remarks>
[Serializable]
public sealed class ChestSave
{
    public int positionX;
    public int positionY;
    public int positionZ;

    /// <summary>Null for a record without contents.</summary>
    public InventorySave[]? inventory;

    public ChestSave() { }

    public ChestSave(Vector3Int cell, InventorySave[]? inventory = null)
    {
        (positionX, positionY, positionZ) = cell;
        this.inventory = inventory;
    }
}
