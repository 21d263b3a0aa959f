using System.Numerics;

namespace Tamberlyn.Engine.Tests.Controls;

public sealed class InputTests : EngineTest
{
    public InputTests() => Input.Reset();

    [Fact]
    public void A_key_press_shorter_than_a_frame_is_reported_once()
    {
        Input.FeedKey(Key.Space, true);
        Input.FeedKey(Key.Space, false);
        RunFrames();
        Assert.True(Input.KeyDown(Key.Space) && Input.GetKey(Key.Space) && Input.KeyUp(Key.Space));
        RunFrames();
        Assert.False(Input.KeyDown(Key.Space) || Input.GetKey(Key.Space) || Input.KeyUp(Key.Space));
    }

    [Fact]
    public void Key_repeat_raises_typing_events_but_no_key_presses()
    {
        Input.FeedKey(Key.Backspace, true);
        RunFrames();
        Input.FeedKey(Key.Backspace, true);
        RunFrames();
        Assert.False(Input.KeyDown(Key.Backspace));
        Assert.True(Input.GetKey(Key.Backspace));
        Assert.Equal(Key.Backspace, Assert.Single(Input.TypingEvents).Key);
    }

    [Fact]
    public void Reading_an_axis_does_not_change_it()
    {
        Input.FeedKey(Key.D, true);
        Input.FeedMouse(new Vector2(10, 10), new Vector2(4, 0));
        Input.FeedMouse(new Vector2(12, 10), new Vector2(2, 0));
        RunFrames();
        Assert.Equal(1, Input.Axis("Horizontal"));
        Assert.Equal(Input.Axis("Mouse X"), Input.Axis("Mouse X"));
        Assert.Equal(new Vector2(6, 0), Input.MouseDelta);
        RunFrames();
        Assert.Equal(0, Input.Axis("Mouse X"));
    }

    [Fact]
    public void The_mouse_can_emulate_a_touch()
    {
        Input.MouseAsTouch = true;
        Input.FeedMouse(new Vector2(5, 5), default);
        Input.FeedButton(0, true);
        Input.FeedButton(0, false);
        var phases = new List<TouchPhase>();
        for (var frame = 0; frame < 3; frame++)
        {
            RunFrames();
            phases.AddRange(Input.Touches.Select(touch => touch.Phase));
        }
        Assert.Equal([TouchPhase.Began, TouchPhase.Ended], phases);
    }

    [Fact]
    public void Touch_ids_stay_stable_while_other_fingers_come_and_go()
    {
        Input.FeedTouch(900, Vector2.Zero, TouchPhase.Began);
        Input.FeedTouch(901, Vector2.One, TouchPhase.Began);
        RunFrames();
        Input.FeedTouch(900, Vector2.Zero, TouchPhase.Ended);
        RunFrames(2);
        Input.FeedTouch(902, Vector2.One, TouchPhase.Began);
        RunFrames();
        Assert.Equal([1, 0], Input.Touches.Select(touch => touch.Id));
    }

    [Fact]
    public void Losing_focus_releases_all_keys_and_buttons()
    {
        Input.FeedKey(Key.W, true);
        Input.FeedButton(1, true);
        RunFrames();
        Input.FeedFocusLost();
        RunFrames();
        Assert.True(Input.KeyUp(Key.W) && Input.MouseUp(1));
        Assert.False(Input.GetKey(Key.W) || Input.GetMouse(1));
    }
}
