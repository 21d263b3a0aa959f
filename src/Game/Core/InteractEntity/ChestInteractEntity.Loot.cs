namespace Tamberlyn.Game;

public sealed partial class ChestInteractEntity
{
    /// <summary>Fills the chest at the place from the loot of the structure that it stands in. Only the master does.</summary>
    /// <param name="isNature">The chest came with the world: it isn't saved until somebody changes it.</param>
    public static void TryFillChest(Vector3Int blockPos, StructureData structure, bool isNature) { }
}
