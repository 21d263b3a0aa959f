namespace Tamberlyn.Game;

/// <summary>Elements that stay legible in front of the world.</summary>
public static class HudStyle
{
    public static Text Label(Transform parent, TextAnchor alignment = TextAnchor.MiddleCenter, float? size = null)
    {
        var label = Ui.Label(parent, size: size, alignment: alignment);
        (label.OutlineWidth, label.OutlineColor) = (2, Theme.Current.textDark);
        return label;
    }
}
