using System.Numerics;

namespace Tamberlyn.Engine;

public static partial class Ui
{
    /// <summary>Tint-only style, for controls without per-state sprites.</summary>
    static readonly StateLook tinted = new()
    {
        Normal = new Color(0.93f, 0.93f, 0.93f),
        Pressed = new Color(0.8f, 0.8f, 0.8f),
    };

    /// <summary>A checkbox, or a radio button if a group is given.</summary>
    public static Toggle Toggle(Transform? parent, string caption, bool isOn = false, ToggleGroup? group = null, Action<bool>? onChange = null)
    {
        var row = Row(parent, name: "Toggle");
        row.Rect.Want(height: Theme.controlHeight * 0.75f);
        var picture = group is null ? "tickBox" : "radio";
        var box = Icon(row.Transform, picture);
        box.RaycastTarget = true;
        var mark = Image(box.Transform, Theme.Sprite(picture + "On"), name: "Mark");
        var label = Label(row.Transform, caption);
        label.RaycastTarget = true;
        label.Rect.Stretch(height: 0);
        var toggle = Connect(row.SceneObject.Add<Toggle>(), isOn, group, onChange);
        toggle.Look = tinted;
        toggle.TargetGraphic = box;
        toggle.Checkmark = mark;
        return toggle;
    }

    /// <summary>A tab that selects one page of a window.</summary>
    public static Toggle Tab(Transform? parent, string caption, ToggleGroup group, bool isOn = false, Action<bool>? onChange = null)
    {
        var back = Picture(parent, "tab", "Tab");
        back.RaycastTarget = true;
        back.Rect.Want(height: Theme.controlHeight);
        var front = Picture(back.Transform, "tabSelected", "Selected");
        var label = Label(back.Transform, caption, alignment: TextAnchor.MiddleCenter);
        label.Bold = true;
        label.AutoSize = true;
        label.Wrap = false;
        label.Rect.Fill(14, 4, 14, 8);
        back.Rect.Want(width: label.NaturalSize.X + 48);
        var toggle = Connect(back.SceneObject.Add<Toggle>(), isOn, group, onChange);
        toggle.Look = tinted;
        toggle.TargetGraphic = back;
        toggle.Checkmark = front;
        return toggle;
    }

    public static Slider Slider(Transform? parent, float min = 0, float max = 1, float value = 0, Action<float>? onChange = null)
    {
        // An invisible raycast target makes the full height clickable, not just the thin track.
        var root = Image(parent, null, Color.Clear, "Slider");
        root.RaycastTarget = true;
        root.Rect.Want(height: 22 * Theme.pixel).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var track = Picture(root.Transform, "sliderTrack", "Track");
        track.Rect.Anchor(new(0, 0.5f), new(1, 0.5f)).SizeDelta = new Vector2(0, 10 * Theme.pixel);
        var way = Rect(root.Transform, "Way").Fill(8 * Theme.pixel, 0, 8 * Theme.pixel, 0);
        var fill = Picture(Rect(track.Transform, "Window").Fill(2 * Theme.pixel), "sliderFill", "Fill");
        var knob = Icon(way, "sliderHandle");
        knob.RaycastTarget = true;
        var slider = root.SceneObject.Add<Slider>();
        slider.Look = tinted;
        slider.TargetGraphic = knob;
        slider.Min = min;
        slider.Max = max;
        slider.Fill = fill.Rect;
        slider.Handle = knob.Rect;
        slider.SetWithoutNotice(value);
        if (onChange is not null)
            slider.OnValueChanged.AddListener(onChange);
        return slider;
    }

    /// <summary>A bar that fills from the left. Set <c>FillAmount</c> on the returned image.</summary>
    public static Image ProgressBar(Transform? parent)
    {
        var track = Picture(parent, "progressBack", "ProgressBar");
        track.Rect.Want(height: 16 * Theme.pixel).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var fill = Picture(Rect(track.Transform, "Window").Fill(2 * Theme.pixel), "progressFill", "Fill");
        fill.Type = ImageType.Filled;
        fill.FillAmount = 0;
        return fill;
    }

    public static InputField Input(Transform? parent, string placeholder = "", Action<string>? onEndEdit = null, bool multiLine = false)
    {
        var back = Picture(parent, "textField", "Input");
        back.RaycastTarget = true;
        back.Rect.Want(height: multiLine ? Theme.controlHeight * 3 : Theme.controlHeight).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var window = Rect(back.Transform, "Window").Fill(20, multiLine ? 14 : 4, 20, multiLine ? 14 : 4);
        window.SceneObject.Add<Mask>();
        var hint = Label(window, placeholder, color: Theme.textMuted, alignment: multiLine ? TextAnchor.UpperLeft : TextAnchor.MiddleLeft);
        hint.Overflow = TextOverflow.Ellipsis;
        hint.Wrap = multiLine;
        var label = Label(window, alignment: hint.Alignment);
        var input = back.SceneObject.Add<InputField>();
        input.Look = new StateLook { FocusedSprite = Theme.Sprite("textFieldFocused"), PressedSprite = Theme.Sprite("textFieldFocused"), Pressed = Color.White };
        input.TargetGraphic = back;
        input.MultiLine = multiLine;
        input.Placeholder = hint;
        input.Label = label;
        if (onEndEdit is not null)
            input.OnEndEdit.AddListener(onEndEdit);
        return input;
    }

    public static Dropdown Dropdown(Transform? parent, IEnumerable<string> options, int value = 0, Action<int>? onChange = null)
    {
        var back = Picture(parent, "textField", "Dropdown");
        back.RaycastTarget = true;
        back.Rect.Want(height: Theme.controlHeight).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var caption = Label(back.Transform);
        caption.Overflow = TextOverflow.Ellipsis;
        caption.Wrap = false;
        caption.Rect.Fill(20, 4, 64, 4);
        Icon(back.Transform, "arrowDown").Rect.Pin(new(1, 0.5f), new(-10, 0), new(24 * Theme.pixel));
        var dropdown = back.SceneObject.Add<Dropdown>();
        dropdown.Look = tinted;
        dropdown.TargetGraphic = back;
        dropdown.Label = caption;
        dropdown.SetOptions(options);
        dropdown.SetWithoutNotice(value);
        if (onChange is not null)
            dropdown.OnValueChanged.AddListener(onChange);
        return dropdown;
    }

    static Toggle Connect(Toggle toggle, bool isOn, ToggleGroup? group, Action<bool>? onChange)
    {
        toggle.SetWithoutNotice(isOn);
        toggle.Group = group;
        if (onChange is not null)
            toggle.OnValueChanged.AddListener(onChange);
        return toggle;
    }
}
