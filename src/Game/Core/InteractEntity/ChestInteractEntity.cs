namespace Tamberlyn.Game;

/// <summary>What lies in the chests of the world.</summary>
public sealed partial class ChestInteractEntity
{
    /// <summary>Spills what the chest at the place held.</summary>
    public static void TryDrop(Vector3Int blockPos) { }

    /// <summary>Forgets what a chest at the place once held.</summary>
    public static bool TryRemoveChestSave(Vector3Int pos) => false;

    /// <summary>Forgets the loot that the world put there.</summary>
    public static bool TryRemoveNatureChest(Vector3Int pos) => false;
}
