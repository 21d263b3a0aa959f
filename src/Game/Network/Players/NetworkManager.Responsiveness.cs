namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    /// <summary>Tells the local player whose connection is interrupted, as long as it is. The session waits for them.</summary>
    void ShowUnresponsivePlayers()
    {
        if (Game.LocalPlayer.Instance?.playerInterface is not { } hud)
            return;
        foreach (var player in PlayerEntity.All)
            if (Runner?.IsUnresponsive(player.GetPlayer()) == true)
                hud.privateMessageView.SendPrivateMessage(string.Format(LocalizationManager.GetLocalizeData().playerNotAnswering, ForeignText.Isolate(player.Nickname)));
    }
}
