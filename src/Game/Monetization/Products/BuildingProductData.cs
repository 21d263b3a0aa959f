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
    public BlockCount[] blocksComposition = [];
    public ushort expOnBuild;
    public ushort requiredLevel;
}
