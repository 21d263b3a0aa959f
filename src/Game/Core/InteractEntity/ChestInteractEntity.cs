namespace Tamberlyn.Game;

/// <summary>Stores the contents of the world's chests.</summary>
public sealed partial class ChestInteractEntity
{
    /// <summary>Removes the saved contents of the chest at this position.</summary>
    public static bool TryRemoveChestSave(Vector3Int pos) => WorldEntity.Instance?.chestSaveDictionary.Remove(pos) ?? false;

    /// <summary>Removes the generated loot of the chest at this position.</summary>
    public static bool TryRemoveNatureChest(Vector3Int pos) => false;
}
