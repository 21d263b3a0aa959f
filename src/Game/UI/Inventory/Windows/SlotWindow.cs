namespace Tamberlyn.Game;

/// <summary>The frame that the windows with slot grids share: a drop zone, a panel with a title, and rows inside it.</summary>
public static class SlotWindow
{
    /// <summary>Builds the frame under a new, hidden root object. Its close button hides the root.</summary>
    public static (SceneObject Root, UiWindow Window) Build(Transform parent, string name, TextSource title, float contentWidth)
    {
        var root = Ui.Rect(parent, name).SceneObject;
        root.SetActive(false);
        DropZoneView.Build(root.Transform);
        return (root, GameUi.Window(root.Transform, title, contentWidth + 2 * Theme.Current.padding, onClose: () => root.SetActive(false)));
    }

    /// <summary>A row on a card, with centered children, for the quickbar.</summary>
    public static Transform AddBottomRow(UiWindow window)
    {
        var row = Ui.Card(window.Content.Transform, "Bottom").SceneObject.Add<HorizontalLayout>();
        (row.ChildAlignment, row.Spacing, row.Padding) = (TextAnchor.MiddleCenter, Theme.Current.spacing, new Padding(14));
        return row.Transform;
    }

    public static Button AddBottomButton(Transform row, string name, string icon, Action onClick, TextSource tip)
    {
        // The holder keeps the quickbar centered while the button is hidden.
        var holder = Ui.Rect(row, $"{name}Holder").SetLayoutSize(104, InventoryMenuBase.CellSize);
        var button = Ui.IconButton(holder, icon, onClick).Named(name);
        HoverTip.Add(button.SceneObject, () => tip(LocalizationManager.GetLocalizeData()));
        return button;
    }

    /// <summary>A row for how many of a product the player has already. Hide it with its parent.</summary>
    public static Text AddCarriedCount(Transform parent)
    {
        var row = Ui.Row(parent, 8, name: "Carried").Transform;
        Ui.Icon(row, Theme.Current.Sprite("hudInventory"), 28);
        return Ui.Label(row, color: Theme.Current.textMuted);
    }

    /// <summary>A column that starts with a heading.</summary>
    /// <param name="mouseHint">Says beside the heading what the mouse can do here besides plain clicks. Touch controls don't show it.</param>
    public static Transform AddSection(Transform parent, TextSource heading, out Text title, TextSource? mouseHint = null)
    {
        var column = Ui.Column(parent, spacing: 8, name: "Section").Transform;
        var row = mouseHint is null || Keys.Instance is { touchControls: true } ? column : Ui.Row(column).Transform;
        title = Ui.Label(row, color: Theme.Current.textMuted).Localize(heading);
        title.Bold = true;
        if (row != column)
        {
            title.Wrap = false;
            var hint = GameUi.Hint(row, mouseHint!);
            hint.Alignment = TextAnchor.MiddleRight;
            hint.Rect.Stretch(height: 0);
        }
        return column;
    }
}
