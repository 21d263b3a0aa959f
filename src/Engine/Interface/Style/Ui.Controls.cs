/*
 * Builds ready-made input controls and a progress bar out of images, labels and plain rectangles,
 * sized from the theme. The interactive builders first create the graphics, then add the control
 * component to the outermost object and hand it the parts it drives. The starting value goes in
 * before the caller's callback is attached, so building a control does not report a change. Toggle
 * and Tab share that last step in InitToggle.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

public static partial class Ui
{
    /// <summary>Tint-only style, for controls without per-state sprites.</summary>
    static readonly ControlStyle tintStyle = new()
    {
        Normal = new Color(0.93f, 0.93f, 0.93f),
        Pressed = new Color(0.8f, 0.8f, 0.8f),
    };

    /// <summary>A checkbox, or a radio button if a group is given.</summary>
    public static Toggle Toggle(Transform? parent, string caption, bool isOn = false, ToggleGroup? group = null, Action<bool>? onChange = null)
    {
        var row = Row(parent, name: "Toggle");
        row.Rect.SetLayoutSize(height: Theme.controlHeight * 0.75f);
        // The name also selects the mark, by adding "On": a group leads to "radio" and "radioOn",
        // no group to "tickBox" and "tickBoxOn". Both sprites of a pair are needed.
        var spriteName = group is null ? "tickBox" : "radio";
        var box = Icon(row.Transform, spriteName);
        box.RaycastTarget = true;
        var mark = Image(box.Transform, Theme.Sprite(spriteName + "On"), name: "Mark");
        var label = Label(row.Transform, caption);
        // Box and caption are both raycast targets, so the small box is not the only place to
        // click.
        label.RaycastTarget = true;
        label.Rect.Stretch(height: 0);
        var toggle = InitToggle(row.SceneObject.Add<Toggle>(), isOn, group, onChange);
        toggle.Style = tintStyle;
        toggle.TargetGraphic = box;
        toggle.Checkmark = mark;
        return toggle;
    }

    /// <summary>A tab that selects one page of a window.</summary>
    public static Toggle Tab(Transform? parent, string caption, ToggleGroup group, bool isOn = false, Action<bool>? onChange = null)
    {
        var background = SlicedImage(parent, "tab", "Tab");
        background.RaycastTarget = true;
        background.Rect.SetLayoutSize(height: Theme.controlHeight);
        var front = SlicedImage(background.Transform, "tabSelected", "Selected");
        var label = Label(background.Transform, caption, alignment: TextAnchor.MiddleCenter);
        label.Bold = true;
        label.AutoSize = true;
        label.Wrap = false;
        label.Rect.Fill(14, 4, 14, 8);
        // Measured only after the caption is bold, since that affects its width. A caption 100
        // units wide gives a tab of 148; the side insets of 14 leave the label 120, so it need not
        // shrink at this width.
        background.Rect.SetLayoutSize(width: label.NaturalSize.X + 48);
        var toggle = InitToggle(background.SceneObject.Add<Toggle>(), isOn, group, onChange);
        toggle.Style = tintStyle;
        toggle.TargetGraphic = background;
        toggle.Checkmark = front;
        return toggle;
    }

    public static Slider Slider(Transform? parent, float min = 0, float max = 1, float value = 0, Action<float>? onChange = null)
    {
        // An invisible raycast target makes the full height clickable, not just the thin track.
        var root = Image(parent, null, Color.Clear, "Slider");
        root.RaycastTarget = true;
        // SetLayoutSize must come first: the next call expects a LayoutElement on the object and
        // would fail on null. The flexible width lets the slider take up spare room in a row.
        root.Rect.SetLayoutSize(height: 22 * Theme.pixel).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var track = SlicedImage(root.Transform, "sliderTrack", "Track");
        // The anchors span the full width at mid-height, so a SizeDelta of (0, 20), with a theme
        // pixel of 2, means as wide as the root and 20 units high.
        track.Rect.Anchor(new(0, 0.5f), new(1, 0.5f)).SizeDelta = new Vector2(0, 10 * Theme.pixel);
        // The handle gets its own area, inset by 16 units at either end at that pixel size,
        // separate from the window that holds the fill.
        var handleArea = Rect(root.Transform, "Way").Fill(8 * Theme.pixel, 0, 8 * Theme.pixel, 0);
        var fill = SlicedImage(Rect(track.Transform, "Window").Fill(2 * Theme.pixel), "sliderFill", "Fill");
        var handle = Icon(handleArea, "sliderHandle");
        handle.RaycastTarget = true;
        var slider = root.SceneObject.Add<Slider>();
        slider.Style = tintStyle;
        slider.TargetGraphic = handle;
        // The range is set before the value, so that the value is applied to the caller's limits
        // and not to the defaults.
        slider.Min = min;
        slider.Max = max;
        slider.Fill = fill.Rect;
        slider.Handle = handle.Rect;
        slider.SetSilently(value);
        if (onChange is not null)
            slider.OnValueChanged.AddListener(onChange);
        return slider;
    }

    /// <summary>A bar that fills from the left. Set <c>FillAmount</c> on the returned image.</summary>
    public static Image ProgressBar(Transform? parent)
    {
        var track = SlicedImage(parent, "progressBack", "ProgressBar");
        track.Rect.SetLayoutSize(height: 16 * Theme.pixel).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        // The returned fill sits inside an inset window within the track. To move or resize the
        // whole bar, change the track, two levels above the returned image.
        var fill = SlicedImage(Rect(track.Transform, "Window").Fill(2 * Theme.pixel), "progressFill", "Fill");
        fill.Type = ImageType.Filled;
        fill.FillAmount = 0;
        return fill;
    }

    public static InputField Input(Transform? parent, string placeholder = "", Action<string>? onEndEdit = null, bool multiLine = false)
    {
        var background = SlicedImage(parent, "textField", "Input");
        background.RaycastTarget = true;
        // Overrides a parent that turns mirroring off, such as a HUD, so the contents still follow
        // a right-to-left language. The field's own position still depends on its parent.
        background.Rect.Mirrors = true;
        background.Rect.SetLayoutSize(height: multiLine ? Theme.controlHeight * 3 : Theme.controlHeight).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var viewport = Rect(background.Transform, "Window").Fill(20, multiLine ? 14 : 4, 20, multiLine ? 14 : 4);
        // Clips text to the window, so that long input does not draw over the frame.
        viewport.SceneObject.Add<Mask>();
        var hint = Label(viewport, placeholder, color: Theme.textMuted, alignment: multiLine ? TextAnchor.UpperLeft : TextAnchor.MiddleLeft);
        hint.Overflow = TextOverflow.Ellipsis;
        hint.AutoSize = true;
        hint.Wrap = multiLine;
        // Shares the hint's alignment, so typed text starts where the hint stood.
        var label = Label(viewport, alignment: hint.Alignment);
        var input = background.SceneObject.Add<InputField>();
        input.Style = new ControlStyle { FocusedSprite = Theme.Sprite("textFieldFocused"), PressedSprite = Theme.Sprite("textFieldFocused"), Pressed = Color.White };
        input.TargetGraphic = background;
        input.MultiLine = multiLine;
        input.Placeholder = hint;
        input.Label = label;
        if (onEndEdit is not null)
            input.OnEndEdit.AddListener(onEndEdit);
        return input;
    }

    public static Dropdown Dropdown(Transform? parent, IEnumerable<string> options, int value = 0, Action<int>? onChange = null)
    {
        var background = SlicedImage(parent, "textField", "Dropdown");
        background.RaycastTarget = true;
        background.Rect.Mirrors = true;
        background.Rect.SetLayoutSize(height: Theme.controlHeight).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var caption = Label(background.Transform);
        caption.Overflow = TextOverflow.Ellipsis;
        caption.AutoSize = true;
        caption.Wrap = false;
        caption.Rect.Fill(16, 4, 56, 4);
        // Pin puts anchor and pivot at the middle of the right edge, so -10 moves the arrow
        // inward. Under a right-to-left language it moves to the left edge, and the caption's
        // unequal insets swap with it.
        Icon(background.Transform, "arrowDown").Rect.Pin(new(1, 0.5f), new(-10, 0), new(24 * Theme.pixel));
        var dropdown = background.SceneObject.Add<Dropdown>();
        dropdown.Style = tintStyle;
        dropdown.TargetGraphic = background;
        dropdown.Label = caption;
        // The options come before the value, which is an index into them.
        dropdown.SetOptions(options);
        dropdown.SetSilently(value);
        if (onChange is not null)
            dropdown.OnValueChanged.AddListener(onChange);
        return dropdown;
    }

    /// <summary>
    /// Joins the group before the listener is added, so neither the starting state nor joining can
    /// call onChange for this toggle.
    /// </summary>
    static Toggle InitToggle(Toggle toggle, bool isOn, ToggleGroup? group, Action<bool>? onChange)
    {
        toggle.SetSilently(isOn);
        toggle.Group = group;
        if (onChange is not null)
            toggle.OnValueChanged.AddListener(onChange);
        return toggle;
    }
}
