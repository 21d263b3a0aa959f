/*
 * Assembles a window from a sliced panel, a vertical layout for the body and a header strip laid
 * over the top. The header opts out of the layout, and the frame's padding keeps the content
 * column clear of it. The returned record hands the caller the parts to fill or adjust; its Close
 * is null when no close action was given.
 */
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
        // Theme pixels are scaled to UI units: at a Theme.pixel of 2, the bar is 44 units high.
        var titleBarHeight = TitlePixels * Theme.pixel;
        var panel = SlicedImage(parent, "window", "Window");
        panel.RaycastTarget = true;
        panel.Rect.Anchor(new(0.5f), new(0.5f));
        // A height below the title bar's is raised to it, so the header always fits; the omitted
        // height of 0 also starts there.
        panel.Rect.SizeDelta = new Vector2(width, Math.Max(height, titleBarHeight));
        panel.Rect.Mirrors = true;
        var frame = panel.SceneObject.Add<VerticalLayout>();
        frame.ExpandWidth = true;
        frame.ExpandHeight = height > 0;
        frame.Padding = new Padding(0, 0, titleBarHeight, 0);
        // Only the height follows the content, because FitContents leaves the width unconstrained
        // by default.
        if (height <= 0)
            panel.Rect.FitContents();

        var content = Column(panel.Transform, padding: Theme.padding, name: "Content");
        var header = Rect(panel.Transform, "Head").Anchor(new(0, 1), Vector2.One);
        // Without this, the frame would stack the header below the content as another row.
        header.SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        header.Pivot = new Vector2(0.5f, 1);
        // The anchors span the parent's full width, so a width delta of 0 means exactly as wide as
        // the panel.
        header.SizeDelta = new Vector2(0, titleBarHeight);
        header.AnchoredPosition = Vector2.Zero;
        var caption = Label(header, title, 28, alignment: TextAnchor.MiddleCenter);
        caption.Bold = true;
        caption.AutoSize = true;
        caption.Wrap = false;
        // Equal insets on both sides keep the title centered and clear of the close button.
        caption.Rect.Fill(titleBarHeight + 8, 0, titleBarHeight + 8, 3 * Theme.pixel);
        var closeButton = onClose is null ? null : AddCloseButton(header, titleBarHeight, onClose);
        return new UiWindow(panel, caption, closeButton, content);
    }

    static Button AddCloseButton(RectTransform header, float titleBarHeight, Action onClose)
    {
        var background = Image(header, null, Theme.red, "Close");
        background.RaycastTarget = true;
        background.Rect.Pin(Vector2.One, new(-3 * Theme.pixel, -3 * Theme.pixel), new(titleBarHeight - 5 * Theme.pixel));
        Icon(background.Transform, Theme.Sprite("close"), titleBarHeight - 4 * Theme.pixel);
        var button = background.SceneObject.Add<Button>();
        button.TargetGraphic = background;
        button.Style = new ControlStyle { Normal = Color.Clear, Pressed = new Color(0.8f, 0.8f, 0.8f) };
        // Going back runs the button's own Click, so onClose is registered just once, on OnClick.
        button.SceneObject.Add<BackHandler>().OnBack = button.Click;
        button.OnClick.AddListener(onClose);
        return button.ExtendHitArea(24);
    }
}
