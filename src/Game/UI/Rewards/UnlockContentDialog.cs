/*
 * Init fills a window with the product's icon and two buttons, one for a video and one for a
 * purchase.
 */
namespace Tamberlyn.Game;

/// <summary>The choice between opening a product for a video and paying for it.</summary>
public sealed class UnlockContentDialog : PopupWindow
{
    public static void Init(BaseGameProductData product, Action? openAction, Action? buyAction)
    {
        var dialog = Open<UnlockContentDialog>(null, static texts => texts.dialogOpenContentTitle, width: 760);
        dialog.AddDescription(static texts => texts.dialogOpenContentDescription);
        var image = ProductImage.Build(dialog.Content);
        image.Rect.SetLayoutSize(height: 320);
        image.SetSprite(product.icon);
        var buttons = dialog.AddRow("Buttons");
        // Combining delegates runs the caller's action first and Close second. A null action
        // leaves Close alone, so the button still closes the window.
        AddVideoButton(buttons, "Watch", static texts => texts.free, openAction + dialog.Close);
        SetAmount(AddButton(buttons, "Buy", static _ => "", buyAction + dialog.Close), product.currency);
    }
}
