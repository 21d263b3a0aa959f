using System.Globalization;

namespace Tamberlyn.Engine;

/// <summary>Keyboard handling and text editing.</summary>
public sealed partial class InputField
{
    int caret;
    int anchor;

    /// <summary>Index at which the next character is inserted. Setting it clears the selection.</summary>
    public int CaretPosition
    {
        get => caret;
        set
        {
            caret = anchor = Math.Clamp(value, 0, text.Length);
            Show();
        }
    }

    public (int Start, int End) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    public void SelectAll()
    {
        (anchor, caret) = (0, text.Length);
        Show();
    }

    public bool OnTyping(in Typed typed)
    {
        if (!IsFocused)
            return false;
        blinkStart = clock;
        if (typed.Text.Length > 0)
        {
            Insert(typed.Text);
            return true;
        }
        if (typed.Key == Key.Tab)
            return false;
        if (typed.IsShortcut && OnShortcut(typed.Key))
            return true;
        switch (typed.Key)
        {
            case Key.Enter or Key.PadEnter when MultiLine && !typed.IsShortcut:
                Insert("\n");
                break;
            case Key.Enter or Key.PadEnter:
                OnSubmit.Invoke(text);
                Deactivate();
                break;
            case Key.Escape:
                if (!ReadOnly)
                    Text = textAtFocus;
                Deactivate();
                break;
            case Key.Backspace:
                Erase(typed.IsShortcut ? WordStart(caret) : Previous(caret));
                break;
            case Key.Delete:
                Erase(typed.IsShortcut ? WordEnd(caret) : Next(caret));
                break;
            case Key.Left:
                MoveTo(typed.IsShortcut ? WordStart(caret) : HasSelection && !typed.IsShift ? Selection.Start : Previous(caret), typed.IsShift);
                break;
            case Key.Right:
                MoveTo(typed.IsShortcut ? WordEnd(caret) : HasSelection && !typed.IsShift ? Selection.End : Next(caret), typed.IsShift);
                break;
            case Key.Up or Key.Down:
                MoveTo(OneLine(typed.Key == Key.Up ? -1 : 1), typed.IsShift);
                break;
            case Key.Home:
                MoveTo(typed.IsShortcut ? 0 : LineStart(), typed.IsShift);
                break;
            case Key.End:
                MoveTo(typed.IsShortcut ? text.Length : LineEnd(), typed.IsShift);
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
        var result = text.Remove(start, end - start);
        foreach (var character in added)
        {
            var wanted = character is '\r' or '\t' || character == '\n' && !MultiLine ? ' ' : character;
            if (char.IsControl(wanted) && wanted != '\n')
                continue;
            if (CharacterFilter is { } filter)
                wanted = filter(result, start, wanted);
            if (wanted == '\0' || CharacterLimit > 0 && result.Length >= CharacterLimit)
                continue;
            result = result.Insert(start++, wanted.ToString());
        }
        // The limit must not split a surrogate pair.
        if (start > 0 && char.IsHighSurrogate(result[start - 1]) && (start == result.Length || !char.IsLowSurrogate(result[start])))
            result = result.Remove(--start, 1);
        Change(result, start);
    }

    /// <summary>Deletes the selection or, without one, the text between the caret and an index.</summary>
    void Erase(int to)
    {
        if (ReadOnly)
            return;
        var (start, end) = HasSelection ? Selection : (Math.Min(caret, to), Math.Max(caret, to));
        Change(text.Remove(start, end - start), start);
    }

    void Change(string changed, int place)
    {
        var isNew = changed != text;
        text = changed;
        caret = anchor = place;
        Show();
        if (isNew)
            OnValueChanged.Invoke(text);
    }

    void MoveTo(int place, bool keepsAnchor)
    {
        caret = Math.Clamp(place, 0, text.Length);
        if (!keepsAnchor)
            anchor = caret;
        Show();
    }

    /// <summary>The next grapheme boundary: an accented letter or an emoji counts as one character.</summary>
    int Next(int place) => place >= text.Length ? place : place + StringInfo.GetNextTextElementLength(text, place);

    int Previous(int place)
    {
        var start = Math.Max(place - 32, 0);
        if (start > 0 && char.IsLowSurrogate(text[start]))
            start--;
        var previous = start;
        for (var next = start; next < place; next = Next(next))
            previous = next;
        return previous;
    }

    int WordStart(int place)
    {
        while (place > 0 && !char.IsLetterOrDigit(text[place - 1]))
            place--;
        while (place > 0 && char.IsLetterOrDigit(text[place - 1]))
            place--;
        return place;
    }

    int WordEnd(int place)
    {
        while (place < text.Length && !char.IsLetterOrDigit(text[place]))
            place++;
        while (place < text.Length && char.IsLetterOrDigit(text[place]))
            place++;
        return place;
    }
}
