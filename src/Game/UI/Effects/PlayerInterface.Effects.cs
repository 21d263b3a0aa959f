/*
 * Adds the effects to the player's HUD: the block damage ring in the main view, then a row with
 * the potion bottles, the power-up icon and its time label. A PowerUpManager receives the icon and
 * the label, and the power-ups window passes the chosen power-up to it.
 */
namespace Tamberlyn.Game;

/// <summary>The potion indicators, the power-ups and the block-breaking overlay.</summary>
public sealed partial class PlayerInterface
{
    const float PowerUpIconSize = 64;

    public PotionUI? potionUI;
    public PowerUpsMenu? powerUpsMenu;
    public DestructionView? destructionView;

    /// <summary>The icon of the running power-up; transparent without one.</summary>
    public Image? activePowerUp;

    partial void AddPotionsAndPowerUps(LocalPlayer player)
    {
        destructionView = DestructionView.Build(mainView.Transform);
        var row = Ui.Row(effectsContainer, spacing: 12);
        row.Rect.Fill();
        potionUI = PotionUI.Build(row.Transform);
        activePowerUp = Ui.Icon(row.Transform, null, PowerUpIconSize).Named("ActivePowerUp");
        activePowerUp.Color = default;
        var manager = SceneObject.Add<PowerUpManager>();
        manager.Init(player, activePowerUp, HudStyle.Label(row.Transform, TextAnchor.MiddleLeft).Named("PowerUpTime"));
        // The lambda reads powerUpsMenu only when a power-up is chosen; by then this assignment is
        // done.
        powerUpsMenu = AddWindow(PowerUpsMenu.Build(windows, powerUp => manager.TryActivate(powerUp, powerUpsMenu!.Hide)), closeKey: Keys.Instance.powerUps);
        AddButton(HudButtonId.PowerUps, "hudPowerUps", static texts => texts.powerUpsTitle, Keys.Instance.powerUps, () => ShowView(powerUpsMenu));
    }
}
