namespace Tamberlyn.Game;

/// <summary>The controls that the player builder and the developer editor share, and the state that the cursor and the camera read from them.</summary>
public abstract partial class BuilderInterface : Component
{
    readonly Dictionary<BuilderMode, Button> modeButtons = [];
    Button undoButton = null!;
    Button pivotButton = null!;
    SceneObject keyHints = null!;
    SceneObject _pausePanel = null!;

    public BlockSpawnerBase Spawner { get; private set; } = null!;

    public BlocksPalette Palette { get; private set; } = null!;

    public BuilderJoystick Joystick { get; private set; } = null!;

    public BuilderMode BuildMode { get; private set; }

    /// <summary>A click sets the pivot instead of editing.</summary>
    public bool IsPivotMode { get; private set; }

    public virtual bool ShowPivot => true;

    /// <summary>How much larger than its cells the selection box is drawn, in blocks.</summary>
    public virtual float SelectionMargin => 0.01f;

    /// <summary>What the next fill places.</summary>
    public virtual BuilderBlock SelectedBlock => new(Palette.blockId, Palette.rotationId);

    /// <summary>False while a dialog or the pause panel is open.</summary>
    public bool InteractionEnabled => !InputLock.Player.IsLocked;

    /// <summary>While the middle mouse button is held, the keys belong to the camera.</summary>
    protected static bool IsCameraButtonHeld => Input.GetMouse(2);

    public void SetMode(BuilderMode mode)
    {
        BuildMode = mode;
        foreach (var (buttonMode, button) in modeButtons)
            Ui.SetKind(button, buttonMode == mode ? ButtonKind.Primary : ButtonKind.Normal);
        Joystick.SceneObject.SetActive(mode == BuilderMode.Camera);
        keyHints.SetActive(mode != BuilderMode.Camera && !Keys.Instance.touchControls);
        if (IsPivotMode)
            TogglePivotMode();
    }

    public void TogglePauseMenu() => _pausePanel.SetActive(!_pausePanel.ActiveSelf);

    protected override void OnFrame()
    {
        undoButton.Interactable = Spawner.History.CanUndo;
        if (IsBlockKeyDown(Key.Q))
            Palette.RotateMinus();
        if (IsBlockKeyDown(Key.E))
            Palette.RotatePlus();
    }

    protected bool IsBlockKeyDown(Key key) => Input.KeyDown(key) && InteractionEnabled && !IsCameraButtonHeld;

    protected void ShowError(TextSource text) => DialogView.Show(Transform, static texts => texts.saveFailedTitle, text);

    void TogglePivotMode()
    {
        // The camera mode has no cursor to choose a cell with.
        if (!IsPivotMode && BuildMode == BuilderMode.Camera)
            SetMode(BuilderMode.Build);
        IsPivotMode = !IsPivotMode;
        Ui.SetKind(pivotButton, IsPivotMode ? ButtonKind.Special : ButtonKind.Normal);
    }
}
