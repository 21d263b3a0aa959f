/*
 * Drives toggles, sliders, dropdowns, scroll lists and buttons through EventSystem and Input, as a
 * user would, and then reads their state and the events they raised. Controls are built on the
 * canvas of InterfaceTest, so pointer positions are pixels from the lower left corner of a 1000 x
 * 500 screen. Pointer and typing calls take effect at once, while fed keys and changes to the
 * layout need RunFrames before the result is read.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class ControlTests : InterfaceTest
{
    [Fact]
    public void A_toggle_group_has_one_active_toggle_and_silent_changes_raise_no_event()
    {
        var group = canvas.SceneObject.Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(_ => Image().SceneObject.Add<Toggle>()).ToArray();
        var seen = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            // The listener needs a copy, because a for loop has one variable for its whole run and
            // the listeners would all report 3.
            var index = i;
            toggles[i].Group = group;
            toggles[i].OnValueChanged.AddListener(isOn => seen.Add($"{index} {isOn}"));
        }
        toggles[0].IsOn = true;
        toggles[2].IsOn = true;
        // The active toggle of a group can't be switched off directly: it stays on and no event is
        // added to the list.
        toggles[2].IsOn = false;
        Assert.Equal(toggles[2], group.Active);
        Assert.Equal(["0 True", "0 False", "2 True"], seen);
        // Toggle 2 goes off as a result, yet that raises no event either, so the count stays at 3.
        toggles[1].SetSilently(true);
        Assert.Equal(toggles[1], group.Active);
        Assert.Equal(3, seen.Count);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_rounds_to_whole_numbers()
    {
        var slider = Ui.Slider(canvas.Transform, 0, 10);
        slider.Rect.Pin(Vector2.Zero, Vector2.Zero, new(432, 44));
        slider.WholeNumbers = true;
        // 216 is the middle of the 432 wide slider, which gives 5 on the range 0 to 10.
        EventSystem.PressPointer(new(216, 20));
        Assert.Equal(5, slider.Value);
        // The pointer has left the 44 high slider, but the press still holds it. 300 of 432 is
        // about 69 % of the way, which rounds to 7.
        EventSystem.MovePointer(new(300, 400));
        Assert.Equal(7, slider.Value);
        // Far beyond the right end the value is held at the maximum. After the release, moves no
        // longer count.
        EventSystem.ReleasePointer(new(2000, 20));
        Assert.Equal(10, slider.Value);
        EventSystem.MovePointer(new(0, 20));
        Assert.Equal(10, slider.Value);
    }

    [Fact]
    public void A_dropdown_opens_on_top_and_reports_the_selected_option()
    {
        var chosen = -1;
        var dropdown = Ui.Dropdown(canvas.Transform, ["a", "b", "c"], 0, value => chosen = value);
        // Pinned to the upper left corner, the field covers y 440 to 500, so a click at 480 hits
        // it.
        dropdown.Rect.Pin(new(0, 1), Vector2.Zero, new(200, 60));
        EventSystem.Click(new(50, 480));
        Assert.True(dropdown.IsOpen);
        // The point is y = 342, below the field's lower edge at 440, and falls on the option with
        // index 1.
        EventSystem.Click(new(50, 440 - 6 - 8 - 56 - 28));
        Assert.Equal(1, chosen);
        Assert.Equal("b", dropdown.Label!.Value);
        Assert.False(dropdown.IsOpen);

        RunFrames();
        EventSystem.Click(new(50, 480));
        // A click elsewhere closes the list without choosing, so chosen is still 1 below.
        EventSystem.Click(new(900, 20));
        Assert.False(dropdown.IsOpen);
        dropdown.SetSilently(2);
        Assert.Equal(1, chosen);
        Assert.Equal("c", dropdown.Label.Value);
    }

    [Fact]
    public void The_scroll_position_is_1_at_the_top_and_0_at_the_bottom()
    {
        var view = Ui.ScrollList(canvas.Transform, spacing: 0);
        view.Rect.Pin(Vector2.Zero, Vector2.Zero, new(300, 200));
        // Ten entries of 50 make 500 units of content in a view of 200, which leaves 300 to
        // scroll.
        var entries = Enumerable.Range(0, 10).Select(_ => Ui.Rect(view.Content).SetLayoutSize(height: 50)).ToArray();
        RunFrames();
        Assert.Equal(1, view.VerticalPosition);
        // At the top the first entry ends at the view's upper edge: 200 - 50 = 150.
        Assert.Equal(150, GetScreenRect(entries[0]).Item2);
        Assert.Equal(300 - view.BarWidth, entries[0].Width);
        view.VerticalPosition = 0;
        Assert.Equal(0, GetScreenRect(entries[9]).Item2);
        view.VerticalPosition = 0.5f;
        Assert.Equal(0.5f, view.VerticalPosition, 3);

        EventSystem.ScrollWheel(new(50, 50), new(0, -1));
        RunFrames(60);
        // One notch moves the content by 110 of the 300 units: 0.5 - 0.367 = 0.133. The movement
        // is spread over frames, hence the 60 frames and the coarse precision.
        Assert.Equal(0.5f - 110 / 300f, view.VerticalPosition, 2);
        // 50 notches would go far past the top, so the position has to stop at 1.
        EventSystem.ScrollWheel(new(50, 50), new(0, 50));
        RunFrames(10);
        Assert.Equal(1, view.VerticalPosition);
        EventSystem.PressPointer(new(50, 50));
        EventSystem.MovePointer(new(50, 90));
        // The content follows the pointer by its 40 units, from 150 to 190, even though it was
        // already at the top.
        Assert.Equal(190, GetScreenRect(entries[0]).Item2);
        EventSystem.ReleasePointer(new(50, 90));

        // Three entries of 50 fit into 200. The list goes back to its top and the entries get the
        // full width of 300, without room for the bar.
        foreach (var entry in entries[3..])
            EngineObject.Destroy(entry.SceneObject);
        RunFrames();
        Assert.Equal((0, 150, 300, 50), GetScreenRect(entries[0]));
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Enter)]
    public void No_key_clicks_a_covered_button(Key key)
    {
        var seen = "";
        var below = Image().SceneObject.Add<Button>();
        // Escape reaches the button as its shortcut and Enter through the selection, so the two
        // cases test different routes.
        below.Shortcut = Key.Escape;
        below.OnClick.AddListener(() => seen += "below ");
        EventSystem.Select(below.SceneObject);
        // Added later and as large as the canvas, the image lies in front of the button and blocks
        // both routes.
        var cover = Image(width: 1000, height: 500);
        EventSystem.DispatchTyping(new TypingEvent("", key, KeyModifiers.None));
        Assert.Equal("", seen);
        EngineObject.DestroyNow(cover.SceneObject);
        EventSystem.DispatchTyping(new TypingEvent("", key, KeyModifiers.None));
        Assert.Equal("below ", seen);
    }

    [Fact]
    public void A_held_Enter_does_not_answer_the_question_that_it_has_raised()
    {
        var seen = "";
        var button = Image().SceneObject.Add<Button>();
        button.OnClick.AddListener(() =>
        {
            seen += "ask ";
            var answer = Image(width: 1000, height: 500).SceneObject.Add<Button>();
            answer.Shortcut = Key.Enter;
            answer.OnClick.AddListener(() => seen += "yes ");
        });
        EventSystem.Select(button.SceneObject);
        // Press, still held, release, press again. The second true must not count as a new press,
        // or it would click the answer that the first one has just created.
        foreach (var isPressed in (bool[])[true, true, false, true])
        {
            // Checked before a key is fed, so the answer may come only from the last press.
            Assert.NotEqual("ask yes ", seen);
            Input.FeedKey(Key.Enter, isPressed);
            RunFrames();
        }
        Assert.Equal("ask yes ", seen);
    }

    [Fact]
    public void Every_control_of_the_front_window_can_be_operated_with_the_keyboard()
    {
        static void Press(params Key[] keys)
        {
            foreach (var key in keys)
                EventSystem.DispatchTyping(new TypingEvent("", key, KeyModifiers.None));
        }
        // Stands behind the backdrop. Any key that reaches it fails the test at once.
        var hidden = Ui.Button(canvas.Transform, "Behind", () => Assert.Fail("reached through the window"));
        Ui.Backdrop(canvas.Transform);
        var column = Ui.Column(canvas.Transform);
        var clicks = 0;
        Ui.Button(column.Transform, "Press", () => clicks++);
        var toggle = Ui.Toggle(column.Transform, "Tick");
        var slider = Ui.Slider(column.Transform, 0, 20, 10);
        var dropdown = Ui.Dropdown(column.Transform, ["a", "b", "c"]);
        var input = Ui.Input(column.Transform);
        RunFrames();
        // Tab and Down both move on: Enter clicks the button, Space ticks the toggle and Right
        // raises the slider from 10 to 11.
        Press(Key.Tab, Key.Enter, Key.Down, Key.Space, Key.Tab, Key.Right);
        Assert.Equal((1, true, 11), (clicks, toggle.IsOn, slider.Value));
        // Opens the dropdown. Down then moves within its options, and Enter takes the third one
        // and gives the selection back to the dropdown.
        Press(Key.Down, Key.Enter);
        RunFrames();
        Press(Key.Down, Key.Down, Key.Enter);
        Assert.Equal((2, false), (dropdown.Value, dropdown.IsOpen));
        Assert.Equal(dropdown.SceneObject, EventSystem.Selected);
        RunFrames();
        Press(Key.Tab);
        Assert.True(input.IsFocused);
        // From the last control Tab wraps round to the first button of the column, not to the
        // hidden one.
        Press(Key.Tab, Key.Enter);
        Assert.Equal(2, clicks);
        Assert.NotEqual(hidden.SceneObject, EventSystem.Selected);
    }
}
