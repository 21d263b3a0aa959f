namespace Tamberlyn.Game;

public sealed partial class PlayerActions
{
    partial void ShowStationView(BlockData station) => player.playerInterface.ShowStation(station);
}
