/*
 * Checks that weather set by the host reaches a guest, and that the host acts on a guest's weather
 * command only once that guest is an admin.
 */
namespace Tamberlyn.Game.Tests.Core.Weather;

public class GuestWeatherTests : GuestTest
{
    [Fact]
    public void The_masters_command_switches_weather_on_for_guests_but_a_guest_cannot_spawn_a_tornado()
    {
        var host = Host("seed=1 size=small biome=Steppe type=Flat bare=true");
        Join();
        WorldEntity.Instance!.weather = 0;
        host.Drive("weather rain");
        Drive("wait-for weather = Rain");

        LogGuard.Allow("RPC_ServerSpawnTornado");
        NetworkManager.RPC_ServerSpawnTornado(Runner, new TornadoState(0, new(50, 50), Vector2.UnitX, 1, 1, 3, true), 0);
        host.Drive($"console \"add_admin {Player.Nickname}\"");
        Drive("wait-for admin = true\nconsole \"set_weather general thunderstorm\"");
        RunUntil(() => host.Read("weather") == "Thunderstorm");
        // The thunderstorm was asked for after the tornado, so by now the earlier request has had
        // time to arrive.
        host.Drive("expect tornadoes = 0");
    }
}
