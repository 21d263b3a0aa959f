namespace Tamberlyn.Game;

public sealed partial class PlayerActions
{
    partial void ShowStationView(BlockData station) => player.playerInterface.OrNull()?.ShowStation(station);
}
