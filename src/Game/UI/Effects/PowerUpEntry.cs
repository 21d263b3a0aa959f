/*
 * Builds one card of the power-ups window: the icon, a column with title and description that
 * takes the spare width, and a button that passes the power-up to onChosen.
 */
namespace Tamberlyn.Game;

/// <summary>A power-up in the <see cref="PowerUpsMenu"/>.</summary>
static class PowerUpEntry
{
    public static void Build(Transform parent, AbstractPowerUp powerUp, Action<AbstractPowerUp> onChosen)
    {
        var card = Ui.SlicedImage(parent, "slot", nameof(PowerUpEntry));
        var row = Ui.Row(card.Transform, spacing: 14, padding: 16);
        row.Rect.Fill();
        Ui.Icon(row.Transform, powerUp.ShopIcon, 64);
        var texts = Ui.Column(row.Transform, spacing: 0);
        texts.SceneObject.Add<LayoutElement>().FlexibleWidth = 1;
        // The duration, in seconds, is added only for a power-up that has one. The lambda ignores
        // its argument, because the title comes from the power-up.
        Ui.Label(texts.Transform).Localize(_ => powerUp.HasDuration
            ? $"{powerUp.GetTitle()} <color=#C4CDE0>({TimeSpanUtil.GetFormatTime(TimeSpan.FromSeconds(powerUp.duration))})</color>" : powerUp.GetTitle());
        GameUi.Hint(texts.Transform, _ => powerUp.GetDescription());
        var button = GameUi.Button(row.Transform, powerUp.id, static texts => texts.get, () => onChosen(powerUp), ButtonKind.Primary);
        button.AddIcon(Theme.Current.Sprite("play"), 32);
        button.Rect.SetLayoutSize(width: 192);
    }
}
