namespace Tamberlyn.Game;

/// <summary>A context menu, such as the one for a friend in a list. Its entries are pooled.</summary>
public sealed class ContextDropdown : Component
{
    readonly List<ContextDropdownEntry> entries = [];
    int activeCount;

    /// <summary>The parent of the entries.</summary>
    public Transform holder = null!;

    public static ContextDropdown Build(Transform parent)
    {
        var panel = Ui.Panel(parent, nameof(ContextDropdown));
        panel.Rect.FitContents();
        var column = panel.SceneObject.Add<VerticalLayout>();
        column.Padding = new Padding(14);
        column.Spacing = 6;
        column.ExpandWidth = true;
        var menu = panel.SceneObject.Add<ContextDropdown>();
        menu.holder = panel.Transform;
        menu.Hide();
        return menu;
    }

    /// <summary>Opens the menu without entries.</summary>
    public ContextDropdown Prepare()
    {
        this.Show();
        activeCount = 0;
        foreach (var entry in entries)
            entry.Hide();
        return this;
    }

    /// <summary>Adds an entry that closes the menu when it is chosen.</summary>
    public ContextDropdown AddEntry(string title, Action? onClick, bool bShow = true)
    {
        if (!bShow)
            return this;
        if (activeCount == entries.Count)
            entries.Add(ContextDropdownEntry.Build(holder));
        entries[activeCount++].Initialize(title, () =>
        {
            onClick?.Invoke();
            HideDD();
        });
        return this;
    }

    public void HideDD() => this.Hide();
}

/// <summary>One line of a <see cref="ContextDropdown"/>.</summary>
public sealed class ContextDropdownEntry : Component
{
    public Text title = null!;
    Action? onClickAction;

    public static ContextDropdownEntry Build(Transform parent)
    {
        var button = Ui.Button(parent, "");
        var entry = button.SceneObject.Add<ContextDropdownEntry>();
        entry.title = button.Caption();
        button.OnClick.AddListener(entry.CallOnClickAction);
        return entry;
    }

    public void Initialize(string text, Action action)
    {
        title.Value = text;
        onClickAction = action;
        this.Show();
    }

    public void CallOnClickAction() => onClickAction?.Invoke();
}
