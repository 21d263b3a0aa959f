using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A window centered in its parent, with a title, an optional close button and a content column.</summary>
public sealed record UiWindow(Image Panel, Text Title, Button? Close, VerticalLayout Content);

public static partial class Ui
{
    /// <summary>
    /// Creates a window. Without a height, it grows with its content. If <paramref name="onClose"/> is given,
    /// the window has a close button, which Escape also triggers.
    /// </summary>
    public static UiWindow Window(Transform? parent, string title, float width, float height = 0, Action? onClose = null)
    {
        const int TitlePixels = 22;
        var strip = TitlePixels * Theme.pixel;
        var panel = Picture(parent, "window", "Window");
        panel.RaycastTarget = true;
        panel.Rect.Anchor(new(0.5f), new(0.5f));
        panel.Rect.SizeDelta = new Vector2(width, Math.Max(height, strip));
        var frame = panel.SceneObject.Add<VerticalLayout>();
        frame.ExpandWidth = true;
        frame.ExpandHeight = height > 0;
        frame.Padding = new Padding(0, 0, strip, 0);
        if (height <= 0)
            panel.Rect.FitContents();

        var content = Column(panel.Transform, padding: Theme.padding, name: "Content");
        var head = Rect(panel.Transform, "Head").Anchor(new(0, 1), Vector2.One);
        head.SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        head.Pivot = new Vector2(0.5f, 1);
        head.SizeDelta = new Vector2(0, strip);
        head.AnchoredPosition = Vector2.Zero;
        var caption = Label(head, title, 28, alignment: TextAnchor.MiddleCenter);
        caption.Bold = true;
        caption.AutoSize = true;
        caption.Wrap = false;
        caption.Rect.Fill(strip + 8, 0, strip + 8, 3 * Theme.pixel);
        var cross = onClose is null ? null : AddCross(head, strip, onClose);
        return new UiWindow(panel, caption, cross, content);
    }

    static Button AddCross(RectTransform head, float strip, Action onClose)
    {
        var back = Image(head, null, Theme.red, "Close");
        back.RaycastTarget = true;
        back.Rect.Pin(Vector2.One, new(-3 * Theme.pixel, -3 * Theme.pixel), new(strip - 5 * Theme.pixel));
        Icon(back.Transform, Theme.Sprite("close"), strip - 4 * Theme.pixel);
        var button = back.SceneObject.Add<Button>();
        button.TargetGraphic = back;
        button.Look = new StateLook { Normal = Color.Clear, Pressed = new Color(0.8f, 0.8f, 0.8f) };
        button.Shortcut = Key.Escape;
        button.OnClick.AddListener(onClose);
        return button;
    }
}
