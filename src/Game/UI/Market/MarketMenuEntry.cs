/*
 * Builds one clickable product cell for the market's lists. The picture sits above a footer with
 * the caption and, for a product not yet owned, the price; a look also carries its name at the
 * top, because its footer only says "use" or "buy". The price, the layout and the colors are
 * settled from the product's state during Build, so MarketMenu has to rebuild its lists when that
 * state changes.
 */
namespace Tamberlyn.Game;

/// <summary>A product's cell in the market.</summary>
static class MarketMenuEntry
{
    const float FooterHeight = 56;
    const float PriceWidth = 110;

    public static Button Build(Transform list, BaseGameProductData product, Action<BaseGameProductData> onClick)
    {
        var cell = MenuFrame.AddCell(list, product.id);
        cell.OnClick.AddListener(() => onClick(product));
        var isLook = product is CharacterProductData;
        var image = ProductImage.Build(cell.Transform);
        // The 60 units left at the bottom clear the footer. The 48 at the top of a look clear its
        // name, which spans 6 to 46 units below the edge.
        image.Rect.Fill(8, FooterHeight + 4, 8, isLook ? 48 : 8);
        image.SetSprite(product.icon);
        if (isLook)
        {
            var name = MenuFrame.AddCaption(cell.Transform, Theme.Current.smallSize).Localize(_ => product.title.Get());
            name.Rect.Anchor(new(0, 1), Vector2.One);
            (name.Rect.OffsetMin, name.Rect.OffsetMax) = (new(10, -46), new(-10, -6));
        }

        // A look shows whether it can be used or must be bought; other products show their title,
        // or "buy" if the title is empty.
        var title = MenuFrame.AddCaption(cell.Transform, alignment: TextAnchor.MiddleLeft).Localize(texts =>
            isLook ? product.IsUnlock() ? texts.use : texts.buy : product.GetTitleText() is { Length: > 0 } text ? text : texts.buy);
        MenuFrame.DockBottom(title.Rect, 6, FooterHeight - 4, margin: 18);
        if (!product.IsUnlock())
        {
            // Ends the caption 128 units from the right edge, so that it can't run under the
            // price, which takes up 16 to 126.
            title.Rect.SetRight(PriceWidth + 18);
            var price = CurrencyViewEntry.Build(cell.Transform, iconSize: 36);
            price.Get<HorizontalLayout>()!.ChildAlignment = TextAnchor.MiddleRight;
            price.Rect.Pin(new(1, 0), new(-16, 6), new(PriceWidth, FooterHeight - 4));
            price.SetData(product.currency);
        }
        else if (isLook)
            title.Color = Theme.Current.green;
        if (product.badge != BaseGameProductData.Badge.None)
            AddBadge(image.Transform, product.badge);
        return cell;
    }

    static void AddBadge(Transform image, BaseGameProductData.Badge badge)
    {
        var theme = Theme.Current;
        // The cast in the first arm gives the switch its tuple type, to which the other lambdas
        // then convert. The last arm serves the remaining badges; Build has already ruled out
        // None.
        var (color, caption) = badge switch
        {
            BaseGameProductData.Badge.New => (theme.green, (TextSource)(static texts => texts.newBadge)),
            BaseGameProductData.Badge.Best => (theme.red, static texts => texts.bestBadge),
            BaseGameProductData.Badge.Popular => (theme.blue, static texts => texts.popularBadge),
            _ => (theme.textDark, static texts => texts.soon),
        };
        var background = Ui.Image(image, null, color, "Badge");
        background.Rect.Pin(new(0, 1), new(0, -10), new(124, 36));
        MenuFrame.AddCaption(background.Transform, theme.smallSize).Localize(caption).Rect.Fill(6, 0, 6, 0);
    }
}
