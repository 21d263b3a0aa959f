/*
 * Builds a finished card from the given state and keeps no reference to it, so a changed state
 * needs a new card. The current step gets the selected background and the rotating rays, the
 * others a plain icon. The foot of the card holds either the claimed label or the amount.
 */
namespace Tamberlyn.Game;

/// <summary>The card of one step in a series of rewards: a day of the daily reward, or a video of the video series.</summary>
static class RewardStepEntry
{
    const float Width = 184, Height = 264;

    public static void Build(Transform row, Currency reward, Sprite? sprite, TextSource title, bool isClaimed, bool isCurrent)
    {
        var theme = Theme.Current;
        var card = Ui.SlicedImage(row, isCurrent ? "slotSelected" : "textField", "Step").Rect.SetLayoutSize(Width, Height);
        var heading = MenuFrame.AddCaption(card).Localize(title);
        // Current is tested before claimed, so a card that is both would get the gold heading.
        heading.Color = isCurrent ? theme.gold : isClaimed ? theme.textMuted : theme.text;
        MenuFrame.DockBottom(heading.Rect, Height - 54, 40);
        // The share of 0.8 makes the icon 128 wide, as large as the plain one below. The pin then
        // centers the whole image on the card.
        if (isCurrent)
            RewardImage.Build(card, sprite, 160, iconShare: 0.8f).Pin(new(0.5f), default, new(160));
        else
        {
            var image = Ui.Icon(card, sprite, 128);
            image.Rect.Pin(new(0.5f), default, new(128));
            // A claimed picture fades to a quarter, so that the check mark drawn over it stands
            // out.
            image.Color = new Color(1, 1, 1, isClaimed ? 0.25f : 1);
        }
        if (isClaimed)
        {
            var check = Ui.Icon(card, theme.Sprite("check"), 72);
            check.Rect.Pin(new(0.5f), default, new(72));
            check.Color = theme.green;
            var label = MenuFrame.AddCaption(card, theme.smallSize).Localize(static texts => texts.claimed);
            label.Color = theme.textMuted;
            MenuFrame.DockBottom(label.Rect, 14, 44);
            // The claimed label has taken the place at the foot where the amount would go, with
            // the same offsets.
            return;
        }
        var amount = CurrencyViewEntry.Build(card);
        amount.SetData(reward);
        MenuFrame.DockBottom(amount.Rect, 14, 44);
    }
}
