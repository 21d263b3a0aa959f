namespace Tamberlyn.Game;

/// <summary>The local player's HUD and in-world menus.</summary>
public sealed partial class PlayerInterface : Component
{
    public QuickbarView? quickbarView;
    public PauseMenu? pauseMenu;
    public Text? clockText;

    /// <summary>Null unless touch controls are enabled.</summary>
    public MobileInputV2? mobileInput;

    Vector3Int shownTime;

    public static PlayerInterface Build(BlockData[] quickbar)
    {
        var canvas = Ui.Canvas("Interface", order: 10);
        var screens = canvas.SceneObject.Add<PlayerInterface>();
        if (Keys.Instance.touchControls)
            screens.mobileInput = TouchControls.Build(canvas.Transform);
        // Touch input aims at the touched point, so the crosshair is optional there.
        if (screens.mobileInput is null || SettingsManager.CrosshairToggleCache)
            Ui.Icon(canvas.Transform, "crosshair");
        screens.quickbarView = QuickbarView.Build(canvas.Transform, quickbar);
        screens.clockText = Ui.Label(canvas.Transform, alignment: TextAnchor.UpperRight);
        screens.clockText.OutlineWidth = 2;
        screens.clockText.OutlineColor = Theme.Current.textDark;
        screens.clockText.Rect.Fill(20, 14, 20, 14);
        if (screens.mobileInput is null)
            KeyHints.BuildOnce(canvas.Transform);
        screens.pauseMenu = PauseMenu.Build(canvas.Transform);
        return screens;
    }

    protected override void OnFrame()
    {
        if (LightDayNight.Instance.OrNull() is not { } clock || clockText is null || clock.displayTimeV3 with { Z = 0 } == shownTime)
            return;
        shownTime = clock.displayTimeV3 with { Z = 0 };
        clockText.Value = $"{shownTime.X:00}:{shownTime.Y:00}";
    }
}
