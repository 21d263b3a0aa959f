/*
 * Builds themed text elements as children of a given parent. The heavier variants call Label and
 * then adjust what it returns, so a change to Label's defaults reaches them too. Since Label
 * starts from Rect, a new text covers its parent until the caller repositions it.
 */
namespace Tamberlyn.Engine;

public static partial class Ui
{
    /// <summary>Body text.</summary>
    public static Text Label(Transform? parent, string text = "", float? size = null, Color? color = null, TextAnchor alignment = TextAnchor.MiddleLeft)
    {
        var label = Rect(parent, "Label").SceneObject.Add<Text>();
        label.Value = text;
        // Null means "use the theme", so an explicit size of 0 is kept as 0.
        label.FontSize = size ?? Theme.textSize;
        label.Color = color ?? Theme.text;
        label.Alignment = alignment;
        label.RaycastTarget = false;
        return label;
    }

    /// <summary>A window title.</summary>
    public static Text Title(Transform? parent, string text = "")
    {
        var title = Label(parent, text, Theme.titleSize, alignment: TextAnchor.MiddleCenter);
        // Label has already named the object "Label", so the name is replaced afterwards.
        title.SceneObject.Name = "Title";
        title.Bold = true;
        return title;
    }

    /// <summary>A section heading.</summary>
    public static Text Heading(Transform? parent, string text = "")
    {
        var heading = Label(parent, text, Theme.headingSize);
        heading.SceneObject.Name = "Heading";
        heading.Bold = true;
        return heading;
    }

    /// <summary>Small, muted secondary text.</summary>
    public static Text Hint(Transform? parent, string text = "") => Label(parent, text, Theme.smallSize, Theme.textMuted);
}
