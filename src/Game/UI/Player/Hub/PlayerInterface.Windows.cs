namespace Tamberlyn.Game;

/// <summary>Opening and closing windows. While one is open, the main view is hidden, the player's input is locked and the pointer is free.</summary>
public sealed partial class PlayerInterface
{
    /// <summary>Raised when a crafting station closes. All subscribers are then removed.</summary>
    public static event Action? HideCraftView;

    /// <summary>The parent of all windows: above the HUD and the pause menu, below the tool tip.</summary>
    public RectTransform windows = null!;

    /// <summary>Set by <see cref="ShowView(SceneObject)"/> from the window's root object; a window may replace it afterwards.</summary>
    public IRedrawable? currentViewRedrawer;
    public IShowAllRecipesToggle? currentShowAllRecipesToggle;

    /// <summary>From back to front.</summary>
    readonly List<HubWindow> openWindows = [];

    /// <summary>Enabled after each window, so that it receives Escape before the window's own handlers.</summary>
    BackHandler windowBackHandler = null!;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => HideCraftView = null;

    /// <summary>The frontmost open window.</summary>
    public SceneObject? currentView => openWindows.Count > 0 ? openWindows[^1].SceneObject : null;

    /// <summary>Registers a window and hides it. Without this call, <see cref="ShowView(Component)"/> treats a window as <see cref="WindowKind.Stacked"/>.</summary>
    /// <param name="onClose">Runs when Escape, the close key, a death or another window closes it.</param>
    public T AddWindow<T>(T view, WindowKind kind = WindowKind.Stacked, Action? onClose = null, KeyBinding? closeKey = null, bool isAtBottom = false) where T : Component
    {
        var window = GetOrAddWindow(view.SceneObject);
        (window.Kind, window.OnClose, window.CloseKey, window.IsAtBottom) = (kind, onClose, closeKey, isAtBottom);
        return view;
    }

    public void ShowView(Component target) => ShowView(target.SceneObject);

    public void ShowView(SceneObject target)
    {
        var window = GetOrAddWindow(target);
        foreach (var other in openWindows.ToArray())
            if (other != window && other.Kind != WindowKind.Stacked)
                other.Close();
        if (target.Transform.Parent == windows)
            target.Transform.SiblingIndex = windows.Children.Count - 1;
        target.SetActive(true);
        windowBackHandler.Enabled = false;
        windowBackHandler.Enabled = openWindows.Count > 0;
    }

    public void HideView(Component target) => HideView(target.SceneObject);

    public void HideView(SceneObject target) => target.SetActive(false);

    /// <summary>Gives the player back control when something interrupts them. Also closes the dialogs and menus that are no windows of the hub.</summary>
    public void CloseAllWindows()
    {
        ModalScreen.InterruptAll();
        foreach (var window in openWindows.ToArray())
            window.Close();
    }

    /// <summary>Call after changing the player's containers.</summary>
    public void TryRedrawAll() => currentViewRedrawer?.TryRedraw();

    public void ShowAllRecipesToggle(bool value) => currentShowAllRecipesToggle?.ShowAllRecipesToggle(value);

    public void OnHideCraftView()
    {
        var handlers = HideCraftView;
        HideCraftView = null;
        SafeEvent.Raise(handlers);
    }

    /// <summary>Releases every touch control.</summary>
    public void ForceResetAllInputs()
    {
        mobileInput.OrNull()?.ForceResetState();
        mobileInput.OrNull()?.inputView.OrNull()?.ResetInput();
    }

    internal void OnWindowOpened(HubWindow window)
    {
        openWindows.Add(window);
        OnWindowsChanged();
    }

    internal void OnWindowClosed(HubWindow window)
    {
        if (openWindows.Remove(window))
            OnWindowsChanged();
    }

    void OnWindowsChanged()
    {
        currentViewRedrawer = currentView?.GetInChildren<IRedrawable>();
        currentShowAllRecipesToggle = currentView?.GetInChildren<IShowAllRecipesToggle>();
        InputLock.Player.SetHeld(this, openWindows.Count > 0);
        windowStats.SetActive(openWindows is [.., { IsAtBottom: false }] && playerStatsView.SceneObject.ActiveSelf);
        if (!SceneObject.ActiveInHierarchy)
            return;
        windowBackHandler.Enabled = openWindows.Count > 0;
        SetMainViewState(openWindows.Count == 0 && !deathView.SceneObject.ActiveSelf);
        ForceResetAllInputs();
    }

    void AddBackHandlers()
    {
        SceneObject.Add<BackHandler>().OnBack = OnBackPressed;
        windowBackHandler = windows.SceneObject.Add<BackHandler>();
        (windowBackHandler.OnBack, windowBackHandler.Enabled) = (OnBackPressed, false);
    }

    HubWindow GetOrAddWindow(SceneObject target)
    {
        if (target.Get<HubWindow>() is { } existing)
            return existing;
        target.SetActive(false);
        var window = target.Add<HubWindow>();
        window.Hub = this;
        return window;
    }

    /// <summary>Escape: closes the front window, or opens the pause menu. The pause menu handles the key itself while it is open.</summary>
    void OnBackPressed()
    {
        if (TutorialManager.IsInWorldTutorialPending)
            return;
        if (openWindows is [.., var front])
            front.Close();
        else
            pauseMenu!.SetActive(true);
    }
}
