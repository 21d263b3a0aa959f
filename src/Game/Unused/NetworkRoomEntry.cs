namespace Tamberlyn.Game;

/// <summary>A room in the list of <see cref="NetworkScene"/>.</summary>
public sealed class NetworkRoomEntry : Component
{
    public Text titleText = null!;

    public void Leave() => NetworkManager.Instance?.LeaveRoom().Forget();

    public void Master() => NetworkCheckServer.SetServerCreator(true);
}
