namespace Tamberlyn.Game;

/// <summary>Tells a player who digs for long without finding ore where to look. Once on each installation.</summary>
sealed class OreAdvice
{
    const string GivenKey = "ORE_ADVICE_GIVEN";

    /// <summary>Half of all staircases of this size meet coal.</summary>
    const int RocksWithoutOre = 45;

    /// <summary>In blocks below the surface. Cliffs and cellars don't count.</summary>
    const int MinDepth = 5;

    int rocks;

    /// <summary>Call for each block that the player has broken.</summary>
    public void OnBlockBroken(BlockData block, Vector3Int cell)
    {
        if (block is not { material: BlockMaterial.Stone, category: InventoryCategory.Natural } || cell.Y > PerlinNoise.GetHeightMap(cell.X, cell.Z) - MinDepth)
            return;
        // Rock drops itself, ore drops an item.
        rocks = block.drops is [{ baseData: BlockData }, ..] ? rocks + 1 : 0;
        if (rocks < RocksWithoutOre || PlayerPrefs.GetBool(GivenKey))
            return;
        PlayerPrefs.SetBool(GivenKey, true);
        PlayerInterface.Notify(static texts => texts.noOreYet);
    }
}
