namespace Tamberlyn.Game;

public sealed partial class ChestInteractEntity
{
    /// <summary>Fills the chest from the structure's loot table. Master only.</summary>
    /// <param name="isNature">The chest was generated with the world, and is not saved until a player changes it.</param>
    public static void TryFillChest(Vector3Int blockPos, StructureData structure, bool isNature) { }
}
