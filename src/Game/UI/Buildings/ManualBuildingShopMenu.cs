/*
 * Lists the buildings that can be built by hand, one category at a time. Build creates the tabs
 * and an empty grid; each tab's index is cast to a category, and ShowCategory filters the database
 * and fills the grid from a pool of entries. Enabling the window selects the first category and
 * clears the mark that the building card sets when new buildings are unlocked.
 */
namespace Tamberlyn.Game;

/// <summary>The buildings that can be built block by block, by category.</summary>
public sealed class ManualBuildingShopMenu : Component
{
    /// <summary>
    /// The numeric values serve as tab indices, so a new category needs its caption at the same
    /// place in categoriesLocalizations.
    /// </summary>
    public enum ManualBuildingCategory { Basic, Decorative, Statue, Fantasy, Future, Ships, Industrial, Entertainment, Transport, Arena, Defensive, Mansion }

    const int TabColumns = 6;

    /// <summary>In the order of <see cref="ManualBuildingCategory"/>.</summary>
    static readonly TextSource[] categoriesLocalizations =
    [
        static texts => texts.basicCategory, static texts => texts.decorativeCategory, static texts => texts.statueCategory, static texts => texts.fantasyCategory,
        static texts => texts.futureCategory, static texts => texts.shipsCategory, static texts => texts.industrialCategory, static texts => texts.entertainmentCategory,
        static texts => texts.transportCategory, static texts => texts.arenaCategory, static texts => texts.defensiveCategory, static texts => texts.mansionCategory,
    ];

    /// <summary>Reused between categories; the surplus is hidden.</summary>
    public readonly List<InGameShopMenuEntry> entries = [];

    Toggle[] tabs = [];
    ScrollView list = null!;

    /// <summary>Builds the window, closed.</summary>
    public static ManualBuildingShopMenu Build(Transform parent)
    {
        // Declared before the frame, because the frame's close action captures the variable. It is
        // assigned below, before the player can close the window.
        ManualBuildingShopMenu menu = null!;
        var frame = new MenuFrame(parent, nameof(ManualBuildingShopMenu), static texts => texts.manualBuildingMenu, new(1500, 660), () => menu.Hide());
        menu = frame.Root.Add<ManualBuildingShopMenu>();
        var tabHeight = Theme.Current.controlHeight;
        // Twelve tabs in six columns fill two rows, and the header's height is fixed to two rows
        // and one gap of 8. A thirteenth category would need a third row there.
        var grid = Ui.Grid(frame.Header, new(232, tabHeight), TabColumns, spacing: 8);
        ((RectTransform)frame.Header).SetLayoutSize(height: 2 * tabHeight + 8);
        menu.tabs = MenuFrame.AddTabs(grid.Transform, index => menu.ShowCategory((ManualBuildingCategory)index),
            [.. categoriesLocalizations.Select(static (caption, index) => ($"{(ManualBuildingCategory)index}", caption))]);
        menu.list = Ui.ScrollGrid(frame.Content, new(InGameShopMenuEntry.Height), spacing: 12);
        MenuFrame.AddFlexibleColumns(menu.list.Content, 4);
        return menu;
    }

    public static void ShowCantBuildTwiceDialog(Transform parent) => DialogView.Show(parent, static texts => texts.newBuilding, static texts => texts.cantBuildFinishCurrent);

    public void ShowCategory(ManualBuildingCategory category)
    {
        MenuFrame.SelectTab(tabs, (int)category);
        // Read again on each call, so the list follows the add-ons that are active at that moment.
        var buildings = GameDataBase.Instance.GetBuildingsListIncludeActiveAddons().FindAll(building => building.canBeBuildAsManual && building.buildingCategory == category);
        while (entries.Count < buildings.Count)
            entries.Add(InGameShopMenuEntry.Build(list.Content));
        // After a category with 8 buildings, one with 5 refills entries 0 to 4 and switches 5 to 7
        // off. Entries beyond the count keep their old building, but stay hidden.
        for (var i = 0; i < entries.Count; i++)
        {
            entries[i].SceneObject.SetActive(i < buildings.Count);
            if (i < buildings.Count)
                entries[i].Init(buildings[i], onClickAction: null);
        }
        list.VerticalPosition = 1;
    }

    protected override void OnEnable()
    {
        // Fills the grid on each opening, so a category chosen earlier isn't kept.
        ShowCategory(ManualBuildingCategory.Basic);
        // Opening the window is enough to clear the mark, whichever category holds the new
        // buildings.
        ManualBuildingCardView.Instance?.SetBuildingsMarkVisible(false);
    }
}
