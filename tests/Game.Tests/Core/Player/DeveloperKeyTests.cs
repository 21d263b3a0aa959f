/*
 * Presses right Alt with various letters, first in a normal build, where Z must leave the player
 * on the ground, then with testBuild switched on. The keys run in a fixed order against one world,
 * and their combined effects are checked after the loop.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public sealed class DeveloperKeyTests : SurvivalTest
{
    [Fact]
    public void Developer_keys_work_in_test_builds_only_and_open_no_window()
    {
        EnterSurvival();
        // An empty inventory makes the later counts of 64 the work of the keys alone.
        Local.Inventory.ClearAll();
        PressWithRightAlt(Key.Z);
        Drive("wait 0.1\nexpect grounded = true");

        Config.Instance.testBuild = true;
        try
        {
            var hour = LightDayNight.Instance!.realtimeCurrent;
            foreach (var key in (Key[])[Key.L, Key.I, Key.T, Key.O, Key.N, Key.M, Key.Z])
            {
                PressWithRightAlt(key);
                // The key is part of both tuples so that a failure names it. N hides the interface
                // and M, next in line, must find or make it visible again.
                Assert.Equal((key, false, key != Key.N), (key, InputLock.Player.IsLocked, Local.playerInterface.SceneObject.ActiveSelf));
            }
            Drive("wait-for grounded = false\nexpect health = 19\nexpect item-count dynamite = 64\nexpect item-count bucketWater = 64");
            Assert.Equal(hour + 0.25f, LightDayNight.Instance.realtimeCurrent, 0.01f);
        }
        finally
        {
            // The configuration is shared, so the flag is reset even when a check fails.
            Config.Instance.testBuild = false;
        }
    }

    static void PressWithRightAlt(Key key)
    {
        foreach (var isDown in (bool[])[true, false])
        {
            // Alt goes down before the letter, so it is already held when the letter arrives. Two
            // frames let the game see each state.
            Input.FeedKey(Key.RightAlt, isDown);
            Input.FeedKey(key, isDown);
            RunFrames(2);
        }
    }
}
