/*
 * Feeds raw buttons and keys to the engine and checks what DefaultInput and KeyBinding make of
 * them. Fed input is read after a frame has run, so each check follows RunFrames.
 */
namespace Tamberlyn.Game.Tests;

public class DefaultInputTests : GameTest
{
    readonly DefaultInput input = new();
    readonly List<string> told = [];

    public DefaultInputTests() => new SceneObject("Camera").Add<Camera>().IsMain = true;

    /// <summary>
    /// Polls once per frame, in a fixed order that also decides the order of entries made in the
    /// same frame.
    /// </summary>
    void Run(int frames)
    {
        for (; frames > 0; frames--)
        {
            RunFrames();
            input.IsLeftMouseClick(_ => told.Add("use"));
            input.IsLeftMouseHold(_ => told.Add("hit"), _ => told.Add("end"));
            input.IsMiddleMouseDown(_ => told.Add("pick"));
        }
    }

    [Fact]
    public void Each_button_of_the_mouse_does_one_thing_at_once()
    {
        Input.FeedButton(1, true);
        Run(3);
        Input.FeedButton(1, false);
        Input.FeedButton(0, true);
        Run(3);
        Input.FeedButton(0, false);
        Input.FeedButton(2, true);
        Run(3);
        // Button 1 gives one "use" in three frames, while button 0 gives a "hit" in each. Its
        // release is seen in the next frame, where "end" is polled before "pick".
        Assert.Equal(["use", "hit", "hit", "hit", "end", "pick"], told);
    }

    [Fact]
    public void Keys_are_read_from_their_names_and_mistakes_are_told_with_their_place()
    {
        KeyBinding Read(string text) => new(DataNode.Parse(new StringReader(text), "Keys.yaml"));

        Input.FeedKey(Key.Up, true);
        Input.FeedButton(4, true);
        RunFrames();
        // Up is only the second key of the list: one held key is enough.
        Assert.True(Read("[W, Up]").IsDown);
        Assert.True(Read("MouseForward").IsHeld);
        Assert.False(Read("[]").IsHeld);
        Assert.Equal(["1", "Left Shift", "Middle button", "no key"], [Read("[Digit1, W]").DisplayName, Read("LeftShift").DisplayName, Read("MouseMiddle").DisplayName, Read("[]").DisplayName]);
        Assert.Contains("Keys.yaml:1", Assert.Throws<DataException>(() => Read("MouseUp")).Message);
    }
}
