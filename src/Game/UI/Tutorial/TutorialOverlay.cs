namespace Tamberlyn.Game;

/// <summary>
/// Runs one <see cref="TutorialStep"/> at a time over the game's real screens, and offers to skip. Steps end by polled conditions
/// instead of listeners and timers, so nothing is left to fire after <see cref="Clear"/>.
/// </summary>
public sealed partial class TutorialOverlay : Component
{
    TutorialStep? step;
    Component? target;
    YesNoDialogView? skipDialog;
    Action onSkip = null!;

    /// <summary>The settings, while they are shown in front of the tutorial, and the parent that they go back to.</summary>
    (SettingsMenu Menu, Transform Parent)? settings;

    /// <summary>Whether the player has clicked a control of the game during the current step.</summary>
    public bool WasClicked { get; private set; }

    bool IsPaused => skipDialog.Exists() || settings is not null;

    /// <summary>The active control with this object name.</summary>
    public static Selectable? FindControl(Component root, string name) =>
        root.SceneObject.GetAllInChildren<Selectable>().FirstOrDefault(control => control.Name == name && control.IsActiveAndEnabled);

    public void Show(TutorialStep next)
    {
        (step, target, WasClicked) = (next, null, false);
        InputLock.Player.SetHeld(this, next.IsModal);
        // Escape goes to the handler that was enabled last, which may be that of a window the previous step opened.
        backHandler.Enabled = false;
        backHandler.Enabled = skipButton.SceneObject.ActiveSelf;
        FillBubble(next);
        UpdateLayout();
    }

    public void Clear() => Show(new TutorialStep("NoStep"));

    /// <summary>Asks whether to skip the tutorial. The current step pauses meanwhile.</summary>
    public void Skip()
    {
        if (IsPaused)
            return;
        var dialog = skipDialog = YesNoDialogView.Show(Transform, static texts => texts.warning, static texts => texts.tutorialConfirmSkip, onSkip);
        // In a world, Escape is the only way to the mouse, and so to the settings.
        GameUi.Button(dialog.noButton.Transform.Parent!, "OpenSettings", static texts => texts.settings, () =>
        {
            dialog.Destroy();
            OpenSettings();
        }).Transform.SiblingIndex = 0;
    }

    public void HideSkipButton()
    {
        skipButton.Hide();
        settingsButton.Hide();
        backHandler.Enabled = false;
    }

    protected override void OnEnable() => Selectable.AnyClicked += OnAnyClicked;

    protected override void OnDisable()
    {
        Selectable.AnyClicked -= OnAnyClicked;
        InputLock.Player.Release(this);
    }

    protected override void OnFrame()
    {
        if (settings is ({ SceneObject.ActiveSelf: false } menu, var parent))
        {
            menu.Transform.SetParent(parent, keepWorldTransform: false);
            settings = null;
        }
        if (IsPaused)
        {
            WasClicked = false;
            return;
        }
        step?.OnFrame?.Invoke();
        if (step?.FindTransition() is not { } next)
            return;
        Clear();
        next();
    }

    protected override void OnLateFrame() => UpdateLayout();

    void OnAnyClicked() => WasClicked = !IsPaused;

    void OpenSettings()
    {
        if (settings is not null || SettingsMenu.Existing is not { } menu)
            return;
        settings = (menu, menu.Transform.Parent!);
        menu.Transform.SetParent(Transform, keepWorldTransform: false);
        menu.TryShowView();
    }
}
