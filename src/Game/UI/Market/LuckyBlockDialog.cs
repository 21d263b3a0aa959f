/*
 * Turns a reward that the caller has already settled into a dialog: it names the character product
 * if there is one, otherwise the currency amount, then enlarges the picture and relabels the
 * button.
 */
namespace Tamberlyn.Game;

/// <summary>Shows what a roll of the lucky box has granted.</summary>
public static class LuckyBlockDialog
{
    const float ImageSize = 256;

    public static void ShowReward(Transform parent, LuckyBlockManager.Reward reward)
    {
        var dialog = DialogView.Show(parent, static texts => texts.luckyBox, texts =>
            $"{texts.reward}\n<size=44><b><color=#F2B84B>{reward.characterProductData?.GetTitleText() ?? $"{reward.currencyReward.amount}"}</color></b></size>");
        dialog.SetImage(reward.Icon);
        dialog.iconImage.Rect.SetLayoutSize(ImageSize, ImageSize);
        dialog.buttonText.Localize(static texts => texts.claim);
    }
}
