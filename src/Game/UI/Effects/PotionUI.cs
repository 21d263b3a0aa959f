/*
 * Holds a bottle for each PotionType, built in advance and inactive, in a dictionary keyed by
 * type. Activate shows it full, SetFill sets the fraction left and Deactivate hides it. No time is
 * counted here, so the caller has to drive all three.
 */
using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game;

/// <summary>A row with one bottle for each running potion effect. A bottle drains as its time runs out.</summary>
public sealed class PotionUI : Component
{
    const float IconSize = 64;

    readonly Dictionary<PotionType, (Image Bottle, Image Fill)> indicators = [];

    public static PotionUI Build(Transform parent)
    {
        var row = Ui.Row(parent, spacing: 4, name: "Potions");
        var view = row.SceneObject.Add<PotionUI>();
        foreach (var type in Enum.GetValues<PotionType>())
        {
            // The potion with the highest currency amount lends its icon to the type. If no potion
            // has the type, the icon is null, but the bottle is still built, so that lookups by
            // type succeed.
            var icon = ItemDataBase.dataBase.OfType<ItemPotionData>().Where(potion => potion.potionType == type).MaxBy(static potion => potion.currency.amount)?.icon;
            var bottle = Ui.Icon(row.Transform, icon, IconSize).Named($"Potion{type}");
            // The dark bottle lies behind a fill with the same icon, and shows where the fill has
            // drained.
            bottle.Color = new Color(0.25f, 0.25f, 0.3f, 0.8f);
            var fill = Ui.Image(bottle.Transform, icon, name: "Fill");
            fill.Rect.Fill();
            (fill.Type, fill.FillMethod) = (ImageType.Filled, FillMethod.Vertical);
            bottle.SceneObject.SetActive(false);
            view.indicators[type] = (bottle, fill);
        }
        return view;
    }

    /// <summary>Shows the indicator full, at the start of the row.</summary>
    public void Activate(PotionType type)
    {
        var (bottle, fill) = indicators[type];
        bottle.SceneObject.SetActive(true);
        (bottle.Transform.SiblingIndex, fill.FillAmount) = (0, 1);
    }

    public void SetFill(PotionType type, float fill) => indicators[type].Fill.FillAmount = fill;

    public void Deactivate(PotionType type) => indicators[type].Bottle.SceneObject.SetActive(false);
}
