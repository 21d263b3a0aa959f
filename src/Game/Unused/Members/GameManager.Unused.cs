/*
 * Recognises the lobby by scene index 1, so scene order matters.
 */
namespace Tamberlyn.Game;

public sealed partial class GameManager
{
    public static bool IsLobbyScene() => Scene.Active.Index == 1;
}
