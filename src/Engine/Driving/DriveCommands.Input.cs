/*
 * Turns keyboard and mouse lines of a drive into simulated events, passed to the game through the
 * Input.Feed methods. Each reader checks its arguments while the drive is parsed and returns a
 * function, so the coroutine is created only when its step runs. Commands with a target go through
 * AtTarget, which polls the position each frame until it settles and then starts the action. The
 * coroutines yield between events, so that a press, a move and a release fall into separate
 * frames.
 */
using System.Collections;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Keyboard and mouse commands. Positions are screenshot pixels, with the origin at the top left.</summary>
public static partial class DriveCommands
{
    /// <summary>
    /// The position in this array is the button number given to Input.FeedButton, so the order
    /// matters.
    /// </summary>
    static readonly string[] buttons = ["left", "right", "middle"];

    static Func<IEnumerator> ReadKey(DriveLine line)
    {
        // "Control+S" gives Control, then S. PressKeys presses them in this order and releases
        // them in reverse, so the modifier is held around the key.
        var names = line.Word(1).Split('+');
        var keys = Array.ConvertAll(names, name => ParseKey(line, name));
        var seconds = line.Number(2, 0);
        return () => PressKeys(keys, seconds);
    }

    static Func<IEnumerator> ReadType(DriveLine line)
    {
        var text = line.Word(1);
        return () => Type(text);
    }

    static Func<IEnumerator> ReadClick(DriveLine line)
    {
        var index = 1;
        // Without a target, as in "click" or "click right", the click lands where the mouse is,
        // and index stays at 1 for ReadButton. A quoted "right" is a caption, because IsKeyword
        // accepts only unquoted words.
        var target = line.Count == 1 || Array.Exists(buttons, name => line.IsKeyword(1, name)) ? static () => Input.MousePosition : ReadTarget(line, ref index);
        var button = ReadButton(line, index);
        return () => AtTarget(target, position => Click(position, button));
    }

    static Func<IEnumerator> ReadDrag(DriveLine line)
    {
        var index = 1;
        var from = ReadTarget(line, ref index);
        var to = ReadTarget(line, ref index);
        var seconds = line.Number(index, 0.3f);
        // The button is read after the seconds, so naming one requires the seconds as well.
        var button = ReadButton(line, index + 1);
        // Both targets must settle before the button goes down; the end is looked up only after
        // the start is found.
        return () => AtTarget(from, start => AtTarget(to, end => Drag(start, end, seconds, button)));
    }

    static Func<IEnumerator> ReadMouse(DriveLine line)
    {
        var index = 1;
        var target = ReadTarget(line, ref index);
        return () => AtTarget(target, MoveTo);
    }

    /// <summary>Parses "CAPTION", object NAME or X Y. The result gives the screen position, or null while the target is not visible.</summary>
    static Func<Vector2?> ReadTarget(DriveLine line, ref int index)
    {
        if (line.IsQuoted(index))
        {
            var caption = line.Word(index++);
            return () => VisibleUi.FindText(caption);
        }
        // Both remaining forms take two words. Advancing first leaves index behind the target: "X
        // Y" at words 1 and 2 leaves it at 3.
        index += 2;
        if (line.IsKeyword(index - 2, "object"))
        {
            var name = line.Word(index - 1);
            return () => VisibleUi.FindObject(name);
        }
        var position = new Vector2(line.Number(index - 2), line.Number(index - 1));
        return () => ToScreen(position);
    }

    static Func<IEnumerator> ReadLook(DriveLine line)
    {
        var delta = new Vector2(line.Number(1), line.Number(2));
        var seconds = line.Number(3, 0);
        return () => Look(delta, seconds);
    }

    static Func<IEnumerator> ReadHold(DriveLine line)
    {
        var button = ReadButton(line, 1);
        var seconds = line.Number(2);
        return () => Hold(button, seconds);
    }

    static Func<IEnumerator> ReadButtonChange(DriveLine line, bool isDown)
    {
        // Button names are tried before key names.
        if (Array.IndexOf(buttons, line.Word(1)) is >= 0 and var button)
            return () => SetButton(button, isDown);
        var key = ParseKey(line, line.Word(1));
        return () => SetKey(key, isDown);
    }

    static Func<IEnumerator> ReadWheel(DriveLine line)
    {
        var notches = line.Number(1);
        return () => ScrollWheel(notches);
    }

    static int ReadButton(DriveLine line, int index)
    {
        if (index >= line.Count)
            return 0;
        return Array.IndexOf(buttons, line.Word(index)) is >= 0 and var button ? button : throw line.Error($"'{line.Word(index)}' is not a mouse button");
    }

    static Key ParseKey(DriveLine line, string name)
    {
        // "Control" becomes "LeftControl" and "7" becomes "Digit7"; the digit pattern matches a
        // single character only.
        name = name switch { "Control" or "Shift" or "Alt" or "Command" => $"Left{name}", [>= '0' and <= '9'] => $"Digit{name}", _ => name };
        // Enum.TryParse also accepts numbers, so "42" would pass as a key without the digit check.
        // An empty name fails the parse before name[0] is read.
        return Enum.TryParse<Key>(name, ignoreCase: true, out var key) && !char.IsDigit(name[0]) ? key : throw line.Error($"'{name}' is not a key");
    }

    static IEnumerator PressKeys(Key[] keys, float seconds)
    {
        foreach (var key in keys)
            Input.FeedKey(key, true);
        // With zero seconds the keys stay down for one frame.
        yield return seconds > 0 ? Engine.Wait.UnscaledSeconds(seconds) : null;
        foreach (var key in keys.Reverse())
            Input.FeedKey(key, false);
        yield return null;
    }

    static IEnumerator Type(string text)
    {
        // Runes keep a surrogate pair together, so an emoji arrives as one text and not as two
        // broken halves.
        foreach (var rune in text.EnumerateRunes())
        {
            Input.FeedText(rune.ToString());
            yield return null;
        }
    }

    /// <summary>Waits until the target is visible and has stopped moving, then acts on it. A slow drift, as under a swaying camera, counts as stopped.</summary>
    static IEnumerator AtTarget(Func<Vector2?> target, Func<Vector2, IEnumerator> act)
    {
        const float MaxDriftPixelsPerSecond = 10;
        Vector2? previous = null, position;
        // Needs two successive sightings: previous is null at first and again whenever the target
        // disappears. At 60 frames per second the allowed drift is 10 / 60, about 0.17 pixels per
        // frame. There is no time limit here; a target that never appears is ended by the timeout
        // of the run.
        while ((position = target()) is null || previous is null || Vector2.Distance(position.Value, previous.Value) > MaxDriftPixelsPerSecond * Time.UnscaledDelta)
        {
            previous = position;
            yield return null;
        }
        yield return act(position.Value);
    }

    static IEnumerator Click(Vector2 position, int button)
    {
        yield return MoveTo(position);
        Input.FeedButton(button, true);
        yield return null;
        Input.FeedButton(button, false);
        yield return null;
    }

    static IEnumerator Drag(Vector2 from, Vector2 to, float seconds, int button)
    {
        yield return MoveTo(from);
        Input.FeedButton(button, true);
        yield return null;
        // With zero seconds the loop is skipped, which also avoids dividing by zero.
        for (var start = Time.UnscaledNow; Time.UnscaledNow < start + seconds;)
            yield return MoveTo(Vector2.Lerp(from, to, (Time.UnscaledNow - start) / seconds));
        // The loop ends without reaching a fraction of 1, so this move puts the pointer exactly on
        // the end before the release.
        yield return MoveTo(to);
        Input.FeedButton(button, false);
        yield return null;
    }

    static IEnumerator MoveTo(Vector2 position)
    {
        // While the cursor is locked, only the look command may rotate the camera.
        Input.FeedMouse(position, Input.CursorLock ? Vector2.Zero : position - Input.MousePosition);
        yield return null;
    }

    static IEnumerator Look(Vector2 delta, float seconds)
    {
        var progress = 0f;
        for (var start = Time.UnscaledNow; progress < 1;)
        {
            // Adding the current frame's duration makes the first frame turn already. Over 1
            // second with frames of 0.25, next is 0.25, 0.5, 0.75 and 1, so each frame feeds a
            // quarter of delta. The cap at 1 keeps the sum at delta, however uneven the frames
            // are.
            var next = seconds > 0 ? Math.Min((Time.UnscaledNow - start + Time.UnscaledDelta) / seconds, 1) : 1;
            Input.FeedMouse(Input.MousePosition, delta * (next - progress));
            progress = next;
            yield return null;
        }
    }

    static IEnumerator Hold(int button, float seconds)
    {
        Input.FeedButton(button, true);
        yield return Engine.Wait.UnscaledSeconds(seconds);
        Input.FeedButton(button, false);
        yield return null;
    }

    /// <summary>
    /// The button stays down after this step, until a later event releases it.
    /// </summary>
    static IEnumerator SetButton(int button, bool isDown)
    {
        Input.FeedButton(button, isDown);
        yield return null;
    }

    static IEnumerator SetKey(Key key, bool isDown)
    {
        Input.FeedKey(key, isDown);
        yield return null;
    }

    static IEnumerator ScrollWheel(float notches)
    {
        Input.FeedWheel(new Vector2(0, notches));
        yield return null;
    }

    /// <summary>
    /// Flips Y, as Input counts from the bottom: at a height of 1080, Y 100 becomes 980. Runs at
    /// each poll, so it uses the current height.
    /// </summary>
    static Vector2 ToScreen(Vector2 position) => new(position.X, Screen.Height - position.Y);
}
