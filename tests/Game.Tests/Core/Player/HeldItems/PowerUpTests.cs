/*
 * Checks power-ups from the menu to their end. PowerUpManager holds the active one, and the tests
 * either choose through the menu or call SetActive and ClearActive directly to skip the waiting.
 * Effects are read from the settings they change, such as walking speed or jump height, and must
 * go back to the old value when a power-up with a duration ends.
 */
namespace Tamberlyn.Game.Tests.Core.Player.HeldItems;

public sealed class PowerUpTests : SurvivalTest
{
    static PowerUpManager Manager => PowerUpManager.Instance!;

    [Fact]
    public void A_power_up_is_chosen_in_the_menu_blinks_ends_and_blocks_the_next_choice()
    {
        EnterSurvival();
        // The choice takes effect with a delay, hence none right after the click.
        Drive("key P\nclick object speed\nexpect power-up = none\nwait-for power-up = speed\nexpect no object PowerUpsMenu");
        Assert.Equal(4.4f * 1.4f, MeasureSpeed(), 0.1f);
        // A second choice while speed is active brings a refusal and leaves speed running.
        Drive("key P\nclick object jump\nwait-for \"Not yet\"\nexpect power-up = speed\nclick object Ok\nwait 0.2\nkey P\nwait-for no object PowerUpsMenu");

        var icon = Local.playerInterface.activePowerUp!;
        Assert.Equal(1, icon.Color.A);
        Manager.ClearActive();
        // Three seconds are short enough to watch the whole course, from blinking to the end.
        Manager.SetActive(new SpeedUpPowerUp { duration = 3, Value = 1 });
        RunFrames(30);
        Drive("expect \"0:03\"");
        // After 60 frames in all the icon is fully transparent, and after 60 more it is opaque
        // again, so one blink takes 120 frames.
        RunFrames(30);
        Assert.Equal(0, icon.Color.A, 0.05f);
        RunFrames(60);
        Assert.Equal(1, icon.Color.A, 0.05f);
        // This is not the power-up's remaining time, which is below three seconds here, but a
        // separate and much longer count.
        Assert.Equal("4:58", Manager.SetMinSec("{0}:{1}"));
        Drive("wait-for power-up = none");
        Assert.Equal(0, icon.Color.A);
        Drive("expect no \"0:01\"");
        Assert.Equal(4.4f, Player.configData.walkSpeed, 0.001f);
    }

    [Fact]
    public void Every_power_up_changes_its_setting_and_restores_it()
    {
        EnterSurvival();
        // Maps a power-up's id to the value it raises. These are functions because the value is
        // read before, during and after the effect. A new power-up in the database needs an entry
        // here, or the count check fails.
        var settings = new Dictionary<string, Func<float>>
        {
            ["mining"] = static () => Local.Actions.MiningCoefficient,
            ["damage"] = static () => Local.Actions.DamageCoefficient,
            ["endurance"] = static () => Player.configData.drowning.absoluteAirValue,
            ["experience"] = static () => Player.ExpCoefficient,
            ["featherFall"] = static () => Player.configData.gravity,
            ["jump"] = static () => Player.configData.jumpHeight,
            ["regeneration"] = static () => State.health + State.hunger,
            ["speed"] = static () => Player.configData.walkSpeed,
            ["swimming"] = static () => Player.configData.swimSpeed,
            ["vampirism"] = static () => Local.Actions.VampirismCoefficient,
        };
        (State.health, State.hunger) = (5, 5);
        Assert.Equal(settings.Count, GameDataBase.Instance.powerUps.Length);
        foreach (var powerUp in GameDataBase.Instance.powerUps)
        {
            var before = settings[powerUp.id]();
            Manager.SetActive(powerUp);
            Assert.True(settings[powerUp.id]() > before, powerUp.id);
            Manager.ClearActive();
            // ClearActive takes back an effect that has a duration. One without a duration acts at
            // once and keeps its result, for which 120 is expected.
            Assert.Equal(powerUp.HasDuration ? before : 120, settings[powerUp.id](), 0.001f);
        }
    }
}
