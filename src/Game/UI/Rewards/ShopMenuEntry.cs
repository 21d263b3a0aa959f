/*
 * Build lays out one card: the picture on the left, and on the right a column with the
 * description, the currencies and a button. The card and its button share the local function
 * Watch, which asks the daily limit for the currency type first and starts the video only from
 * there. The watched video is then handed to RewardVideoDialog with the reward of this card.
 */
namespace Tamberlyn.Game;

/// <summary>An offer in the currency shop: its first currency for a video. The whole card is a button.</summary>
static class ShopMenuEntry
{
    public const float Width = 840, Height = 500;

    const float ImageSize = 380, Margin = 32;

    /// <summary>
    /// One offer object serves every card; the cards differ only in the reward that their callback
    /// captures.
    /// </summary>
    static readonly VideoOffer videoOffer = new("reward_shop_menu", "ShopMenuEntry", RewardVideoDialog.EventName) { LogsClick = false };

    public static RectTransform Build(Transform parent, PurchaseProductData offer)
    {
        // The first currency names the card, selects the daily limit and is the reward, so an
        // offer needs at least one.
        var (theme, reward) = (Theme.Current, offer.currencies[0]);
        var card = MenuFrame.AddCell(parent, $"{reward.type}Offer");
        card.OnClick.AddListener(Watch);
        RewardImage.Build(card.Transform, offer.icon, ImageSize).Pin(new(0, 0.5f), new(Margin, 0), new(ImageSize));
        // A badge other than NONE or Best gets the popular text.
        if (offer.badge != PurchaseProductData.Badge.NONE)
            AddBadge(card.Transform, texts => offer.badge == PurchaseProductData.Badge.Best ? texts.bestBadge : texts.popularBadge);

        var column = Ui.Column(card.Transform);
        column.ChildAlignment = TextAnchor.MiddleCenter;
        // The column starts at 380 + 2 * 32 = 444, right of the picture and its margins.
        column.Rect.Fill(ImageSize + 2 * Margin, Margin, Margin, Margin);
        MenuFrame.AddCaption(column.Transform, theme.headingSize).Localize(static texts => texts.videoReward).Rect.SetLayoutSize(height: 48);
        Ui.Label(column.Transform, alignment: TextAnchor.MiddleCenter).Localize(_ => offer.GetDescriptionText());
        foreach (var currency in offer.currencies)
            CurrencyViewEntry.Build(column.Transform, iconSize: 56, fontSize: offer.currencies.Length > 1 ? 30 : 40).SetData(currency);
        // The bonus line appears only for a single currency with a discount. SetData has to come
        // first, because the text it sets is then replaced: a discount of 20 reads "+20".
        if (offer is { discount: not 0, currencies.Length: 1 })
        {
            var bonus = CurrencyViewEntry.Build(column.Transform, iconSize: 32);
            bonus.SetData(reward);
            (bonus.text.Value, bonus.text.Color) = ($"+{offer.discount}", theme.gold);
        }
        var button = GameUi.Button(column.Transform, $"Watch{reward.type}", static texts => texts.free, Watch, ButtonKind.Special);
        button.Rect.SetLayoutSize(height: 84);
        button.Caption().FontSize = theme.headingSize;
        button.AddIcon(theme.Sprite("play"));
        return card.Rect;

        void Watch() => DailyVideoLimit.For(reward.type).RunIfAvailable(() => videoOffer.Watch(() => RewardVideoDialog.OnVideoWatched(reward)));
    }

    static void AddBadge(Transform card, TextSource text)
    {
        var badge = Ui.SlicedImage(card, "buttonRed", "Badge");
        // Sits in the top left corner of the card, 16 units in from both edges.
        badge.Rect.Pin(Vector2.UnitY, new(16, -16), new(150, 48));
        MenuFrame.AddCaption(badge.Transform, Theme.Current.smallSize).Localize(text).Rect.Fill(8, 6, 8, 2);
    }
}
