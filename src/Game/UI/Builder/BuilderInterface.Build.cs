/*
 * Creates the controls that the builder screens share and wires them to the spawner, the palette
 * and the mode state held by the rest of the class. A subclass calls BuildControls once, then adds
 * its own buttons to TopBar, ToolBar or SidePanel, which are null until that call. BuildPausePanel
 * is a separate step, and TogglePauseMenu fails until it has run, because it creates the panel
 * that is toggled. Most click handlers are lambdas that read Spawner or Palette when clicked, so
 * they can be attached before those objects exist.
 */
namespace Tamberlyn.Game;

public abstract partial class BuilderInterface
{
    protected const float Margin = 24;
    protected const float ToolSize = 80;
    const float SideWidth = 330;

    /// <summary>The row at the top left, for the menu and the history.</summary>
    protected Transform TopBar { get; private set; } = null!;

    /// <summary>The row at the bottom, for the modes and the block's orientation.</summary>
    protected Transform ToolBar { get; private set; } = null!;

    /// <summary>The column at the left edge.</summary>
    protected Transform SidePanel { get; private set; } = null!;

    protected TipsView Tips { get; private set; } = null!;

    /// <summary>Shows the key under the button, unless the game is played by touch.</summary>
    protected static void AddKeyCap(Button button, string key)
    {
        // Otherwise the arrow keys and Space would go to the last button that was clicked.
        button.IsNavigable = false;
        if (Keys.Instance.touchControls)
            return;
        // The cap's top centre is tied to the button's bottom centre and raised by 10, so it hangs
        // below the button and overlaps its lower edge by 10 units.
        var cap = HudStyle.KeyCap(button.Transform, _ => key).Anchor(new(0.5f, 0), new(0.5f, 0));
        (cap.Pivot, cap.AnchoredPosition) = (new(0.5f, 1), new(0, 10));
    }

    /// <summary>
    /// The key here is only the text on the cap and triggers nothing. The caller must set Shortcut,
    /// as for undo, or handle the key elsewhere, as OnFrame does for Q and E.
    /// </summary>
    protected static Button AddIconTool(Transform bar, string name, string icon, TextSource tip, string key, Action onClick, bool isMirrored = false)
    {
        var button = Ui.IconButton(bar, icon, onClick).Named(name);
        button.Rect.SetLayoutSize(ToolSize, ToolSize);
        // Only the icon inside the content is flipped, so one sprite serves both directions while
        // the button and its key cap keep their orientation.
        if (isMirrored)
            button.Content!.Children[0].LocalScale = new(-1, 1, 1);
        HoverTip.Add(button.SceneObject, () => tip(LocalizationManager.GetLocalizeData()));
        AddKeyCap(button, key);
        return button;
    }

    /// <summary>
    /// Unlike AddIconTool, this makes the key work as well as showing it, so the callers must not
    /// also poll the same key.
    /// </summary>
    protected static Button AddTextTool(Transform bar, string name, TextSource caption, Key key, Action onClick, float width = 130)
    {
        var button = GameUi.Button(bar, name, caption, onClick);
        button.Rect.SetLayoutSize(width, ToolSize);
        button.Shortcut = key;
        // The digit keys have names such as Digit1, which would read badly on a cap, so Digit1 is
        // shown as 1. Other names, such as F2, stay as they are.
        AddKeyCap(button, key.ToString().Replace("Digit", ""));
        return button;
    }

    /// <summary>Builds the shared controls under this object.</summary>
    /// <param name="modes">The first one is active at the start.</param>
    /// <param name="hints">The keys and mouse buttons that have no button of their own.</param>
    protected void BuildControls(BlockSpawnerBase spawner, IEnumerable<BlockData> blocks, BuilderMode[] modes, (TextSource Key, TextSource Action)[] hints, Action onSave)
    {
        Spawner = spawner;
        // This setting is static and outlives the screen, so the subclasses set it back to false
        // in OnDestroy.
        Input.MouseAsTouch = Keys.Instance.touchControls;
        SceneObject.Add<BackHandler>().OnBack = TogglePauseMenu;
        ((RectTransform)Transform).Mirrors = false;

        TopBar = Ui.Row(Transform, spacing: 10, name: "TopBar").Rect.Pin(Vector2.UnitY, new(Margin, -Margin), new(1100, ToolSize));
        AddIconTool(TopBar, "Menu", "menu", static texts => texts.pause, "Esc", TogglePauseMenu);
        Ui.SetKind(AddTextTool(TopBar, "Save", static texts => texts.save, Key.F2, onSave, width: 170), ButtonKind.Special);
        // The cap shows Z, and the shortcut is assigned on the next line. OnFrame disables the
        // button while the history has nothing to undo.
        undoButton = AddIconTool(TopBar, "Undo", "undo", static texts => texts.builderUndo, "Z", () => spawner.History.RevertChange(spawner));
        undoButton.Shortcut = Key.Z;

        // Fills modeButtons, which SetMode at the end of this method walks through to highlight
        // the active mode.
        BuildToolBar(modes);
        // The top bar starts 24 below the edge and is 80 high, so it ends at 104. An offset of 140
        // leaves a gap of 36 beneath it. The height of 0 is a start value that FitContents
        // replaces as plates are added.
        SidePanel = Ui.Column(Transform, spacing: 8, name: "SidePanel").Rect.Pin(Vector2.UnitY, new(Margin, -140), new(SideWidth, 0)).FitContents();
        SidePanel.SceneObject.Get<VerticalLayout>()!.ExpandWidth = true;
        BuildMovePanel();
        BuildKeyHints(hints);
        Joystick = BuilderJoystick.Build(Transform);
        Palette = BlocksPalette.Build(Transform, blocks);
        AddKeyCap(Palette.HideButton, "B");
        AddKeyCap(Palette.ShowButton, "B");
        Tips = TipsView.Build(Transform);
        Palette.BlockChosen += Tips.Show;
        // This has to come after the key hints, the joystick and the mode buttons are built, since
        // SetMode uses them all. The array must hold at least one mode.
        SetMode(modes[0]);
    }

    /// <summary>Choosing an entry closes the panel.</summary>
    protected void BuildPausePanel(params (string Name, TextSource Caption, Action OnClick)[] entries)
    {
        var root = Ui.Rect(Transform, "PausePanel");
        _pausePanel = root.SceneObject;
        // Starts hidden, because TogglePauseMenu only flips the current state and the first call
        // must open the panel.
        _pausePanel.SetActive(false);
        Ui.Backdrop(root);
        var content = GameUi.Window(root, static texts => texts.pause, 560).Content.Transform;
        GameUi.Button(content, "Resume", static texts => texts.resume, TogglePauseMenu, ButtonKind.Primary);
        // The two delegates run in order, so the pause panel is already closed when the entry's
        // own action opens a dialog or leaves the scene.
        foreach (var (name, caption, onClick) in entries)
            GameUi.Button(content, name, caption, TogglePauseMenu + onClick);
        ModalScreen.AddTo(_pausePanel, onBack: TogglePauseMenu);
    }

    /// <summary>A dark plate that lays its children out in a column, and keeps clicks from reaching the grid.</summary>
    protected static Transform AddPlate(Transform parent, string name)
    {
        var plate = HudStyle.Plate(parent, name);
        plate.RaycastTarget = true;
        var column = plate.SceneObject.Add<VerticalLayout>();
        (column.Padding, column.Spacing, column.ExpandWidth) = (new Padding(14, 14, 10, 12), 4, true);
        return plate.Transform;
    }

    /// <summary>
    /// The order of the modes decides both the order of the buttons and their number keys.
    /// </summary>
    void BuildToolBar(BuilderMode[] modes)
    {
        var bar = Ui.Row(Transform, spacing: 8, name: "ToolBar");
        bar.ChildAlignment = TextAnchor.MiddleCenter;
        ToolBar = bar.Rect.Pin(new(0.5f, 0), new(-20, 36), new(900, ToolSize));
        // The shortcut counts up from Digit1, so the mode at index 0 gets 1 and the one at index 2
        // gets 3. This relies on the digit keys having consecutive values.
        foreach (var (index, mode) in modes.Index())
            modeButtons[mode] = AddTextTool(ToolBar, $"{mode}Mode", texts => mode switch
            {
                BuilderMode.Camera => texts.cameraView,
                BuilderMode.Build => texts.build,
                BuilderMode.Destroy => texts.builderRemove,
                _ => texts.builderBuildAndRemove,
            }, Key.Digit1 + index, () => SetMode(mode), width: 134);
        // Palette is still null here, so the call has to sit in a lambda; a method group would
        // read it at once and fail. No Shortcut is set, because OnFrame polls Q and E and ignores
        // them while the middle mouse button is held.
        AddIconTool(ToolBar, "RotateMinus", "reload", static texts => texts.builderRotate, "Q", () => Palette.RotateMinus(), isMirrored: true);
        AddIconTool(ToolBar, "RotatePlus", "reload", static texts => texts.builderRotate, "E", () => Palette.RotatePlus());
        pivotButton = AddTextTool(ToolBar, "PivotMode", static texts => texts.builderPivot, Key.P, TogglePivotMode, width: 134);
    }

    /// <summary>
    /// The moves fill a grid of three columns in the order listed, giving Down, Forward, Up above
    /// Left, Back, Right. The arrow buttons therefore lie like the arrow keys, and reordering the
    /// list breaks that.
    /// </summary>
    void BuildMovePanel()
    {
        (string Name, string Icon, Vector3Int Offset, Key Key, TextSource Tip)[] moves =
        [
            ("Down", "download", Vector3Int.Down, Key.PageDown, static texts => texts.builderMoveDown),
            ("Forward", "arrowUp", Vector3Int.Forward, Key.Up, static texts => texts.builderMoveAcross),
            ("Up", "upload", Vector3Int.Up, Key.PageUp, static texts => texts.builderMoveUp),
            ("Left", "arrowLeft", Vector3Int.Left, Key.Left, static texts => texts.builderMoveAcross),
            ("Back", "arrowDown", Vector3Int.Back, Key.Down, static texts => texts.builderMoveAcross),
            ("Right", "arrowRight", Vector3Int.Right, Key.Right, static texts => texts.builderMoveAcross),
        ];
        var plate = AddPlate(SidePanel, "Move");
        HudStyle.Label(plate, size: Theme.Current.smallSize).Localize(static texts => texts.builderMove);
        var grid = Ui.Grid(plate, new(96, 60), columns: 3, spacing: 6);
        // The directions are fixed in space, so the grid must not be mirrored or the left arrow
        // would end up on the right.
        grid.Rect.Mirrors = false;
        foreach (var (name, icon, offset, key, tip) in moves)
        {
            var button = Ui.IconButton(grid.Transform, icon, () => Spawner.MoveStructure(offset)).Named($"Move{name}");
            (button.Shortcut, button.IsNavigable) = (key, false);
            HoverTip.Add(button.SceneObject, () => tip(LocalizationManager.GetLocalizeData()));
        }
        if (Keys.Instance.touchControls)
            return;
        var keys = Ui.Row(plate, spacing: 6);
        (keys.ChildAlignment, keys.Rect.Mirrors) = (TextAnchor.MiddleCenter, false);
        // One cap covers the four arrow keys. The caps follow the grid's columns, with PgDn on the
        // side of Down and PgUp on the side of Up.
        foreach (var key in (string[])["PgDn", "Arrows", "PgUp"])
            HudStyle.KeyCap(keys.Transform, _ => key);
    }

    void BuildKeyHints((TextSource Key, TextSource Action)[] hints)
    {
        var plate = AddPlate(Transform, "KeyHints");
        ((RectTransform)plate).Pin(Vector2.Zero, new(Margin), new(SideWidth, 0)).FitContents();
        // The plate is built even with touch controls, because SetMode switches it without a null
        // check and keeps it hidden in that case.
        keyHints = plate.SceneObject;
        foreach (var (key, action) in hints)
        {
            var row = Ui.Row(plate, spacing: 10).Transform;
            HudStyle.KeyCap(row, key);
            var label = HudStyle.Label(row, TextAnchor.MiddleLeft, Theme.Current.smallSize).Localize(action);
            label.Wrap = false;
        }
    }
}
