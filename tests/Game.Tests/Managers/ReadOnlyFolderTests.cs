/*
 * Starts a real game process whose data folder cannot be written to, and checks that the player is
 * told, can still play and leave, and that the log has the failure but no exception.
 */
namespace Tamberlyn.Game.Tests.Managers;

/// <summary>
/// Tests of one collection do not run in parallel, so this process never competes with those of the
/// multiplayer tests.
/// </summary>
[Collection(nameof(MultiplayerTest))]
public class ReadOnlyFolderTests
{
    [Fact]
    public void A_read_only_data_folder_is_reported_and_the_game_can_be_played()
    {
        if (!OperatingSystem.IsLinux())
            return;
        // Not even root can create files here.
        var game = new GameProcess("player", "/sys/kernel");
        try
        {
            game.Restart("--world", RealGameTest.FlatWorld);
            game.Drive("wait-for \"Saving failed\"\nclick object Ok\nclick \"Agree\"\nwait-for world = ready\nset-block ~1 ~ ~ stone\nleave\nwait-for scene LobbyScene");
            Assert.Contains(game.LogLines, static line => line.Contains("world could not be saved"));
            Assert.DoesNotContain(game.LogLines, static line => line.StartsWith("[Exception]"));
        }
        finally
        {
            game.Close();
        }
    }
}
