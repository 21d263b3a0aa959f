/*
 * Shows one Currency as an icon and an amount. Build leaves both empty, and SetData fills them and
 * can be called again to show another price.
 */
namespace Tamberlyn.Game;

/// <summary>A price or reward label: the currency's icon, then the amount.</summary>
public sealed class CurrencyViewEntry : Component
{
    public Text text = null!;
    public Image icon = null!;

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>Builds the entry centered in its parent.</summary>
    public static CurrencyViewEntry Build(Transform parent, float iconSize = 40, float? fontSize = null)
    {
        var row = Ui.Row(parent, spacing: 4, name: "Price");
        row.ChildAlignment = TextAnchor.MiddleCenter;
        var entry = row.SceneObject.Add<CurrencyViewEntry>();
        entry.icon = Ui.Icon(row.Transform, (Sprite?)null, iconSize);
        entry.text = Ui.Label(row.Transform, size: fontSize);
        (entry.text.Bold, entry.text.Wrap) = (true, false);
        return entry;
    }

    /// <summary>
    /// Also shows the entry if it was hidden. The values are read once, so later changes to the
    /// currency object need another call.
    /// </summary>
    public void SetData(Currency currency)
    {
        this.Show();
        text.Value = currency.GetText();
        icon.Sprite = currency.GetIcon();
    }
}
