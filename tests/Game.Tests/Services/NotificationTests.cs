namespace Tamberlyn.Game.Tests.Services;

public sealed class NotificationTests : ServicesTest
{
    [Fact]
    public void A_second_notice_waits_until_the_first_has_left()
    {
        StartInLobby();
        foreach (var title in (string[])["First", "Second"])
            NotificationView.Show(CanvasUtil.GetCanvasTransform()!, _ => title, static _ => "Text");
        Drive("wait-for \"First\"\nwait 1\nexpect no \"Second\"\nwait-for \"Second\"\nexpect no \"First\"\nwait 6\nexpect no object NotificationView");
    }
}
