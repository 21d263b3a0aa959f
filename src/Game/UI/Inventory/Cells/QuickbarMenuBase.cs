namespace Tamberlyn.Game;

/// <summary>The quickbar at the bottom of a window.</summary>
public class QuickbarMenuBase : InventoryMenuBase
{
    /// <summary>Set by the inventory window while it shows the creative catalogue.</summary>
    public bool IsBesideCatalogue { get; set; }

    public static QuickbarMenuBase Build(Transform parent, QuickBar quickbar) => Build<QuickbarMenuBase>(parent, quickbar);

    public static T Build<T>(Transform parent, QuickBar quickbar) where T : QuickbarMenuBase, new()
    {
        var bar = BuildGrid<T>(parent, "Bar", QuickBar.SlotCount, quickbar, StorageType.Quickbar);
        // In the order of the number keys, as on the HUD.
        ((RectTransform)bar.Transform).Mirrors = false;
        return bar;
    }

    public override void SelectEntry(SlotEntry clicked) => SlotInteractions.SelectEntry(clicked, IsBesideCatalogue);
}
