/*
 * Joins a world hosted by a second process and checks the label and the menu of the host's player.
 * Calls on host act in that process, while plain Drive and Read act in the guest's. The positions
 * of both have to agree before a tap or a hit, so every move is followed by a wait.
 */
namespace Tamberlyn.Game.Tests.UI.Hud;

/// <summary>What a player with touch controls sees of another player, who is a real process.</summary>
public class OtherPlayerTests : GuestTest
{
    public OtherPlayerTests() => Keys.Instance.touchControls = true;

    public override void Dispose()
    {
        // Keys.Instance is shared, so the flag has to be reset for later tests.
        Keys.Instance.touchControls = false;
        base.Dispose();
    }

    [Fact]
    public void A_tap_opens_the_menu_or_hits_with_a_weapon_and_the_label_shows_the_health_nearby()
    {
        var host = Host($"{FlatWorld} mode=Survival");
        Join();
        host.Drive("wait-for loaded = true\nteleport 116 66 122");
        // The tap goes to the middle of the screen, which is where aim puts the other player.
        var (nick, tap) = (host.Read("nickname"), $"click {Screen.Width / 2} {Screen.Height / 2}");
        Drive($"wait-for loaded = true\nteleport 116 66 120\nwait-for position-of {nick} = {host.Read("position")} within 0.3\naim 116 67 122");
        var other = PlayerEntity.GetPlayerByNick(nick)!;
        var label = other.playerNick.SceneObject;
        RunUntil(() => label.ActiveInHierarchy);
        var bar = label.GetAllInChildren<Image>().Single(static image => image.Name == "Fill");

        Drive($"{tap}\nwait-for object AddFriend\nkey Escape");
        Assert.Equal((1, 1), (bar.FillAmount, label.Get<CanvasGroup>()!.Alpha));

        // From z 95 to z 122 is 27 blocks, far enough for the label to fade but not to vanish.
        MoveTo("116 66 95");
        RunUntil(() => label.Get<CanvasGroup>()!.Alpha is > 0.6f and < 0.9f);

        // A player takes damage only from attackers nearby.
        MoveTo("116 66 120");
        // With a sword in hand the same tap must hit instead of opening the menu.
        Drive($"aim 116 67 122\ngive swordIron\nwait 0.5\n{tap}\nexpect no object AddFriend");
        RunUntil(() => bar.FillAmount is > 0 and < 1);
        // The guest's bar is only a copy, so the loss is also confirmed in the host's own state.
        RunUntil(() => host.Read("health") != $"{other.configData.maxHealth}");

        // Also waits until the host has seen it.
        void MoveTo(string position)
        {
            Drive($"teleport {position}");
            host.Drive($"wait-for position-of {Player.Nickname} = {Read("position")} within 1");
        }
    }
}
