/*
 * Tests the editing of a text field: typing, caret, selection, clipboard, focus and events. xUnit
 * creates the class anew for each test, so the constructor provides a fresh, empty field of 300 x
 * 60 in the lower left corner. Press and Write send typing events through EventSystem, which only
 * reach the field while it has the focus. Tests therefore call Activate or click the field first.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class InputFieldTests : InterfaceTest
{
    readonly InputField input;

    public InputFieldTests()
    {
        input = Ui.Input(canvas.Transform, "Name");
        input.Rect.Pin(Vector2.Zero, Vector2.Zero, new(300, 60));
    }

    /// <summary>
    /// Sends a key without text, whereas Write sends text without a key.
    /// </summary>
    static void Press(Key key, KeyModifiers modifiers = KeyModifiers.None) => EventSystem.DispatchTyping(new TypingEvent("", key, modifiers));

    static void Write(string text) => EventSystem.DispatchTyping(new TypingEvent(text, Key.None, KeyModifiers.None));

    [Fact]
    public void Typing_edits_whole_grapheme_clusters_at_the_caret()
    {
        input.Activate();
        Write("cafe\u0301 👍🏽!");
        Press(Key.Left);
        // Removes the thumb together with its skin tone, two code points in four chars.
        Press(Key.Backspace);
        Assert.Equal("cafe\u0301 !", input.Text);
        Press(Key.Left);
        // The caret stands before the space, and one Backspace takes the e together with its
        // combining accent.
        Press(Key.Backspace);
        Write("é");
        Assert.Equal("café !", input.Text);
        Press(Key.Home);
        // Two steps with Shift select "ca", which the typed C replaces.
        Press(Key.Right, KeyModifiers.Shift);
        Press(Key.Right, KeyModifiers.Shift);
        Write("C");
        Assert.Equal("Cfé !", input.Text);
    }

    [Fact]
    public void Cut_and_paste_use_the_clipboard()
    {
        // The shortcuts follow the platform: Command on macOS, Control elsewhere.
        var shortcut = OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control;
        input.Activate();
        Write("one two");
        Press(Key.A, shortcut);
        Press(Key.X, shortcut);
        Assert.Equal("", input.Text);
        Press(Key.V, shortcut);
        // The second paste lands behind the first, so the caret must have moved to the end of the
        // pasted text.
        Press(Key.V, shortcut);
        Assert.Equal("one twoone two", input.Text);
    }

    [Fact]
    public void The_character_filter_and_limit_apply_to_typed_text()
    {
        // Returning '\0' drops the character.
        input.CharacterFilter = static character => char.IsDigit(character) ? character : '\0';
        input.CharacterLimit = 4;
        input.Activate();
        Write("a1b2\n3c4d5");
        // Dropped characters don't count towards the limit: the first four raw ones, "a1b2", would
        // have given only "12".
        Assert.Equal("1234", input.Text);
    }

    [Fact]
    public void OnEndEdit_is_raised_before_the_click_that_takes_the_focus()
    {
        var seen = new List<string>();
        var button = Image(x: 500).SceneObject.Add<Button>();
        input.OnEndEdit.AddListener(text => seen.Add("end " + text));
        button.OnClick.AddListener(() => seen.Add("click"));
        EventSystem.Click(new(50, 30));
        Assert.True(input.IsFocused);
        Write("x");
        // The field has to finish its edit before the button reacts, so that a click handler sees
        // the final text.
        EventSystem.Click(new(550, 50));
        Assert.Equal(["end x", "click"], seen);
        Assert.False(input.IsFocused);
    }

    [Fact]
    public void Enter_submits_and_Escape_reverts()
    {
        var sent = "";
        input.OnSubmit.AddListener(text => sent = text);
        input.Activate();
        Write("hello");
        Press(Key.Enter);
        Assert.Equal("hello", sent);
        Assert.False(input.IsFocused);
        input.Activate();
        Write("other");
        // Escape goes back to the text the field had when it was activated, which Enter had left
        // as "hello".
        Press(Key.Escape);
        Assert.Equal("hello", input.Text);
    }

    [Fact]
    public void Setting_the_text_raises_OnValueChanged_unless_silent()
    {
        var changes = 0;
        input.OnValueChanged.AddListener(_ => changes++);
        input.SetSilently("quiet");
        Assert.Equal(0, changes);
        input.Text = "loud";
        // Setting the same text again is no change and raises nothing, so one event remains.
        input.Text = "loud";
        Assert.Equal(1, changes);
    }

    [Theory]
    [InlineData("en", "word")]
    [InlineData("ar", "word")]
    [InlineData("ar", "كلمة")]
    public void A_long_line_scrolls_to_keep_the_caret_visible(string language, string word)
    {
        Fonts.Language = language;
        // Distance of the caret from the field's left edge, taken through the label's transform so
        // that the scrolling is included.
        float CaretX() => input.Label.Transform.TransformPoint(new(input.Label.CharacterPositions!.GetCaret(input.CaretPosition).Bottom, 0)).X - GetScreenRect(input).Item1;
        input.Activate();
        Write(word + " ");
        // The field is 300 wide with 20 of margin at both sides, and one unit of tolerance gives
        // 19 to 281.
        Assert.InRange(CaretX(), 19, 281);
        Write(string.Join(" ", Enumerable.Repeat(word, 20)));
        foreach (var key in (Key[])[Key.Left, Key.Home, Key.Right, Key.End])
        {
            Press(key);
            Assert.InRange(CaretX(), 19, 281);
        }
        // Without the focus the scrolling is undone, and the label is back at its margin of 20.
        input.Deactivate();
        Assert.Equal(20, GetScreenRect(input.Label).Item1 - GetScreenRect(input).Item1);
    }

    [Fact]
    public void A_click_sets_the_caret_between_the_nearest_letters()
    {
        input.Text = "iiiiWWWW";
        EventSystem.Click(new(20, 30));
        Assert.Equal(0, input.CaretPosition);
        EventSystem.Click(new(290, 30));
        Assert.Equal(8, input.CaretPosition);
        EventSystem.Click(new(50, 30));
        // The range leaves room for the font's letter widths.
        Assert.InRange(input.CaretPosition, 3, 5);
    }

    [Fact]
    public void The_first_click_on_a_name_selects_it_and_the_next_sets_the_caret()
    {
        (input.Text, input.SelectsAllOnClick) = ("iiiiWWWW", true);
        EventSystem.Click(new(50, 30));
        // The click that gives the focus selects the 8 letters. Once focused, a click collapses
        // the selection to a caret.
        Assert.Equal((0, 8), input.Selection);
        EventSystem.Click(new(20, 30));
        Assert.Equal((0, 0), input.Selection);
    }

    [Fact]
    public void A_hidden_field_loses_the_focus()
    {
        input.Activate();
        input.SceneObject.SetActive(false);
        // No frame is run in between: hiding the field must end the typing immediately.
        Assert.False(input.IsFocused);
        Assert.False(EventSystem.IsTyping);
    }
}
