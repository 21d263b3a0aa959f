/*
 * Assembles everything the local player sees over the world on one canvas, and afterwards keeps
 * the clock label up to date. Build creates the views in sibling order and joins them with
 * callbacks, so that leaving the death screen or going back leads to the pause menu. The voice
 * view is added later, by a separate call that relies on the finished pause menu. Showing the
 * death screen also shuts whatever menu was open.
 */
namespace Tamberlyn.Game;

/// <summary>The local player's HUD and in-world menus.</summary>
public sealed partial class PlayerInterface : Component
{
    public QuickbarView? quickbarView;
    public PauseMenu? pauseMenu;
    public Text? clockText;
    public MainView mainView = null!;
    public PlayerStatsView playerStatsView = null!;
    public TakeDamageView takeDamageView = null!;
    public DeathView deathView = null!;

    /// <summary>Null unless touch controls are enabled.</summary>
    public MobileInputV2? mobileInput;

    /// <summary>Null in offline worlds.</summary>
    public VoiceView? voiceView;

    /// <summary>
    /// The time the label was last given, with Z held at 0 because only X and Y are displayed.
    /// </summary>
    Vector3Int shownTime;

    public static PlayerInterface Build(QuickBar quickbar, Inventory inventory, bool touchControls, Action onLeave, Action onRespawn, Action onStuck)
    {
        var canvas = Ui.Canvas("Interface", CanvasOrder.Hud);
        var playerInterface = canvas.SceneObject.Add<PlayerInterface>();
        playerInterface.mainView = new MainView(canvas.Transform);
        playerInterface.takeDamageView = TakeDamageView.Build(canvas.Transform);
        if (touchControls)
            playerInterface.mobileInput = TouchControls.Build(canvas.Transform);
        // Touch input aims at the touched point, so the crosshair is optional there.
        if (playerInterface.mobileInput is null || SettingsManager.CrosshairToggleCache)
            Ui.Icon(canvas.Transform, "crosshair");
        playerInterface.quickbarView = QuickbarView.Build(canvas.Transform, quickbar, inventory);
        playerInterface.playerStatsView = PlayerStatsView.Build(canvas.Transform);
        PublicMessageView.Build(canvas.Transform);
        playerInterface.clockText = Ui.Label(canvas.Transform, alignment: TextAnchor.UpperRight);
        playerInterface.clockText.OutlineWidth = 2;
        playerInterface.clockText.OutlineColor = Theme.Current.textDark;
        playerInterface.clockText.Rect.Fill(20, 14, 20, 14);
        if (playerInterface.mobileInput is null)
            KeyHints.BuildIfUnseen(canvas.Transform);
        // The lambda reads pauseMenu when it is called, because the field is assigned only by the
        // next statement. A method group would take its value here, while it is still null.
        playerInterface.deathView = DeathView.Build(canvas.Transform, onRespawn, onBack: () => playerInterface.pauseMenu!.Show());
        playerInterface.pauseMenu = PauseMenu.Build(canvas.Transform, onLeave, onStuck);
        // This takes the pause menu at once, so it has to follow the assignment above.
        canvas.SceneObject.Add<BackHandler>().OnBack = playerInterface.pauseMenu.Show;
        return playerInterface;
    }

    /// <summary>
    /// Call it after Build, since it needs the pause menu. The view takes over the menu's sibling
    /// index, which puts it just before the menu and keeps the menu behind it in the order.
    /// </summary>
    public VoiceView AddVoiceView(Action onToggleMicrophone, Action onToggleChannel)
    {
        voiceView = VoiceView.Build(Transform, onToggleMicrophone, onToggleChannel);
        voiceView.Transform.SiblingIndex = pauseMenu!.Transform.SiblingIndex;
        return voiceView;
    }

    public void UpdatePlayerStatsView(PlayerStateData state, int maxHealth, int maxAir) => playerStatsView.Show(state, maxHealth, maxAir);

    /// <summary>Showing it closes the open menus.</summary>
    public void ShowDeathScreen(bool value)
    {
        deathView.SceneObject.SetActive(value);
        if (!value)
            return;
        // This does more than hide the menu: if there is a player, it also locks the cursor and
        // enables input.
        pauseMenu?.SetActive(false);
        SceneObject.GetInChildren<CommandBlockEditView>()?.Close();
    }

    protected override void OnFrame()
    {
        // Z is zeroed on both sides, so a change in Z alone does not format and assign the text
        // again. X = 7 and Y = 5 show as 07:05.
        if (LightDayNight.Instance.OrNull() is not { } clock || clockText is null || clock.displayTimeV3 with { Z = 0 } == shownTime)
            return;
        shownTime = clock.displayTimeV3 with { Z = 0 };
        clockText.Value = $"{shownTime.X:00}:{shownTime.Y:00}";
    }
}
