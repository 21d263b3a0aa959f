/*
 * Builds a template's card and decides what a click does. An unlocked product goes straight to
 * onOpen; a locked one goes through BuyItem, which asks to confirm a purchase if it can be bought
 * and offers a video otherwise. Both ways end in onOpen once the product is obtained.
 */
namespace Tamberlyn.Game;

/// <summary>The card of a ready-made world. A locked one shows its price, and a click offers to buy it.</summary>
static class WorldTemplateEntry
{
    static readonly VideoOffer videoOffer = new("reward_open_content_dialog", "UnlockContentDialog");

    public static void Build(Transform parent, WorldProductData product, Action<WorldProductData> onOpen)
    {
        var card = new WorldCard(parent, $"Template_{product.id}", () =>
        {
            // Asked again at each click, so a product unlocked after the card was built opens
            // directly, although the lock and price stay on this card.
            if (product.IsUnlock())
                onOpen(product);
            else
                BuyItem(product, onOpen);
        });
        card.Thumbnail.Sprite = product.icon ?? WorldMenu.GetImageByBiome(product.worldInfo.biome);
        card.Title.Localize(_ => product.GetTitleText());
        card.Describe(product.worldInfo);
        if (product.IsUnlock())
            return;
        Ui.Icon(card.Thumbnail.Transform, "lock").Rect.Pin(Vector2.One, new(-6), new(48));
        var price = Ui.Panel(card.Thumbnail.Transform, "PriceTag");
        price.Rect.Pin(new(1, 0), new(-6, 6), new(140, 56));
        CurrencyViewEntry.Build(price.Transform).SetData(product.currency);
    }

    static void BuyItem(WorldProductData product, Action<WorldProductData> onOpen)
    {
        if (product.CanBuy())
            PurchaseQuestion.Ask(product, () =>
            {
                // Only a purchase that succeeds after the confirmation opens the world.
                if (PurchaseManager.TryBuy(product))
                    onOpen(product);
            });
        else
            UnlockContentDialog.Init(product, () => videoOffer.Watch(() =>
            {
                PurchaseManager.AddPurchase(product.id);
                onOpen(product);
            }), () => CurrencyManager.CantBuy(product.currency, product.GetTitleText()));
    }
}
