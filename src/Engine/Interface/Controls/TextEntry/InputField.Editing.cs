/*
 * Applies typed text, editing keys and shortcuts to the field's string. OnTyping sends characters
 * to Insert, deletions to Erase and navigation to MoveCaret. Insert and Erase build the whole new
 * string and pass it to ApplyEdit, which stores it, clears the selection, redraws and then
 * notifies. Indexes count UTF-16 units, so single steps go through NextBoundary and
 * PreviousBoundary to avoid stopping inside a visible character.
 */
using System.Globalization;
using System.Text;

namespace Tamberlyn.Engine;

/// <summary>Keyboard handling and text editing.</summary>
public sealed partial class InputField
{
    int caret;
    /// <summary>
    /// The fixed end of the selection; the caret is the moving end. Equal values mean no selection.
    /// Shift+Right three times from 3 leaves the anchor at 3 and the caret at 6.
    /// </summary>
    int anchor;

    /// <summary>Index at which the next character is inserted. Setting it clears the selection.</summary>
    public int CaretPosition
    {
        get => caret;
        set
        {
            caret = anchor = Math.Clamp(value, 0, text.Length);
            UpdateDisplay();
        }
    }

    public (int Start, int End) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    public void SelectAll()
    {
        (anchor, caret) = (0, text.Length);
        UpdateDisplay();
    }

    public bool OnTyping(in TypingEvent typed)
    {
        if (!IsFocused)
            return false;
        // Restarts the blink phase, so the caret is visible right after a key.
        blinkStart = clock;
        if (typed.Text.Length > 0)
        {
            Insert(typed.Text);
            return true;
        }
        // Left unhandled so that Tab can move the focus.
        if (typed.Key == Key.Tab)
            return false;
        if (typed.IsShortcut && OnShortcut(typed.Key))
            return true;
        switch (typed.Key)
        {
            case Key.Enter or Key.PadEnter when MultiLine && !typed.IsShortcut:
                Insert("\n");
                break;
            // Also reached in a multi-line field when Enter is typed as a shortcut, which submits
            // instead of adding a line.
            case Key.Enter or Key.PadEnter:
                OnSubmit.Invoke(text);
                Deactivate();
                break;
            case Key.Escape:
                // Restored before Deactivate, so that OnEndEdit receives the old text.
                if (!ReadOnly)
                    Text = textAtFocus;
                Deactivate();
                break;
            case Key.Backspace:
                Erase(typed.IsShortcut ? WordStart(caret) : PreviousBoundary(caret));
                break;
            case Key.Delete:
                Erase(typed.IsShortcut ? WordEnd(caret) : NextBoundary(caret));
                break;
            case Key.Left:
                // Without Shift, a selection collapses to its edge instead of moving on: with 2 to
                // 5 selected, Left goes to 2 and Right to 5.
                MoveCaret(typed.IsShortcut ? WordStart(caret) : HasSelection && !typed.IsShift ? Selection.Start : PreviousBoundary(caret), typed.IsShift);
                break;
            case Key.Right:
                MoveCaret(typed.IsShortcut ? WordEnd(caret) : HasSelection && !typed.IsShift ? Selection.End : NextBoundary(caret), typed.IsShift);
                break;
            case Key.Up or Key.Down:
                MoveCaret(IndexOnAdjacentLine(typed.Key == Key.Up ? -1 : 1), typed.IsShift);
                break;
            case Key.Home:
                MoveCaret(typed.IsShortcut ? 0 : LineStart(), typed.IsShift);
                break;
            case Key.End:
                MoveCaret(typed.IsShortcut ? text.Length : LineEnd(), typed.IsShift);
                break;
        }
        // Consume all other keys too, so that typing a letter doesn't trigger a shortcut.
        return true;
    }

    bool HasSelection => caret != anchor;

    bool OnShortcut(Key key)
    {
        switch (key)
        {
            case Key.A:
                SelectAll();
                return true;
            case Key.C or Key.X when HasSelection:
                Input.Clipboard = text[Selection.Start..Selection.End];
                // Inserting nothing deletes the selection. In a read-only field Insert returns
                // early, so cutting only copies.
                if (key == Key.X)
                    Insert("");
                return true;
            case Key.V:
                Insert(Input.Clipboard);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Replaces the selection with a string, applying the character filter and limit.</summary>
    void Insert(string added)
    {
        if (ReadOnly)
            return;
        var (start, end) = Selection;
        // The selection is removed first, so it doesn't count toward the limit. With a limit of 5
        // and "bcd" selected in "abcde", pasting "wxyz" gives "awxye".
        var remaining = text.Remove(start, end - start);
        var inserted = new StringBuilder();
        foreach (var character in added)
        {
            // Line breaks in a single-line field become spaces, which keeps the words of pasted
            // lines apart. Other control characters are dropped before the filter sees them.
            var accepted = character is '\r' or '\t' || character == '\n' && !MultiLine ? ' ' : character;
            if (char.IsControl(accepted) && accepted != '\n')
                continue;
            if (CharacterFilter is { } filter)
                accepted = filter(accepted);
            if (accepted == '\0')
                continue;
            if (CharacterLimit > 0 && remaining.Length + inserted.Length >= CharacterLimit)
                break;
            inserted.Append(accepted);
        }
        // The limit must not split a surrogate pair.
        if (inserted.Length > 0 && char.IsHighSurrogate(inserted[^1]))
            inserted.Length--;
        ApplyEdit(remaining.Insert(start, inserted.ToString()), start + inserted.Length);
    }

    /// <summary>Deletes the selection or, without one, the text between the caret and an index.</summary>
    void Erase(int to)
    {
        if (ReadOnly)
            return;
        // A selection takes precedence over the index. At either end of the text the range can be
        // empty, and then ApplyEdit raises no event.
        var (start, end) = HasSelection ? Selection : (Math.Min(caret, to), Math.Max(caret, to));
        ApplyEdit(text.Remove(start, end - start), start);
    }

    void ApplyEdit(string changed, int index)
    {
        // Compared before the assignment. The event comes last, so handlers see the new text and
        // caret.
        var isNew = changed != text;
        text = changed;
        caret = anchor = index;
        UpdateDisplay();
        if (isNew)
            OnValueChanged.Invoke(text);
    }

    void MoveCaret(int index, bool extendSelection)
    {
        caret = Math.Clamp(index, 0, text.Length);
        if (!extendSelection)
            anchor = caret;
        UpdateDisplay();
    }

    /// <summary>The next grapheme boundary: an accented letter or an emoji counts as one character.</summary>
    int NextBoundary(int index) => index >= text.Length ? index : index + StringInfo.GetNextTextElementLength(text, index);

    int PreviousBoundary(int index)
    {
        // Boundaries can only be found going forward, so the search starts up to 32 units back and
        // remembers the last boundary before the index. For "a", "e" and a combining accent, index
        // 3 visits 0 and 1 and returns 1.
        var start = Math.Max(index - 32, 0);
        // Starting on the second half of a surrogate pair would misplace the first boundary.
        if (start > 0 && char.IsLowSurrogate(text[start]))
            start--;
        var previous = start;
        for (var next = start; next < index; next = NextBoundary(next))
            previous = next;
        return previous;
    }

    int WordStart(int index)
    {
        // Skips separators first, then the word: in "ab, cd", index 4 leads to 0.
        while (index > 0 && !char.IsLetterOrDigit(text[index - 1]))
            index--;
        while (index > 0 && char.IsLetterOrDigit(text[index - 1]))
            index--;
        return index;
    }

    int WordEnd(int index)
    {
        // The mirror image of WordStart: in "ab, cd", index 2 leads to 6, the end of the next
        // word.
        while (index < text.Length && !char.IsLetterOrDigit(text[index]))
            index++;
        while (index < text.Length && char.IsLetterOrDigit(text[index]))
            index++;
        return index;
    }
}
