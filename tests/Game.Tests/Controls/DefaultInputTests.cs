/*
 * Checks how mouse buttons and keys become actions in the desktop input. A test feeds raw input,
 * then Run advances the frames, asks for each action once per frame and records the callbacks in
 * events, whose order is what the tests compare. Input fed between two calls of Run is seen by the
 * next frame.
 */
namespace Tamberlyn.Game.Tests.Controls;

public class DefaultInputTests : GameTest
{
    readonly DefaultInput input = new();
    readonly List<string> events = [];

    public DefaultInputTests() => new SceneObject("Camera").Add<Camera>().IsMain = true;

    void Run(int frames, bool isClickSeparate = false)
    {
        // The frame must run first, because it takes in the fed input that the queries then read.
        for (; frames > 0; frames--)
        {
            RunFrames();
            input.IsLeftMouseClick(_ => events.Add("use"));
            if (isClickSeparate)
                input.IsHitClick(_ => events.Add("click"));
            input.IsLeftMouseHold(_ => events.Add("hit"), _ => events.Add("end"), isClickSeparate);
            input.IsMiddleMouseDown(_ => events.Add("pick"));
        }
    }

    /// <summary>
    /// Button 1 gives "use" despite the name IsLeftMouseClick, and only once in three frames.
    /// Button 0 gives "hit" in each held frame and "end" after its release.
    /// </summary>
    [Fact]
    public void Each_mouse_button_triggers_its_own_action()
    {
        Input.FeedButton(1, true);
        Run(3);
        Input.FeedButton(1, false);
        Input.FeedButton(0, true);
        Run(3);
        Input.FeedButton(0, false);
        Input.FeedButton(2, true);
        Run(3);
        Assert.Equal(["use", "hit", "hit", "hit", "end", "pick"], events);
    }

    /// <summary>
    /// At 60 frames per second, 17 frames last 0.283 s and 20 last 0.333 s, on either side of the
    /// limit. A short press becomes a click upon release, while a long one gives hits from the
    /// limit on and no click.
    /// </summary>
    [Theory]
    [InlineData(17, "click")]
    [InlineData(20, "hit hit end")]
    public void A_press_of_three_tenths_of_a_second_is_a_hold(int frames, string expected)
    {
        Input.FeedButton(0, true);
        Run(frames, isClickSeparate: true);
        Input.FeedButton(0, false);
        Run(1, isClickSeparate: true);
        Assert.Equal(expected, string.Join(' ', events));
    }

    /// <summary>
    /// Three presses are fed: one that is over before a frame runs, one that lasts a frame, and one
    /// that begins in the frame in which the second ends. Reading just the current button state
    /// would lose the first and merge the others.
    /// </summary>
    [Theory]
    [InlineData(false, "hit end hit end hit end")]
    [InlineData(true, "click click click")]
    public void A_press_acts_even_if_it_ends_or_is_repeated_within_one_frame(bool isClickSeparate, string expected)
    {
        Input.FeedButton(0, true);
        Input.FeedButton(0, false);
        Run(2, isClickSeparate);
        Input.FeedButton(0, true);
        Run(1, isClickSeparate);
        Input.FeedButton(0, false);
        Input.FeedButton(0, true);
        Run(1, isClickSeparate);
        Input.FeedButton(0, false);
        Run(1, isClickSeparate);
        Assert.Equal(expected, string.Join(' ', events));
    }

    [Fact]
    public void Key_bindings_are_parsed_by_name_and_errors_report_the_line()
    {
        KeyBinding Read(string text) => new(DataNode.Parse(new StringReader(text), "Keys.yaml"));

        Input.FeedKey(Key.Up, true);
        Input.FeedButton(4, true);
        RunFrames();
        // One held key of the list is enough: W is up and Up is down.
        Assert.True(Read("[W, Up]").IsDown);
        Assert.True(Read("MouseForward").IsHeld);
        Assert.False(Read("[]").IsHeld);
        // The first key of a binding gives its name, so W is not mentioned.
        Assert.Equal(["1", "Left Shift", "Middle button", "no key"], [Read("[Digit1, W]").DisplayName, Read("LeftShift").DisplayName, Read("MouseMiddle").DisplayName, Read("[]").DisplayName]);
        Assert.Contains("Keys.yaml:1", Assert.Throws<DataException>(() => Read("MouseUp")).Message);
    }
}
