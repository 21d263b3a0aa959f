namespace Tamberlyn.Game;

/// <summary>A building that is set up at once or block by block.</summary>
public sealed class BuildingProductData : BaseGameProductData
{
    public struct BlockCount
    {
        public ushort blockId;
        public ushort blockCount;
    }

    public StructureData? structure;
    public bool canBeBuildAsManual;
    public BlockCount[] blocksComposition = [];
    public ushort expOnBuild;
    public ushort requiredLevel;
}
