using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A button's role, which determines its color.</summary>
public enum ButtonKind
{
    Normal,
    /// <summary>The primary action of a screen.</summary>
    Primary,
    /// <summary>A highlighted secondary action.</summary>
    Special,
    /// <summary>A destructive action.</summary>
    Danger,
}

public static partial class Ui
{
    static readonly Dictionary<string, ControlStyle> buttonStyles = [];

    public static Button Button(Transform? parent, string caption, Action? onClick = null, ButtonKind kind = ButtonKind.Normal)
    {
        var button = PlainButton(parent, onClick, kind);
        var label = Label(button.Content, caption, alignment: TextAnchor.MiddleCenter);
        label.Bold = true;
        label.AutoSize = true;
        label.Wrap = false;
        label.ShadowOffset = new Vector2(0, -2);
        label.ShadowColor = Theme.textDark.WithAlpha(0.45f);
        return button;
    }

    /// <summary>A square button with an icon.</summary>
    public static Button IconButton(Transform? parent, string icon, Action? onClick = null, ButtonKind kind = ButtonKind.Normal) =>
        IconButton(parent, Theme.Sprite(icon), onClick, kind);

    public static Button IconButton(Transform? parent, Sprite? icon, Action? onClick = null, ButtonKind kind = ButtonKind.Normal)
    {
        var button = PlainButton(parent, onClick, kind);
        button.Rect.SetLayoutSize(Theme.controlHeight, Theme.controlHeight);
        Icon(button.Content, icon, Theme.controlHeight * 0.75f);
        return button;
    }

    /// <summary>Puts an icon at the start of a button with a caption, which keeps clear of it.</summary>
    public static void AddIcon(this Button button, Sprite? icon, float size = 48)
    {
        button.Caption().Rect.Fill(size + 10, 0, 0, 0);
        Icon(button.Content, icon, size).Rect.Pin(new(0, 0.5f), new(4, 0), new(size));
    }

    /// <summary>Lets a control that is too small for a finger also react within an invisible margin around it.</summary>
    public static T ExtendHitArea<T>(this T control, float margin) where T : Selectable
    {
        var area = Image(control.Transform, null, Color.Clear, "HitArea");
        area.RaycastTarget = true;
        area.Rect.Fill(-margin);
        return control;
    }

    /// <summary>Changes the color of a themed button.</summary>
    public static void SetKind(Button button, ButtonKind kind)
    {
        ((Image)button.TargetGraphic!).Sprite = Theme.Sprite(GetSpriteName(kind));
        button.Style = GetButtonStyle(GetSpriteName(kind), "buttonDisabled", -button.Style.PressedOffset.Y);
    }

    /// <summary>The caption of a button, toggle or drop-down.</summary>
    public static Text Caption(this Selectable control) =>
        control.SceneObject.GetInChildren<Text>(includeInactive: true) ?? throw new InvalidOperationException($"'{control.Name}' has no caption");

    /// <summary>Builds a style from sprites named like "buttonGreenHover" and "buttonGreenPressed". A state without a sprite uses the normal one.</summary>
    static ControlStyle GetButtonStyle(string spriteName, string? disabled = null, float pressedOffset = 0)
    {
        if (buttonStyles.TryGetValue(spriteName, out var cached))
            return cached;
        return buttonStyles[spriteName] = new ControlStyle
        {
            HoveredSprite = Theme.Sprite(spriteName + "Hover"),
            FocusedSprite = Theme.Sprite(spriteName + "Hover"),
            PressedSprite = Theme.Sprite(spriteName + "Pressed"),
            DisabledSprite = disabled is null ? null : Theme.Sprite(disabled),
            Pressed = Color.White,
            Disabled = Color.White,
            PressedOffset = new Vector2(0, -pressedOffset),
        };
    }

    static string GetSpriteName(ButtonKind kind) => kind switch
    {
        ButtonKind.Primary => "buttonGreen",
        ButtonKind.Special => "buttonBlue",
        ButtonKind.Danger => "buttonRed",
        _ => "button",
    };

    static Button PlainButton(Transform? parent, Action? onClick, ButtonKind kind)
    {
        var spriteName = GetSpriteName(kind);
        // The sprite has a bottom lip. The content sits above it and moves down by its height when pressed.
        var lip = 3 * Theme.pixel;
        var face = SlicedImage(parent, spriteName, "Button");
        face.RaycastTarget = true;
        face.Rect.SetLayoutSize(height: Theme.controlHeight);
        var button = face.SceneObject.Add<Button>();
        button.TargetGraphic = face;
        button.Style = GetButtonStyle(spriteName, "buttonDisabled", lip);
        button.Content = Rect(face.Transform, "Content").Fill(16, 2 * lip, 16, lip);
        if (onClick is not null)
            button.OnClick.AddListener(onClick);
        return button;
    }
}
