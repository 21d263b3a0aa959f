/*
 * Checks that messages on the screen do not get in each other's way: notices follow one another in
 * time, and a tool tip finds a free place beside what is already shown.
 */
namespace Tamberlyn.Game.Tests.Services;

public sealed class NotificationTests : ServicesTest
{
    [Fact]
    public void A_second_notice_waits_until_the_first_has_left()
    {
        StartInLobby();
        // Both notices are requested before a frame runs, so the second has to queue behind the
        // first.
        foreach (var title in (string[])["First", "Second"])
            NotificationView.Show(CanvasUtil.GetCanvasTransform()!, _ => title, static _ => "Text");
        Drive("wait-for \"First\"\nwait 1\nexpect no \"Second\"\nwait-for \"Second\"\nexpect no \"First\"\nwait 6\nexpect no object NotificationView");
    }

    [Fact]
    public void A_tip_makes_room_for_a_notice_and_the_quest_arrow()
    {
        EnterWorld($"{FlatWorld} mode=survival");
        Drive("wait-for loaded = true\nset-block ~3 ~ ~3 woodOak\nstart-quest 0\nwait-for object QuestArrow");
        NotificationView.Show(CanvasUtil.GetCanvasTransform()!, static _ => "First", static _ => "Text");
        Drive("wait 0.3");
        // The tip comes last, so it is the one that has to give way.
        Local.playerInterface.ShowToolTip("There is no room for it here.");
        Drive("wait 0.1");
        var area = (RectTransform)Local.playerInterface.Transform;
        var (tip, notice, arrow) = (GetBounds("ToolTip"), GetBounds(nameof(NotificationView)), GetBounds("QuestArrow"));
        Assert.False(tip.Overlaps(notice) || tip.Overlaps(arrow), $"{tip} {notice} {arrow}");
        Assert.True(tip.Y > area.Height / 2, $"{tip} covers the crosshair");

        // Measures each object in the rectangle of the player interface, because bounds taken in
        // different parents could not be compared.
        Rect GetBounds(string name) => ((RectTransform)SceneObject.Find(name)!.Transform).GetBoundsIn(area);
    }
}
