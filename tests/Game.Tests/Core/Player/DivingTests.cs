/*
 * Checks the warning that tells a diver to swim up, and the air supply behind it. Dive builds a
 * column of water above the ground and puts the player near its top; the tests then hold keys or
 * let time pass and watch State.air and the private messages. IsWarned searches the message list
 * for the exact hint, so it stays true for as long as the message is listed.
 */
using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game.Tests.Core.Player;

public class DivingTests : SurvivalTest
{
    const string Hint = "Swim up now! [Space]";

    static bool IsWarned => Local.playerInterface.privateMessageView.Messages.Contains(Hint);

    [Theory]
    [InlineData(5)]
    [InlineData(23)]
    public void A_diver_who_swims_up_at_the_warning_arrives_unhurt_and_can_dive_again(int depth)
    {
        EnterSurvival();
        Dive(depth);
        // Control takes the diver down while the air runs out, so the way up starts from the depth
        // reached by then.
        Input.FeedKey(Key.LeftControl, true);
        RunUntil(static () => IsWarned, static () => $"air {State.air} at {Player.Transform.Position}");
        // Nobody reacts at once.
        RunFrames(60);
        Input.FeedKey(Key.LeftControl, false);
        Input.FeedKey(Key.Space, true);
        RunUntil(static () => !State.isUnderwater);
        Assert.Equal(20, State.health);
        // The upper bound keeps the warning from coming far too early, the lower one from coming
        // too late.
        Assert.InRange(State.air, 1, 20);
        // Space is still held, which keeps the diver up while the air refills.
        Drive("wait 2\nexpect air = 100");
        Input.FeedKey(Key.Space, false);
    }

    [Theory]
    [InlineData("creative")]
    [InlineData("potion")]
    [InlineData("power-up")]
    public void Who_has_air_for_longer_is_not_warned_yet(string reason)
    {
        EnterSurvival();
        if (reason == "creative")
            Player.ChangeGodModeLPC(true);
        else if (reason == "potion")
            Local.AddEffect(PotionType.Respiration, 60, 60, 0);
        else
        {
            GameDataBase.Instance.powerUps.First(static powerUp => powerUp is EndurancePowerUp).Activate(Local);
            // The dive has to start with the enlarged supply of 200, so the refill is awaited
            // first.
            RunUntil(static () => State.air == 200);
        }
        Dive(10);
        var endTime = Time.Now + 12;
        // Ends at a warning or after 12 s, whichever comes first, and the check below tells the
        // two apart.
        RunUntil(() => IsWarned || Time.Now > endTime);
        Assert.False(IsWarned);
    }

    [Fact]
    public void Behind_the_loading_screen_nobody_loses_air()
    {
        EnterSurvival();
        Player.IsLoaded = false;
        Dive(10);
        Drive("wait 3\nexpect air = 100");
        Player.IsLoaded = true;
        // The same water now takes air, so the full value before was due to the loading screen.
        Drive("wait 3\nexpect air < 100");
    }

    /// <summary>
    /// For depth 5 the water fills heights 0 to 4 and the feet go to 3, two cells below the
    /// surface.
    /// </summary>
    static void Dive(int depth) => Drive($"fill ~-1 ~ ~-1 ~1 ~{depth - 1} ~1 water\nteleport ~ ~{depth - 2} ~\nwait-for move-state = Swim");
}
