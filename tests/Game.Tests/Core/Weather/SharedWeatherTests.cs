namespace Tamberlyn.Game.Tests.Core.Weather;

public class SharedWeatherTests : MultiplayerTest
{
    [Fact]
    public void A_late_guest_sees_the_same_weather_bolt_and_tornadoes()
    {
        var host = Host("seed=1 size=small biome=Steppe type=Flat bare=true");
        // Rain has no lightning of its own, so the only strikes are the ones that the test makes.
        host.Drive("weather rain\ntornado 60 0 60\nwait-for tornado 0 != none");
        var guest = Join(link: new Link(Loss: 0.05, DelayMilliseconds: 30));
        guest.Drive("wait-for weather = Rain\nwait-for tornadoes = 1");

        host.Drive("tornado 200 0 200\nlightning 20 0 230");
        guest.Drive("wait-for tornadoes = 2\nwait-for last-strike = 20 230");
        ExpectSameTornado(host, guest, 0);
        ExpectSameTornado(host, guest, 1);

        host.Drive($"console \"add_admin {guest.Read("nickname")}\"");
        guest.Drive("wait-for admin = true\nconsole \"set_weather general none\"");
        host.Drive("wait-for weather = none\nexpect tornadoes = 0");
        guest.Drive("wait-for tornadoes = 0");

        host.Drive("weather supercell");
        guest.Drive("wait-for weather = Supercell\nwait-for tornadoes > 0\nwait-for last-strike != 20 230");
    }

    /// <summary>The two readings are not simultaneous and the tornado moves, so a slow machine gets several attempts.</summary>
    static void ExpectSameTornado(GameProcess host, GameProcess guest, int id)
    {
        Vector3 Read(GameProcess peer) => Vector3.Create([.. peer.Read($"tornado {id}").Split(' ').Select(float.Parse)]);
        Assert.Contains(Enumerable.Range(0, 200).Select(_ => Vector3.Distance(Read(host), Read(guest))), static distance => distance < 6);
    }
}
