namespace Tamberlyn.Game;

/// <summary>The layer of the HUD that hides while a window is open. It owns the crosshairs and the liquid overlays.</summary>
public sealed partial class MainView : Component
{
    public SceneObject underwaterUI = null!;
    public SceneObject underlavaUI = null!;
    public InteractionProgressView interactionProgress = null!;

    SceneObject crossHire = null!;
    SceneObject crossHireRanged = null!;
    bool allowCrosshair;
    bool isTouch;

    public static MainView? Instance => LocalPlayer.Instance?.playerInterface.mainView;

    public static MainView Build(Transform parent, bool isTouch)
    {
        var water = HudStyle.Overlay(parent, "Underwater", new Color(0.08f, 0.3f, 0.6f, 0.15f));
        var lava = HudStyle.Overlay(parent, "Underlava", new Color(0.95f, 0.3f, 0.02f, 0.5f));
        var view = Ui.Rect(parent, nameof(MainView)).SceneObject.Add<MainView>();
        (view.underwaterUI, view.underlavaUI, view.isTouch) = (water.SceneObject, lava.SceneObject, isTouch);
        view.crossHire = Ui.Icon(view.Transform, "crosshair").Named("Crosshair").SceneObject;
        view.crossHireRanged = Ui.Icon(view.Transform, "crosshairRed").Named("RangedCrosshair").SceneObject;
        view.SetRedCrosshairVisible(false);
        view.interactionProgress = InteractionProgressView.Build(view.Transform);
        view.ApplySettings();
        SettingsManager.Applied += view.ApplySettings;
        return view;
    }

    public void SetCrosshairVisible(bool state) => crossHire.SetActive(state && allowCrosshair);

    /// <summary>The setting only applies to touch controls, which can aim at the touched point. A locked mouse always aims at the center.</summary>
    public void UpdateCrosshairToggled(bool state)
    {
        allowCrosshair = state || !isTouch;
        SetCrosshairVisible(true);
    }

    public void SetRedCrosshairVisible(bool state) => crossHireRanged.SetActive(state);

    /// <summary>Starts flying, if that is allowed, or stops. The touch buttons follow the player's move state.</summary>
    public void SetFlyButtonVisible() => LocalPlayer.Instance?.ToggleFly();

    /// <summary>Starts or stops crouching.</summary>
    public void SetSitButtonActive() => LocalPlayer.Instance?.SetCrouched(!LocalPlayer.Instance.controller.IsCrouchRequested);

    /// <summary>Starts or stops flying in any world mode.</summary>
    public void SetFlyButtonVisibleForced(bool value) => LocalPlayer.Instance?.SetFlying(value);

    protected override void OnDestroy() => SettingsManager.Applied -= ApplySettings;

    void ApplySettings() => UpdateCrosshairToggled(SettingsManager.CrosshairToggle);
}
