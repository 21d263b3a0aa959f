/*
 * Finds a filled variant by block id or by output item, and yields null when the id has no block
 * or no entry matches.
 */
namespace Tamberlyn.Game;

public sealed partial class ItemEmptyData
{
    public List<FilledVariant> GetAllOutput() => filled;

    public FilledVariant? GetOutput(byte interactedBlockId) =>
        BlockDataBase.Get(interactedBlockId) is { } block ? GetOutput(block) : null;

    public FilledVariant? GetOutput(ItemData? outputFilledItem) => filled.Find(entry => entry.outputFilledItem == outputFilledItem);
}
