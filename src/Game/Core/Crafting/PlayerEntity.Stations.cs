/*
 * Hands the station block to the player's interface, or does nothing without one.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    partial void ShowStationView(BlockData station) => playerInterface.OrNull()?.ShowStation(station);
}
