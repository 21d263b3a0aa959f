/*
 * Plays one night with a host and a guest process, to check that time only jumps to the morning
 * when both are in bed. The host's clock starts at 21:00, and text scripts then drive the two
 * sides in turn.
 */
namespace Tamberlyn.Game.Tests.Network;

public sealed class SleepTests : GuestTest
{
    const string GoToBed = "aim ~ ~ ~2\nclick right\nwait-for activity = sleeping";

    [Fact]
    public void The_night_passes_once_everyone_is_in_bed_and_a_hurt_sleeper_wakes_up()
    {
        HostHere(FlatWorld + " mode=Survival");
        var guest = JoinProcess();
        Drive("wait-for players = 2");
        var (clock, hours) = (LightDayNight.Instance!, 0);
        clock.SetTime(21 / 24f);
        clock.HourPass += _ => hours++;
        Drive($"{PlaceBed(116)}\n{GoToBed}\nwait-for \"The night passes once everyone is in bed. Still awake: 1\"");
        guest.Drive("wait-for \"In bed: 1 of 2 players\"");
        Drive("end-arrival");
        Player.DamageSelf(1);
        // Back in bed alone for four seconds, the host must still see an hour before 22, because
        // the guest is awake.
        Drive($"wait-for activity = none\nwait 0.5\n{GoToBed}\nwait 4\nexpect hour < 22");

        guest.Drive($"{PlaceBed(122)}\n{GoToBed}\nwait-for activity = none\nexpect hour > 5\nexpect hour < 7");
        Drive("wait-for activity = none\nexpect hour > 5.9\nexpect hour < 7\nwait 2\nexpect hour < 7");
        // From 21:00 to 6:00 nine hours begin, 22 through 6, so a jump that skipped HourPass would
        // fail here.
        Assert.InRange(hours, 9, 10);
    }

    static string PlaceBed(int x) => $"wait-for loaded = true\nwait 1.1\nteleport {x} 66 120\ngive bedRed\naim ~ ~-1 ~2 top\nclick right\nwait-for block ~ ~ ~2 = bedRed";
}
