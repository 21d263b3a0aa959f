/*
 * Adds a row of tabs to the base craft menu. Subclasses give titles and recipes by tab index; a
 * toggle calls SelectCategory, which stores the index, reloads currentCraftDB through InitDB and
 * redraws. Since InitDB reads the stored index, later calls load the same tab again.
 */
namespace Tamberlyn.Game;

/// <summary>A station with one recipe list per tab. It reopens on the last tab.</summary>
public abstract class TabbedCraftMenu : CraftMenuBase
{
    protected static readonly TextSource[] GearTabTitles = [static texts => texts.tools, static texts => texts.weapons, static texts => texts.armors];

    protected readonly List<Toggle> tabs = [];
    protected int _selectCategory;

    protected abstract TextSource[] TabTitles { get; }

    public override void InitDB() => currentCraftDB = GetRecipes(_selectCategory);

    public void SelectCategory(int value)
    {
        _selectCategory = value;
        InitDB();
        TryRedraw();
        // Scrolls back to the top, since the old offset belonged to another tab's list.
        data.craftList.Content.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>If the product is on another tab, points at that tab.</summary>
    public override RectTransform? GetHighlightTransform(int[] ids, bool highlightUnavailable, out bool canUseHand)
    {
        if (base.GetHighlightTransform(ids, highlightUnavailable, out canUseHand) is { } cell)
            return cell;
        canUseHand = true;
        // Null when the open tab already lists the product, as switching would not help. With tab
        // 0 open and the product only on tab 2, the result is the third toggle. This relies on the
        // position in tabs being the GetRecipes index.
        return IsOnTab(_selectCategory) ? null : tabs.Where((_, tab) => IsOnTab(tab)).FirstOrDefault()?.Rect;

        bool IsOnTab(int tab) => Array.Exists(GetRecipes(tab), recipe => ids.Contains(recipe.outputItem!.GetID()));
    }

    /// <summary>Empty for a tab that does not exist.</summary>
    protected abstract CraftData[] GetRecipes(int tab);

    protected override void BuildControls()
    {
        var group = data.leftPanel.SceneObject.Add<ToggleGroup>();
        foreach (var (index, title) in TabTitles.Index())
        {
            var tab = Ui.Tab(data.leftPanel, "", group, index == 0, isOn =>
            {
                // Toggles also report being switched off; only the one switched on may load its
                // recipes.
                if (isOn)
                    SelectCategory(index);
            });
            tab.Named($"Tab{index + 1}").Caption().Localize(title);
            tab.Rect.SetLayoutSize(220, Theme.Current.controlHeight);
            tabs.Add(tab);
        }
    }
}
