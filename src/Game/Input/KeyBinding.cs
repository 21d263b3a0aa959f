namespace Tamberlyn.Game;

/// <summary>The keys and mouse buttons bound to one action.</summary>
public sealed class KeyBinding
{
    const string MousePrefix = "Mouse";

    /// <summary>What is printed on the keys from <see cref="Key.Minus"/> to <see cref="Key.Slash"/>.</summary>
    const string Signs = "-=[]\\;'`,./";

    static readonly string[] mouseButtons = ["Left", "Right", "Middle", "Back", "Forward"];

    readonly Key[] keys;
    readonly int[] buttons;

    /// <summary>Reads names such as W, Space or MouseLeft.</summary>
    public KeyBinding(DataNode node)
    {
        var names = node.IsList ? [.. node.Items] : node.IsEmpty ? Array.Empty<DataNode>() : [node];
        buttons = [.. names.Where(IsMouse).Select(static name => FindButton(name))];
        keys = [.. names.Where(static name => !IsMouse(name)).Select(DataReader.Read<Key>)];
    }

    /// <summary>Display name of the first bound key or button.</summary>
    public string DisplayName
    {
        get
        {
            var texts = LocalizationManager.GetLocalizeData();
            if (keys is [var key, ..])
                return FormatKeyName(key);
            return buttons is [var button, ..]
                ? new[] { texts.mouseLeft, texts.mouseRight, texts.mouseMiddle, texts.mouseBack, texts.mouseForward }[button]
                : texts.keysNone;
        }
    }

    /// <summary>The display name, shortened to fit under a HUD button.</summary>
    public string ShortName => (keys, buttons) switch
    {
        ([Key.Escape, ..], _) => "Esc",
        ([], [<= 2 and var button, ..]) => $"{mouseButtons[button][0]}MB",
        _ => DisplayName,
    };

    public bool IsBound => keys.Length + buttons.Length > 0;

    public bool IsHeld => Any(Input.GetKey, Input.GetMouse);

    /// <summary>True in the frame in which any bound key or button is pressed.</summary>
    public bool IsDown => Any(Input.KeyDown, Input.MouseDown);

    public bool IsUp => Any(Input.KeyUp, Input.MouseUp);

    public bool Overlaps(KeyBinding other) => keys.Intersect(other.keys).Any() || buttons.Intersect(other.buttons).Any();

    bool Any(Func<Key, bool> key, Func<int, bool> button)
    {
        foreach (var code in keys)
            if (key(code))
                return true;
        foreach (var code in buttons)
            if (button(code))
                return true;
        return false;
    }

    /// <summary>Formats a key name for display: Digit1 becomes "1", LeftShift "Left Shift", and Comma ",".</summary>
    static string FormatKeyName(Key key) => key is >= Key.Minus and <= Key.Slash ? $"{Signs[key - Key.Minus]}"
        : string.Concat($"{key}".Replace("Digit", "").Select(static (letter, i) => i > 0 && char.IsUpper(letter) ? $" {letter}" : $"{letter}"));

    static bool IsMouse(DataNode name) => name.Text.StartsWith(MousePrefix, StringComparison.Ordinal);

    static int FindButton(DataNode name) =>
        Array.IndexOf(mouseButtons, name.Text[MousePrefix.Length..]) is >= 0 and var button ? button : throw name.Error($"there is no mouse button '{name.Text}'");
}
