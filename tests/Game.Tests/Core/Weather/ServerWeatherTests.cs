/*
 * Starts a dedicated server and a guest as separate processes, and checks that a tornado and a
 * lightning bolt ordered on the server change the blocks and the health that the guest sees.
 */
namespace Tamberlyn.Game.Tests.Core.Weather;

public class ServerWeatherTests : MultiplayerTest
{
    [Fact]
    public void Storms_and_tornadoes_of_a_dedicated_server_do_damage_near_its_guests()
    {
        var port = FreePort.Find();
        var server = StartOfficialServer($"port: {port}\nisUseCustomSettings: true\nworldBiome: Steppe\nseed: 1");
        server.WaitForLog("is open");
        var guest = Start("guest", "--server", $"127.0.0.1:{port}", "--join", SessionManager.OfficialWorldName);
        guest.Drive("wait-for loaded = true\nwait-for grounded = true\nteleport ~ ~ ~");
        var cell = guest.Read("cell").Split(' ');
        guest.AnchorAt(string.Join(' ', cell));
        guest.Drive("fill ~-8 ~ ~-8 ~8 ~ ~8 herbGreen\nwait 3");
        const string Meadow = "world-hash ~-8 ~ ~-8 ~8 ~ ~8";
        // The hash covers the 17 by 17 herbs just planted, so one broken plant is enough to change
        // it.
        var before = guest.Read(Meadow);
        // Each wanders where it likes, and may leave the meadow before it breaks anything.
        for (var tornadoes = 0; guest.Read(Meadow) == before; tornadoes++)
        {
            // Ends the loop with a clear message if 20 tornadoes in a row miss the meadow.
            Assert.True(tornadoes < 20, "no tornado broke anything");
            server.Drive($"tornado {string.Join(' ', cell)}");
            guest.Drive("wait-for tornadoes > 0\nwait 5");
        }
        guest.Drive("end-arrival");
        server.Drive($"lightning {string.Join(' ', cell)}");
        guest.Drive("wait-for health < 10");
    }
}
