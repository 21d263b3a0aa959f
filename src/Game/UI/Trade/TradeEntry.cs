namespace Tamberlyn.Game;

/// <summary>One cell of a trader's list, with the price in its corner. Without a good it is a filler.</summary>
public sealed class TradeEntry : ProductCell
{
    public BaseData? data;

    Text priceText = null!;

    public static TradeEntry Build(Transform parent, Action<TradeEntry> onClick)
    {
        var entry = BuildCell(parent, onClick);
        entry.priceText = SlotEntry.BuildCornerText(entry.Transform, Size, TextAnchor.LowerRight, Theme.Current.gold);
        HoverTip.Add(entry.SceneObject, () => entry.data is { } good ? TipsView.Describe(good) : null);
        return entry;
    }

    public void SetData(BaseData? good)
    {
        data = good;
        iconImage.Sprite = good?.GetIcon();
        iconImage.Enabled = good is not null;
        priceText.Value = good?.GetCurrency().GetText() ?? "";
        SceneObject.Name = good is null ? $"Filler{Transform.SiblingIndex}" : $"Good_{good.Name}";
    }
}
