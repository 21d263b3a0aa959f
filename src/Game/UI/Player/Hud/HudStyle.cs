namespace Tamberlyn.Game;

/// <summary>Elements that stay legible in front of the world.</summary>
public static class HudStyle
{
    /// <summary>The distance between the HUD and the edge of the screen.</summary>
    public const float Margin = 18;

    /// <summary>The name of the objects that <see cref="KeyCap"/> builds.</summary>
    public const string KeyCapName = "Key";

    const float KeyCapHeight = 30;

    public static Text Label(Transform parent, TextAnchor alignment = TextAnchor.MiddleCenter, float? size = null)
    {
        var label = Ui.Label(parent, size: size, alignment: alignment);
        (label.OutlineWidth, label.OutlineColor) = (2, Theme.Current.textDark);
        return label;
    }

    /// <summary>A translucent dark background.</summary>
    public static Image Plate(Transform parent, string name)
    {
        var plate = Ui.SlicedImage(parent, "hudPlate", name);
        plate.Rect.Mirrors = true;
        return plate;
    }

    /// <summary>The name of a key, drawn as a key cap that is as wide as its text.</summary>
    public static RectTransform KeyCap(Transform parent, TextSource text, float scale = 1)
    {
        var cap = Ui.SlicedImage(parent, "keyCap", KeyCapName).Rect;
        var label = Ui.Label(cap, size: 18 * scale, color: Theme.Current.textDark, alignment: TextAnchor.MiddleCenter);
        (label.Bold, label.Wrap, label.RichText) = (true, false, false);
        label.Rect.Fill(0, 2, 0, 0);
        cap.Anchor(Vector2.Zero, Vector2.Zero);
        LocalizationText.Bind(cap.SceneObject, texts =>
        {
            label.Value = text(texts);
            cap.SizeDelta = new(Math.Max(MathF.Ceiling(label.NaturalSize.X) + 14 * scale, KeyCapHeight * scale), KeyCapHeight * scale);
            cap.SetLayoutSize(cap.SizeDelta.X, cap.SizeDelta.Y);
        });
        return cap;
    }

    /// <summary>A row for the caps of keys that belong together, such as W, A, S and D. It runs from left to right in every language.</summary>
    public static Transform KeyCapRow(Transform parent)
    {
        var row = Ui.Row(parent, spacing: 4, name: "Keys");
        row.Rect.Mirrors = false;
        return row.Transform;
    }

    /// <summary>Builds a full-screen tint, hidden.</summary>
    public static Image Overlay(Transform parent, string name, Color color)
    {
        var overlay = Ui.Image(parent, null, color, name);
        overlay.Hide();
        return overlay;
    }
}
