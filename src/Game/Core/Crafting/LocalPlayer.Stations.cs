/*
 * Shows a station's window, unless the player's interface is missing.
 */
namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    partial void ShowStationView(BlockData station) => playerInterface.OrNull()?.ShowStation(station);
}
