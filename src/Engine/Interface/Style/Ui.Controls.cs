using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>What a button is for.</summary>
public enum ButtonKind
{
    /// <summary>One of several.</summary>
    Normal,
    /// <summary>What most people will want.</summary>
    Main,
    /// <summary>Deletes or ends something.</summary>
    Danger,
    /// <summary>Costs or gives something valuable.</summary>
    Gold,
}

public static partial class Ui
{
    public static Button Button(Transform? parent, string caption, Action? onClick = null, ButtonKind kind = ButtonKind.Normal)
    {
        var button = PlainButton(parent, onClick, kind);
        var label = Label(button.Content, caption, alignment: TextAnchor.MiddleCenter);
        label.Bold = true;
        label.AutoSize = true;
        label.Wrap = false;
        label.ShadowOffset = new Vector2(0, -2);
        label.ShadowColor = new Color(0, 0, 0, 0.25f);
        return button;
    }

    /// <summary>A square button with a picture of the theme or of the game.</summary>
    public static Button IconButton(Transform? parent, Sprite? icon, Action? onClick = null, ButtonKind kind = ButtonKind.Normal)
    {
        var button = PlainButton(parent, onClick, kind);
        button.Rect.Want(Theme.controlHeight, Theme.controlHeight);
        Image(button.Content, icon, Theme.text, "Icon").PreserveAspect = true;
        return button;
    }

    public static Button IconButton(Transform? parent, string icon, Action? onClick = null, ButtonKind kind = ButtonKind.Normal) =>
        IconButton(parent, Theme.Sprite(icon), onClick, kind);

    /// <summary>The caption of a button, toggle or drop-down.</summary>
    public static Text Caption(this Selectable control) =>
        control.SceneObject.GetInChildren<Text>(includeInactive: true) ?? throw new InvalidOperationException($"'{control.Name}' has no caption");

    public static Toggle Toggle(Transform? parent, string caption, bool isOn = false, ToggleGroup? group = null)
    {
        var row = Row(parent, name: "Toggle");
        row.Rect.Want(height: Theme.controlHeight * 0.75f);
        var box = Picture(row.Transform, group is null ? "Box" : "Round", Theme.field, "Box");
        box.Rect.Want(40, 40);
        box.RaycastTarget = true;
        var mark = Image(box.Transform, Theme.Sprite(group is null ? "Check" : "Dot"), Theme.accent, "Mark");
        mark.Rect.Fill(group is null ? 2 : 9);
        var label = Label(row.Transform, caption);
        label.RaycastTarget = true;
        label.Rect.Stretch(height: 0);
        var toggle = row.SceneObject.Add<Toggle>();
        toggle.Look = controlLook;
        toggle.TargetGraphic = box;
        toggle.Checkmark = mark;
        toggle.SetWithoutNotice(isOn);
        toggle.Group = group;
        return toggle;
    }

    public static Slider Slider(Transform? parent, float min = 0, float max = 1, float value = 0, Action<float>? onChange = null)
    {
        var root = Rect(parent, "Slider").Want(height: 44);
        root.SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        // The whole height takes the pointer, however thin the track is.
        var area = Image(root, null, Color.Clear, "Area");
        area.RaycastTarget = true;
        var track = Picture(root, "Track", Theme.field, "Track");
        track.Rect.Anchor(new(0, 0.5f), new(1, 0.5f)).SizeDelta = new Vector2(0, 14);
        var way = Rect(root, "Way").Fill(18, 0, 18, 0);
        var fillArea = Rect(track.Transform, "FillArea").Fill(0, 0, 0, 0);
        var fill = Picture(fillArea, "Track", Theme.accent, "Fill");
        fill.Rect.Fill(0);
        var knob = Picture(way, "Knob", Theme.text, "Knob");
        knob.Rect.Anchor(new(0, 0.5f), new(0, 0.5f)).SizeDelta = new Vector2(36, 36);
        knob.RaycastTarget = true;
        var slider = root.SceneObject.Add<Slider>();
        slider.Look = controlLook;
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

    /// <summary>A bar that fills from the left; set the answer's <c>FillAmount</c>.</summary>
    public static Image ProgressBar(Transform? parent, Color? color = null)
    {
        var track = Picture(parent, "Track", Theme.field, "ProgressBar");
        track.Rect.Want(height: 22).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var window = Rect(track.Transform, "Window").Fill(3);
        var fill = Picture(window, "Track", color ?? Theme.accent, "Fill");
        fill.Type = ImageType.Filled;
        fill.FillAmount = 0;
        return fill;
    }

    public static InputField Input(Transform? parent, string placeholder = "", Action<string>? onEndEdit = null, bool multiLine = false)
    {
        var back = Picture(parent, "Field", Theme.field, "Input");
        back.RaycastTarget = true;
        back.Rect.Want(height: multiLine ? Theme.controlHeight * 3 : Theme.controlHeight).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var window = Rect(back.Transform, "Window").Fill(20, multiLine ? 14 : 4, 20, multiLine ? 14 : 4);
        window.SceneObject.Add<Mask>();
        var hint = Label(window, placeholder, color: Theme.textMuted, alignment: multiLine ? TextAnchor.UpperLeft : TextAnchor.MiddleLeft);
        hint.Overflow = TextOverflow.Ellipsis;
        hint.Wrap = multiLine;
        var label = Label(window, alignment: hint.Alignment);
        var input = back.SceneObject.Add<InputField>();
        input.Look = controlLook;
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
        var back = Picture(parent, "Field", Theme.field, "Dropdown");
        back.RaycastTarget = true;
        back.Rect.Want(height: Theme.controlHeight).SceneObject.Get<LayoutElement>()!.FlexibleWidth = 1;
        var caption = Label(back.Transform);
        caption.Overflow = TextOverflow.Ellipsis;
        caption.Wrap = false;
        caption.Rect.Fill(20, 4, 60, 4);
        var arrow = Image(back.Transform, Theme.Sprite("ArrowDown"), Theme.textMuted, "Arrow");
        arrow.Rect.Pin(new(1, 0.5f), new(-18, 0), new(28, 28));
        var dropdown = back.SceneObject.Add<Dropdown>();
        dropdown.Look = controlLook;
        dropdown.TargetGraphic = back;
        dropdown.Label = caption;
        dropdown.SetOptions(options);
        dropdown.SetWithoutNotice(value);
        if (onChange is not null)
            dropdown.OnValueChanged.AddListener(onChange);
        return dropdown;
    }

    /// <summary>A list that scrolls; put its entries into <c>Content</c>, a column that grows with them.</summary>
    public static ScrollView ScrollList(Transform? parent, float? spacing = null, string name = "ScrollList")
    {
        var view = ScrollArea(parent, name);
        var column = view.Content.SceneObject.Add<VerticalLayout>();
        column.Spacing = spacing ?? Theme.spacing / 2;
        column.ExpandWidth = true;
        view.Content.FitContents();
        return view;
    }

    /// <summary>A window on a larger content that keeps the size it is given.</summary>
    public static ScrollView ScrollArea(Transform? parent, string name = "ScrollArea")
    {
        const float BarWidth = 12;
        // Empty places take the pointer too, so that a drag may begin anywhere.
        var root = Image(parent, null, Color.Clear, name);
        root.RaycastTarget = true;
        root.Rect.Stretch();
        var window = Rect(root.Transform, "Window").Fill(0, 0, BarWidth + 8, 0);
        window.SceneObject.Add<Mask>();
        var content = Rect(window, "Content").Anchor(new(0, 1), Vector2.One);
        content.Pivot = new Vector2(0, 1);
        content.SizeDelta = Vector2.Zero;
        content.AnchoredPosition = Vector2.Zero;
        var track = Rect(root.Transform, "Bar").Anchor(new(1, 0), Vector2.One);
        track.Pivot = new Vector2(1, 0.5f);
        track.SizeDelta = new Vector2(BarWidth, 0);
        track.AnchoredPosition = Vector2.Zero;
        var handle = Picture(track, "Track", Theme.neutral, "Handle");
        handle.RaycastTarget = true;
        var bar = track.SceneObject.Add<Scrollbar>();
        bar.Look = controlLook;
        bar.TargetGraphic = handle;
        bar.Handle = handle.Rect;
        var view = root.SceneObject.Add<ScrollView>();
        view.Viewport = window;
        view.Content = content;
        view.VerticalBar = bar;
        return view;
    }

    static readonly StateLook controlLook = new()
    {
        Normal = new Color(0.94f, 0.94f, 0.94f),
        Pressed = new Color(0.85f, 0.85f, 0.85f),
        Focused = Color.White,
    };

    static StateLook ButtonLook => field ??= controlLook with
    {
        PressedSprite = Theme.Sprite("ButtonPressed"),
        PressedShift = new Vector2(0, -4),
    };

    static Button PlainButton(Transform? parent, Action? onClick, ButtonKind kind)
    {
        var color = kind switch
        {
            ButtonKind.Main => Theme.accent,
            ButtonKind.Danger => Theme.danger,
            ButtonKind.Gold => Theme.gold,
            _ => Theme.neutral,
        };
        var face = Picture(parent, "Button", color, "Button");
        face.RaycastTarget = true;
        face.Rect.Want(height: Theme.controlHeight);
        var button = face.SceneObject.Add<Button>();
        button.TargetGraphic = face;
        button.Look = ButtonLook;
        // The lower lip of the picture is not part of the face.
        button.Content = Rect(face.Transform, "Content").Fill(18, 12, 18, 6);
        if (onClick is not null)
            button.OnClick.AddListener(onClick);
        return button;
    }
}
