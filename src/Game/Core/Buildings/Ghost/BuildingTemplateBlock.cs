namespace Tamberlyn.Game;

/// <summary>One block of a building's ghost.</summary>
public sealed partial class BuildingTemplateBlock(TemplateCell cell, int index)
{
    public readonly TemplateCell Cell = cell;
    public readonly BlockData Block = BlockDataBase.Get(cell.BlockId)!;

    /// <summary>The index in the ghost's list of blocks, which is the build order.</summary>
    public readonly int inBlocksId = index;

    public ushort blockId => Cell.BlockId;

    /// <summary>The state byte as the template stores it.</summary>
    public byte rotation => Cell.State;

    /// <summary>False once the real block has been placed.</summary>
    public bool IsActive { get; internal set; } = true;

    public bool IsCustom => Block.shape != BlockShape.Cube;
}
