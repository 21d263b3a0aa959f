/*
 * Shows a block's icon, name and amount in one row. The card builds rows as needed and calls
 * Display again on the same row for other buildings, so Display has to set everything that an
 * earlier block left behind.
 */
namespace Tamberlyn.Game;

/// <summary>One line of a building card's block list.</summary>
public sealed class ManualBuildingCompositionEntry : Component
{
    public BuildingProductData.BlockCount actualInfo;

    Image icon = null!;
    Text title = null!;
    Text count = null!;

    public static ManualBuildingCompositionEntry Build(Transform list)
    {
        var row = Ui.Row(list, spacing: 14, padding: 4, name: nameof(ManualBuildingCompositionEntry));
        var entry = row.SceneObject.Add<ManualBuildingCompositionEntry>();
        entry.icon = Ui.Icon(row.Transform, null, 48);
        entry.title = Ui.Label(row.Transform);
        entry.title.Rect.Stretch(height: 0);
        entry.count = MenuFrame.AddCaption(row.Transform, alignment: TextAnchor.MiddleRight);
        entry.count.Rect.SetLayoutSize(width: 110);
        return entry;
    }

    /// <summary>Block id 0 stands for the sum of all lines.</summary>
    public void Display(BuildingProductData.BlockCount info)
    {
        // The row may have been hidden while a shorter list was shown.
        this.Show();
        actualInfo = info;
        // The sum has no block of its own: the null switches the icon off and makes the title fall
        // back to the text for the total.
        var block = info.blockId == BlockDataBase.AirID ? null : BlockDataBase.Get(info.blockId);
        (icon.Sprite, icon.Enabled) = (block?.GetIcon(), block is not null);
        title.Localize(texts => block?.GetTranslatedTitle() ?? texts.totalBlocks);
        count.Value = $"x{info.blockCount}";
    }
}
