/*
 * Returns the placedBlock reference, which callers must check for null.
 */
namespace Tamberlyn.Game;

public sealed partial class ItemPlaceData
{
    public BlockData? GetPlaced() => placedBlock;
}
