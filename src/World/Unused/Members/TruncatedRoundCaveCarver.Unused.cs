/*
 * Lets other code read the carver's height without changing it.
 */
namespace Tamberlyn.World;

public sealed partial class TruncatedRoundCaveCarver
{
    public int Height => height;
}
