namespace Tamberlyn.Game;

/// <summary>A value as a row of ten icons, rounded up to half an icon.</summary>
public sealed class StatArea
{
    public const float Height = 32;
    public const float Width = (IconCount - 1) * IconStep + IconSize;

    const int IconCount = 10;
    const float IconSize = 30;
    const float IconStep = 24;

    const float PulseSpeed = 9;

    readonly Image[] icons = new Image[IconCount];

    /// <summary>Empty, half and full.</summary>
    readonly Sprite?[] sprites;
    bool isUrgent;

    /// <param name="isRight">The row is aligned to the right of its parent.</param>
    /// <param name="hasStates">The icon has "Half" and "Empty" variants. Without them, empty icons are hidden.</param>
    public StatArea(Transform parent, string name, string icon, bool isRight, int row, bool hasStates = true)
    {
        var theme = Theme.Current;
        sprites = hasStates ? [theme.Sprite(icon + "Empty"), theme.Sprite(icon + "Half"), theme.Sprite(icon)] : [null, theme.Sprite(icon), theme.Sprite(icon)];
        var root = Ui.Rect(parent, name).Pin(new(isRight ? 1 : 0, 0), new(0, row * Height), new(Width, Height));
        Root = root.SceneObject;
        for (var i = 0; i < IconCount; i++)
        {
            icons[i] = Ui.Icon(root, sprites[2], IconSize);
            icons[i].Rect.Pin(new(0, 0.5f), new(i * IconStep, 0), new(IconSize));
        }
    }

    public SceneObject Root { get; }

    /// <summary>The number of filled half icons, from 0 to 20.</summary>
    public int Halves { get; private set; } = -1;

    /// <summary>Makes the icons pulse while the player has to act at once. Called every frame.</summary>
    public void SetUrgent(bool value)
    {
        if (!value && !isUrgent)
            return;
        isUrgent = value;
        var phase = value ? MathF.Sin(Time.UnscaledNow * PulseSpeed) : 0;
        foreach (var icon in icons)
            (icon.Rect.LocalScale, icon.Color) = (new(1 + 0.3f * phase), Color.White.WithAlpha(1 - 0.6f * MathF.Max(-phase, 0)));
    }

    public void SetValue(int value, int max)
    {
        var halves = Math.Clamp((int)MathF.Ceiling(value * IconCount * 2f / Math.Max(max, 1)), 0, IconCount * 2);
        if (halves == Halves)
            return;
        Halves = halves;
        for (var i = 0; i < IconCount; i++)
            icons[i].Enabled = (icons[i].Sprite = sprites[Math.Clamp(halves - 2 * i, 0, 2)]) is not null;
    }
}
