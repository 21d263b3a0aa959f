/*
 * Exposes the index of the block's Cell, read at each access.
 */
namespace Tamberlyn.Game;

public sealed partial class BuildingTemplateBlock
{
    public int blockInStructID => Cell.Index;
}
