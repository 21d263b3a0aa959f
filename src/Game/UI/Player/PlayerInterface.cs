namespace Tamberlyn.Game;

/// <summary>The local player's HUD and in-world menus.</summary>
public sealed partial class PlayerInterface : Component
{
    public QuickbarView? quickbarView;
    public PauseMenu? pauseMenu;
    public Text? clockText;

    /// <summary>Null unless touch controls are enabled.</summary>
    public MobileInputV2? mobileInput;

    /// <summary>Null in offline worlds.</summary>
    public VoiceView? voiceView;

    Vector3Int shownTime;

    public static PlayerInterface Build(BaseData[] quickbar, bool touchControls, Action onLeave)
    {
        var canvas = Ui.Canvas("Interface", CanvasOrder.Hud);
        var playerInterface = canvas.SceneObject.Add<PlayerInterface>();
        if (touchControls)
            playerInterface.mobileInput = TouchControls.Build(canvas.Transform);
        // Touch input aims at the touched point, so the crosshair is optional there.
        if (playerInterface.mobileInput is null || SettingsManager.CrosshairToggleCache)
            Ui.Icon(canvas.Transform, "crosshair");
        playerInterface.quickbarView = QuickbarView.Build(canvas.Transform, quickbar);
        PublicMessageView.Build(canvas.Transform);
        playerInterface.clockText = Ui.Label(canvas.Transform, alignment: TextAnchor.UpperRight);
        playerInterface.clockText.OutlineWidth = 2;
        playerInterface.clockText.OutlineColor = Theme.Current.textDark;
        playerInterface.clockText.Rect.Fill(20, 14, 20, 14);
        if (playerInterface.mobileInput is null)
            KeyHints.BuildIfUnseen(canvas.Transform);
        playerInterface.pauseMenu = PauseMenu.Build(canvas.Transform, onLeave);
        canvas.SceneObject.Add<BackHandler>().OnBack = playerInterface.pauseMenu.Show;
        return playerInterface;
    }

    public VoiceView AddVoiceView(Action onToggleMicrophone, Action onToggleChannel)
    {
        voiceView = VoiceView.Build(Transform, onToggleMicrophone, onToggleChannel);
        voiceView.Transform.SiblingIndex = pauseMenu!.Transform.SiblingIndex;
        return voiceView;
    }

    protected override void OnFrame()
    {
        if (LightDayNight.Instance.OrNull() is not { } clock || clockText is null || clock.displayTimeV3 with { Z = 0 } == shownTime)
            return;
        shownTime = clock.displayTimeV3 with { Z = 0 };
        clockText.Value = $"{shownTime.X:00}:{shownTime.Y:00}";
    }
}
