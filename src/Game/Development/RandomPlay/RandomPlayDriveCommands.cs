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
        DriveCommands.Register("return-to-game", static _ => ReturnToGame);
    }

    /// <summary>Closes all screens with Escape, and respawns with Enter if the player is dead, until the player controls the figure again.</summary>
    static IEnumerator ReturnToGame()
    {
        for (var pressesEscape = true; !IsPlaying(); pressesEscape = !pressesEscape)
        {
            var key = pressesEscape || !DriveArguments.Player.isNetDied ? Key.Escape : Key.Enter;
            Input.FeedKey(key, true);
            yield return null;
            Input.FeedKey(key, false);
            yield return Wait.Seconds(0.3f);
        }
    }

    static bool IsPlaying() => (Input.CursorLock || Keys.Instance.touchControls) && !DriveArguments.Player.isNetDied && DriveArguments.Player.inputEnable && KeyboardInput.IsInputEnable();
}
