namespace Tamberlyn.Game;

public sealed partial class PlayerControllerNetwork
{
    /// <summary>Leaves the session and loads the lobby, even if leaving fails.</summary>
    public static Task Exit() => GameManager.ErrorQuitToLobby();
}
