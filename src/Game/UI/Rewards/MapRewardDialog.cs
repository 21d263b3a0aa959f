/*
 * Shows a day number with the picture and title of a world. Opening the window grants nothing: the
 * click on Claim adds the world's id to the purchases and then closes it.
 */
namespace Tamberlyn.Game;

/// <summary>Gives a world template as the reward for a number of days.</summary>
public sealed class MapRewardDialog : PopupWindow
{
    public static void Init(WorldProductData world, int dayCount)
    {
        var dialog = Open<MapRewardDialog>(null, static texts => texts.reward, width: 696);
        // The day is shown as passed, without the added one that DailyRewardDialog needs for its
        // zero-based days.
        MenuFrame.AddCaption(dialog.Content, Theme.Current.headingSize).Localize(texts => string.Format(texts.dayNumber, dayCount)).Color = Theme.Current.gold;
        var image = ProductImage.Build(dialog.Content);
        image.Rect.SetLayoutSize(height: 360);
        image.SetSprite(world.icon);
        dialog.AddDescription(_ => world.GetTitleText()).Bold = true;
        AddButton(dialog.AddRow("Buttons"), "Claim", static texts => texts.claim, () =>
        {
            PurchaseManager.AddPurchase(world.id);
            dialog.Close();
        });
    }
}
