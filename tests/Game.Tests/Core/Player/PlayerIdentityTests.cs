/*
 * Enters a world and checks that the network session and the saved player both use the id that
 * belongs to the key file in the data folder.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Player;

public class PlayerIdentityTests : RealGameTest
{
    [Fact]
    public void The_id_in_a_world_is_that_of_the_key_in_the_data_folder()
    {
        EnterWorld();
        var runner = Runner.Instances.Single(static candidate => candidate.IsRunning);
        var id = Identity.LoadOrCreate(Path.Combine(App.PersistentPath, "player.key")).Id;

        Assert.Equal(id, runner.GetUserId(runner.LocalPlayer));
        Assert.Equal(id, PlayerSaveUtil.GetPlayerId());
    }
}
