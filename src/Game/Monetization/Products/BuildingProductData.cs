namespace Tamberlyn.Game;

/// <summary>A building that is placed instantly or built block by block.</summary>
public sealed class BuildingProductData : BaseGameProductData
{
    public struct BlockCount
    {
        public ushort blockId;
        public ushort blockCount;
    }

    const ushort AirId = 0;
    const ushort EmptyId = 255;

    public StructureData? structure;
    public bool canBeBuildAsManual;
    public BlockCount[] blocksComposition = [];
    public ushort expOnBuild;
    public ushort requiredLevel;

    /// <summary>Counts the structure's blocks into <see cref="blocksComposition"/>, in order of first occurrence.</summary>
    public void CalculateComposition() => blocksComposition =
    [
        .. (structure?.data ?? []).Where(static id => id is not (AirId or EmptyId)).GroupBy(static id => id)
            .Select(static blocks => new BlockCount { blockId = blocks.Key, blockCount = (ushort)Math.Min(blocks.Count(), ushort.MaxValue) }),
    ];
}
