/*
 * Exports the block and rotation changes as object arrays, each built from CopyLocked's result.
 */
namespace Tamberlyn.Game;

public sealed partial class BlockEdits
{
    public object[] GetChangedDuringPlayBlockArray() => PairArray.From(CopyLocked(changedDuringPlayBlocks));

    public object[] GetChangedDuringPlayRotationsArray() => PairArray.From(CopyLocked(changedDuringPlayRotations));
}
