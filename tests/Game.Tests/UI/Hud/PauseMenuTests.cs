/*
 * Opens the pause menu in a world of one's own and in one that friends can enter, and compares the
 * state before and after a wait long enough for hunger to fall. The first must not change at all,
 * the second must go on. ReadWorld takes the snapshots for the first case and needs a creature in
 * the world.
 */
namespace Tamberlyn.Game.Tests.UI.Hud;

/// <summary>The world behind the pause menu.</summary>
public sealed class PauseMenuTests : GuestTest
{
    const string World = $"{FlatWorld} mode=Survival hour=10";
    const string Pause = "wait-for loaded = true\nkey Escape\nwait-for object Resume\nwait 0.1";

    /// <summary>Longer than the player takes to get hungrier.</summary>
    static void WaitForHunger() => RunFrames(110, 0.3);

    [Fact]
    public void A_world_that_nobody_else_can_enter_stands_still_behind_the_menu_and_those_that_it_opens()
    {
        EnterWorld(World);
        // The wolf is already Mad when the menu opens, so in a running world it would move and
        // bite, and the snapshots would differ.
        Drive($"spawn wolf ~ ~ ~7\nwait-for creature-state wolf = Mad\n{Pause}");
        var (paused, tick, now) = (ReadWorld(), Runner.Tick, Time.Now);
        WaitForHunger();
        Drive("click object Settings\nclick object NextQuality\nclick object SaveSettings\nwait 1");
        Assert.Equal(paused, ReadWorld());
        Drive("click object Ok\nkey Escape\nclick object Character\nwait 1\nsave");
        var preview = SceneObject.FindFirst<CharacterMenu>()!.playerEntityPreview.Model.SceneObject.Get<Animator>()!;
        // The character preview has to keep moving although the world stands still, so its pose is
        // compared at two moments.
        var pose = preview.GetState().NormalizedTime;
        Drive("wait 0.3");
        Assert.NotEqual(pose, preview.GetState().NormalizedTime);

        Drive("click object CharacterMenu/Close\nclick object Resume\nwait 0.1");
        // The ticks of the pause are not made up for.
        Assert.InRange(Runner.Tick - tick, 1, (Time.Now - now) * Session.Runner.TickRate + 1);
        Drive("wait-for health < 20");

        Drive("key Escape\nwait 0.1");
        // Quitting has to work while the world is paused, too.
        App.Quit();
        RunUntil(static () => App.IsQuitting);
    }

    [Fact]
    public void A_world_that_friends_can_enter_goes_on()
    {
        HostHere(World);
        Drive(Pause);
        var (clock, hunger) = (LightDayNight.Instance!.realtimeCurrent, Player.stateData.hunger);
        WaitForHunger();
        Assert.True(LightDayNight.Instance.realtimeCurrent > clock && Player.stateData.hunger < hunger);
        Drive("spawn wolf ~ ~ ~5\nwait-for health < 20\nexpect no object Resume");
    }

    /// <summary>
    /// Positions become text so that the whole snapshot can be compared as one value. The first
    /// active creature is the wolf spawned by the test.
    /// </summary>
    static (float Clock, int Hunger, int Health, string Positions) ReadWorld() =>
        (LightDayNight.Instance!.realtimeCurrent, Player.stateData.hunger, Player.stateData.health, $"{Player.Transform.Position} {CreatureSystem.AllActiveCreatures[0].Position}");
}
