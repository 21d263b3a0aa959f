namespace Tamberlyn.Game;

/// <summary>The layout of the large modal menus: a window with a header row for tabs above its content. Built hidden.</summary>
sealed class MenuFrame
{
    /// <summary>The largest size that fits both 4:3 and 21:9 screens.</summary>
    public static readonly Vector2 FullSize = new(1620, 910);

    /// <summary>The backdrop must still cover the screen while the fade scales the menu down.</summary>
    const float BackdropOverhang = 2000;

    public readonly SceneObject Root;
    public readonly Text Title;
    public readonly Transform Header;
    public readonly Transform Content;

    /// <param name="onBack">What Escape does, if it differs from the close button.</param>
    public MenuFrame(Transform parent, string name, TextSource title, Vector2 size, Action onClose, Action? onBack = null)
    {
        var area = Ui.Rect(parent, name);
        Root = area.SceneObject;
        Root.SetActive(false);
        Root.Add<CanvasGroup>();
        Ui.Backdrop(area).Rect.Fill(-BackdropOverhang);
        var window = GameUi.Window(area, title, size.X, size.Y, onClose);
        window.Close!.Get<BackHandler>()!.OnBack = onBack ?? window.Close.Click;
        Root.Add<ModalScreen>().OnInterrupt = onClose;
        Title = window.Title;
        Content = window.Content.Transform;
        var header = Ui.Row(Content, spacing: 8, name: "Header");
        header.Rect.SetLayoutSize(height: Theme.Current.controlHeight).Stretch(height: 0);
        Header = header.Transform;
    }

    /// <summary>Opens a menu in front of its siblings. Also cancels a fade-out in progress.</summary>
    public static void Open(Component menu)
    {
        menu.SceneObject.SetActive(false);
        menu.Transform.SiblingIndex = menu.Transform.Parent!.Children.Count - 1;
        menu.SceneObject.SetActive(true);
    }

    /// <summary>Adds one tab per entry, in a group of their own. <paramref name="onSelect"/> receives the index.</summary>
    public static Toggle[] AddTabs(Transform row, Action<int> onSelect, params (string Name, TextSource Caption)[] tabs)
    {
        var group = row.SceneObject.Add<ToggleGroup>();
        return [.. tabs.Select((tab, index) =>
        {
            var toggle = Ui.Tab(row, tab.Caption(LocalizationManager.GetLocalizeData()), group, onChange: isOn =>
            {
                if (isOn)
                    onSelect(index);
            });
            toggle.Caption().Localize(tab.Caption);
            return toggle.Named($"{tab.Name}Tab");
        })];
    }

    /// <summary>Marks one tab as selected without raising its event.</summary>
    public static void SelectTab(Toggle[] tabs, int index)
    {
        tabs.Get(index)?.SetSilently(true);
        foreach (var tab in tabs.Where((_, i) => i != index))
            tab.SetSilently(false);
    }

    /// <summary>Destroys a list's cells. They are deactivated first, so that they leave the layout at once.</summary>
    public static void Clear(Transform list)
    {
        foreach (var child in list.Children)
            child.SceneObject.SetActive(false);
        TransformUtil.DeleteAllChild(list);
    }

    /// <summary>Makes a grid fit its columns to the width of its rect.</summary>
    public static FlexibleGridLayout AddFlexibleColumns(RectTransform grid, int columns)
    {
        var layout = grid.SceneObject.Add<FlexibleGridLayout>();
        (layout.rectTransform, layout.gridLayoutGroup) = (grid, grid.SceneObject.Get<GridLayout>()!);
        (layout.contentType, layout.columnCount, layout.gridLayoutGroup.Columns) = (FlexibleGridLayout.ContentType.Scroll, columns, columns);
        // Otherwise the present cells keep the rect from getting narrower.
        (grid.SceneObject.Get<LayoutElement>() ?? grid.SceneObject.Add<LayoutElement>()).MinWidth = 0;
        return layout;
    }

    /// <summary>A clickable cell background.</summary>
    public static Button AddCell(Transform list, string name)
    {
        var background = Ui.Slot(list, name);
        background.RaycastTarget = true;
        var button = background.SceneObject.Add<Button>();
        button.TargetGraphic = background;
        var hovered = Theme.Current.Sprite("slotHover");
        button.Style = new ControlStyle { HoveredSprite = hovered, FocusedSprite = hovered, PressedSprite = hovered };
        return button;
    }

    /// <summary>Replaces a button's caption and action. A null action disables it.</summary>
    public static void SetAction(Button button, TextSource caption, Action? onClick)
    {
        button.Caption().Localize(caption);
        button.Interactable = onClick is not null;
        button.OnClick.RemoveAllListeners();
        if (onClick is not null)
            button.OnClick.AddListener(onClick);
    }

    /// <summary>A bold single line that shrinks to fit.</summary>
    public static Text AddCaption(Transform parent, float? size = null, TextAnchor alignment = TextAnchor.MiddleCenter)
    {
        var label = Ui.Label(parent, size: size, alignment: alignment);
        (label.Bold, label.Wrap, label.AutoSize) = (true, false, true);
        return label;
    }

    /// <summary>Anchors a rect to the full width of its parent's bottom edge.</summary>
    public static void DockBottom(RectTransform rect, float bottom, float height, float margin = 10)
    {
        rect.Anchor(Vector2.Zero, new(1, 0));
        (rect.OffsetMin, rect.OffsetMax) = (new(margin, bottom), new(-margin, bottom + height));
    }

    /// <summary>Ends the header with the balance counters.</summary>
    public void AddCurrencyView()
    {
        Ui.Space(Header);
        CurrencyView.Build(Header);
    }
}
