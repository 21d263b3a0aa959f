namespace Tamberlyn.Game;

/// <summary>A building that is placed instantly or built block by block.</summary>
public sealed class BuildingProductData : BaseGameProductData
{
    public struct BlockCount
    {
        public ushort blockId;
        public ushort blockCount;
    }

    public StructureData? structure;
    public bool canBeBuildAsManual;
    public ushort expOnBuild;
    public ushort requiredLevel;
    public ManualBuildingShopMenu.ManualBuildingCategory buildingCategory;

    BlockCount[]? composition;

    /// <summary>The blocks needed to build it by hand, in order of first occurrence. Counted on first use, because structures load after products.</summary>
    public BlockCount[] blocksComposition => composition ?? CalculateComposition();

    /// <summary>The same building, which costs nothing to finish.</summary>
    public BuildingProductData CopyForFree() => new()
    {
        id = id, title = title, description = description, icon = icon, type = type,
        structure = structure, canBeBuildAsManual = canBeBuildAsManual, expOnBuild = expOnBuild, buildingCategory = buildingCategory,
    };

    /// <summary>A door, a bed or any other block of several cells counts once.</summary>
    public BlockCount[] CalculateComposition() => composition = structure is null ? [] :
    [
        .. TemplateCell.GetAll(structure).GroupBy(static cell => cell.BlockId)
            .Select(static blocks => new BlockCount { blockId = blocks.Key, blockCount = (ushort)Math.Min(blocks.Count(), ushort.MaxValue) }),
    ];
}
