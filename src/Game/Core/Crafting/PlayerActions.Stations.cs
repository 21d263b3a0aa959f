/*
 * Opens a station's window, passing on the cell it occupies.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerActions
{
    partial void ShowStationView(BlockData station, Vector3Int cell) => player.playerInterface.ShowStation(station, cell);
}
