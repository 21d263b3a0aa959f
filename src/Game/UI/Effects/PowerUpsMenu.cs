namespace Tamberlyn.Game;

/// <summary>Offers the power-ups of <see cref="GameDataBase.powerUps"/>.</summary>
public sealed class PowerUpsMenu : Component
{
    const float WindowWidth = 1240;

    static readonly Vector2 entrySize = new(572, 104);

    /// <summary>Builds the menu, closed.</summary>
    public static PowerUpsMenu Build(Transform parent, Action<AbstractPowerUp> onChosen)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(PowerUpsMenu));
        backdrop.SceneObject.SetActive(false);
        var menu = backdrop.SceneObject.Add<PowerUpsMenu>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack: menu.Hide);
        var content = GameUi.Window(backdrop.Transform, static texts => texts.powerUpsTitle, WindowWidth, onClose: menu.Hide).Content.Transform;
        var grid = Ui.Grid(content, entrySize, columns: 2, spacing: 10);
        foreach (var powerUp in GameDataBase.Instance.powerUps)
            AddEntry(grid.Transform, powerUp, () => onChosen(powerUp));
        return menu;
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    static void AddEntry(Transform parent, AbstractPowerUp powerUp, Action onClick)
    {
        var card = Ui.SlicedImage(parent, "slot", "Entry");
        var row = Ui.Row(card.Transform, spacing: 14, padding: 16);
        row.Rect.Fill();
        Ui.Icon(row.Transform, powerUp.ShopIcon, 64);
        var texts = Ui.Column(row.Transform, spacing: 0);
        texts.SceneObject.Add<LayoutElement>().FlexibleWidth = 1;
        Ui.Label(texts.Transform).Localize(_ => powerUp.GetTitle());
        GameUi.Hint(texts.Transform, _ => powerUp.GetDescription());
        GameUi.Button(row.Transform, powerUp.id, static texts => texts.get, onClick, ButtonKind.Primary).Rect.SetLayoutSize(width: 120);
    }
}
