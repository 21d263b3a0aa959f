namespace Tamberlyn.Game;

/// <summary>The layout that the building screens share: a translucent plate at the bottom of the screen, which leaves the building visible.</summary>
static class BuildingPanel
{
    /// <summary>Room for the key caps that hang below a row of buttons.</summary>
    public const float KeyCapSpace = 22;

    /// <summary>A plate that is as large as its rows.</summary>
    public static Transform Add(Transform parent, string name, Vector2 anchor, Vector2 position, bool isTouch)
    {
        var plate = HudStyle.Plate(parent, name);
        plate.RaycastTarget = true;
        plate.Rect.Pin(anchor, position, default).FitContents(width: true);
        var column = plate.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Spacing, column.Padding) = (true, 10, new Padding(24, 24, 16, 18 + (isTouch ? 0 : KeyCapSpace)));
        return plate.Transform;
    }

    public static Transform AddAtBottom(Transform parent, string name, bool isTouch) => Add(parent, name, new(0.5f, 0), new(0, HudStyle.Margin), isTouch);

    public static Text AddTitle(Transform panel, TextAnchor alignment = TextAnchor.MiddleCenter)
    {
        var title = MenuFrame.AddCaption(panel, Theme.Current.headingSize, alignment);
        title.Color = Theme.Current.gold;
        title.Rect.SetLayoutSize(width: 0, height: 44).Stretch(height: 0);
        return title;
    }

    public static Text AddHint(Transform panel, TextSource text) => Ui.Label(panel, size: Theme.Current.smallSize, alignment: TextAnchor.MiddleCenter).Localize(text);

    public static Transform AddRow(Transform panel)
    {
        var row = Ui.Row(panel, spacing: 12);
        row.ChildAlignment = TextAnchor.MiddleCenter;
        return row.Transform;
    }
}
