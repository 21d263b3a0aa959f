/*
 * Builds a modal window with a grid of power-ups, which are read from the game database once, in
 * Build. Everything hangs on the backdrop, so Show and Hide only switch that object. Choosing an
 * entry calls onChosen and does not close the menu by itself.
 */
namespace Tamberlyn.Game;

/// <summary>Offers the power-ups of <see cref="GameDataBase.powerUps"/>.</summary>
public sealed class PowerUpsMenu : Component
{
    const float WindowWidth = 1350, Spacing = 10, EntryHeight = 104;

    /// <summary>Builds the menu, closed.</summary>
    public static PowerUpsMenu Build(Transform parent, Action<AbstractPowerUp> onChosen)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(PowerUpsMenu));
        backdrop.SceneObject.SetActive(false);
        var menu = backdrop.SceneObject.Add<PowerUpsMenu>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack: menu.Hide);
        var content = GameUi.Window(backdrop.Transform, static texts => texts.powerUpsTitle, WindowWidth, onClose: menu.Hide).Content.Transform;
        GameUi.Hint(content, static texts => texts.videoRewardDescription).Alignment = TextAnchor.MiddleCenter;
        // Two columns share the width that both paddings and one gap leave: a padding of 20 would
        // give (1350 - 40 - 10) / 2 = 650.
        var entryWidth = (WindowWidth - 2 * Theme.Current.padding - Spacing) / 2;
        var grid = Ui.Grid(content, new(entryWidth, EntryHeight), columns: 2, Spacing);
        foreach (var powerUp in GameDataBase.Instance.powerUps)
            PowerUpEntry.Build(grid.Transform, powerUp, onChosen);
        return menu;
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);
}
