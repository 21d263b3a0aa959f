using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Finds clipped and overlapping text, text that runs out of its button or card, and controls outside the window, on the active overlay canvases.
/// </summary>
public static class LayoutValidator
{
    /// <summary>In pixels. Line boxes are slightly larger than their glyphs.</summary>
    const float Tolerance = 2;

    /// <summary>Text that shrinks to less than this fraction of its size is hard to read beside its neighbors.</summary>
    const float MinShrink = 0.65f;

    /// <summary>Returns one message per problem.</summary>
    public static List<string> FindProblems()
    {
        Canvas.ForceUpdate();
        var problems = new List<string>();
        var window = new Box(Vector2.Zero, new Vector2(Screen.Width, Screen.Height));
        var labels = new List<(Text Label, Box Visible)>();
        foreach (var label in FindActive<Text>().Where(static label => !string.IsNullOrWhiteSpace(label.Value)))
        {
            var bounds = ToScreen(label.Rect, label.MeasureBounds());
            var visible = ApplyMasks(label.Rect, bounds, scrollingOnly: true);
            // What is typed into a text field scrolls.
            var fitsRect = label.SceneObject.GetInParents<InputField>()?.Label == label || ToScreen(label.Rect).Contains(bounds);
            if (label.Overflow != TextOverflow.Overflow)
                visible = visible.Intersect(ToScreen(label.Rect));
            if (!fitsRect || !ApplyMasks(label.Rect, window, scrollingOnly: false).Contains(visible))
                problems.Add($"Text \"{label.Value}\" is clipped");
            else if (label.RenderedFontSize < label.FontSize * MinShrink)
                problems.Add($"Text \"{label.Value}\" is shrunk from {label.FontSize} to {label.RenderedFontSize}");
            else if (FindBackground(label.Rect) is { } background && !ToScreen(background).Contains(visible))
                problems.Add($"Text \"{label.Value}\" runs out of '{background.SceneObject.Name}'");
            if (label.Value.EnumerateRunes().Any(static rune => !Fonts.CanDraw(rune)))
                problems.Add($"Text \"{label.Value}\" has a character that no font has");
            if (CoversIcon(label, visible))
                problems.Add($"Text \"{label.Value}\" overlaps an icon");
            foreach (var other in labels.Where(other => !other.Visible.Intersect(visible).IsEmpty))
                problems.Add($"Text \"{label.Value}\" overlaps \"{other.Label.Value}\"");
            labels.Add((label, visible));
        }
        foreach (var dropdown in FindActive<Dropdown>())
            problems.AddRange(dropdown.Options.Where(option => !Fits(dropdown.Label, option)).Select(option => $"Option \"{option}\" of '{dropdown.Name}' is clipped"));
        foreach (var control in FindActive<Selectable>())
            if (!window.Contains(ApplyMasks(control.Rect, ToScreen(control.Rect), scrollingOnly: true)))
                problems.Add($"Control '{control.Name}' is outside the window");
        return problems;
    }

    /// <summary>The frame of the button, card or window on which a text stands.</summary>
    static RectTransform? FindBackground(RectTransform label)
    {
        for (var parent = label.Parent as RectTransform; parent is not null; parent = parent.Parent as RectTransform)
            if (parent.Graphic is Image { Type: ImageType.Sliced })
                return parent;
        return null;
    }

    /// <summary>Numbers may stand on the icon that they count.</summary>
    static bool CoversIcon(Text label, Box visible) => label.Value.Any(char.IsLetter) && label.Rect.Parent!.Children.Any(sibling =>
        sibling.SceneObject.Get<Image>() is { IsActiveAndEnabled: true, PreserveAspect: true } icon && !ToScreen(icon.Rect).Intersect(visible).IsEmpty);

    static bool Fits(Text? label, string text)
    {
        if (!label.Exists())
            return true;
        var current = label.Value;
        label.Value = text;
        var fits = ToScreen(label.Rect).Contains(ToScreen(label.Rect, label.MeasureBounds()));
        label.Value = current;
        return fits;
    }

    static IEnumerable<T> FindActive<T>() where T : UiComponent =>
        SceneObject.FindAll<T>().Where(static element => element.IsActiveAndEnabled && element.Rect.Canvas is { Overlay: true });

    /// <summary>Clips a box by the element's masks. Those of scroll views and text fields hide content on purpose.</summary>
    static Box ApplyMasks(RectTransform element, Box box, bool scrollingOnly)
    {
        for (var parent = element.Parent as RectTransform; parent is not null; parent = parent.Parent as RectTransform)
            if (parent.Mask is not null && (!scrollingOnly || IsScrolling(parent.SceneObject)))
                box = box.Intersect(ToScreen(parent));
        return box;
    }

    static bool IsScrolling(SceneObject mask) => mask.GetInParents<ScrollView>() is not null || mask.GetInParents<InputField>() is not null;

    static Box ToScreen(RectTransform element) => ToScreen(element, element.Area);

    static Box ToScreen(RectTransform element, Rect local)
    {
        var a = element.TransformPoint(new Vector3(local.X, local.Y, 0)).AsVector2();
        var b = element.TransformPoint(new Vector3(local.X + local.Width, local.Top, 0)).AsVector2();
        return new Box(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    readonly record struct Box(Vector2 Min, Vector2 Max)
    {
        public bool IsEmpty => Max.X - Min.X <= Tolerance || Max.Y - Min.Y <= Tolerance;

        public Box Intersect(Box other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

        public bool Contains(Box other) => other.IsEmpty
            || other.Min.X >= Min.X - Tolerance && other.Min.Y >= Min.Y - Tolerance && other.Max.X <= Max.X + Tolerance && other.Max.Y <= Max.Y + Tolerance;
    }
}
