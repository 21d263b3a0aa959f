namespace Tamberlyn.Game;

public sealed partial class LobbyScene
{
    const int ReconnectDelayMilliseconds = 100;

    /// <summary>Rejoins the last session if the player accepted the offer to reconnect. Returns whether it did.</summary>
    public static bool TryStartReconnect()
    {
        if (Instance is not { } lobby || PlayerPrefs.GetString(NetworkManager.ShouldReconnectKey) != "true")
            return false;
        PlayerPrefs.SetString(NetworkManager.ShouldReconnectKey, "false");
        lobby.TryReconnect().Forget();
        return true;
    }

    async Task TryReconnect()
    {
        LoadingMenu.Existing.OrNull()?.Show();
        await Task.Delay(ReconnectDelayMilliseconds);
        // The player has been told about the lost connection by the offer itself.
        NetworkCheckServer.IsWasDisconnected = NetworkCheckServer.IsServerExited = false;
        if (this.Exists() && !SessionLobby.TryJoinLastSession())
            HideLoadingMenu();
    }
}
