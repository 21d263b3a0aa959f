/*
 * Tells whether a position is a key in ActiveBlockOverlays.
 */
namespace Tamberlyn.Game;

public sealed partial class BlockOverlay
{
    public static bool Contains(Vector3Int position) => ActiveBlockOverlays.ContainsKey(position);
}
