using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Drive commands for long runs of random input; tools/drives/README.md lists them.</summary>
static class RandomPlayDriveCommands
{
    public static void Register()
    {
        DriveCommands.Register("play-randomly SEED SECONDS", static line =>
        {
            var (seed, seconds) = (line.Integer(1), line.Number(2));
            return () => new RandomPlayer(seed).Play(seconds);
        });
        DriveCommands.Register("visit-worlds COUNT SECONDS", static line =>
        {
            var (count, seconds) = (line.Integer(1), line.Number(2));
            return () => WorldVisits.Run(count, seconds);
        });
        DriveCommands.Register("return-to-game", static line => () => ReturnToGame(line));
    }

    /// <summary>Closes all screens with Escape, cancels a building that is being placed, and clicks Respawn if the player is dead, until the player controls the figure again.</summary>
    static IEnumerator ReturnToGame(DriveLine line)
    {
        while (!IsPlaying())
        {
            line.Status = $"dead: {DriveArguments.Player.isNetDied}, on screen: {DescribeFront()}";
            var respawn = DriveArguments.Local.playerInterface.deathView.respawnButton;
            if (EventSystem.RaycastAll(respawn.Rect.ScreenCenter) is [var front, ..] && front.Transform.IsSelfOrDescendantOf(respawn.Transform))
            {
                // The button unlocks after a countdown.
                Input.FeedMouse(respawn.Rect.ScreenCenter, default);
                Input.FeedButton(0, true);
                yield return null;
                Input.FeedButton(0, false);
            }
            else
            {
                Input.FeedKey(Key.Escape, true);
                yield return null;
                Input.FeedKey(Key.Escape, false);
            }
            yield return Wait.UnscaledSeconds(0.3f);
        }
    }

    /// <summary>The names of the UI element in the middle of the screen and of its ancestors.</summary>
    static string DescribeFront()
    {
        var names = new List<string>();
        for (var transform = EventSystem.RaycastAll(new Vector2(Screen.Width, Screen.Height) / 2).FirstOrDefault()?.Transform; transform is not null; transform = transform.Parent)
            names.Insert(0, transform.SceneObject.Name);
        return string.Join('/', names);
    }

    /// <summary>Also false while Escape would do something other than open the pause menu, such as cancel a building that is being placed.</summary>
    static bool IsPlaying() => BackHandler.Front?.Get<PlayerInterface>() is not null && (Input.CursorLock || Keys.Instance.touchControls) && !DriveArguments.Player.isNetDied && DriveArguments.Local.inputEnable && KeyboardInput.IsInputEnable();
}
