/*
 * Extends the shared builder controls with the settings a developer needs for structure assets:
 * grid size, pivot and two rotation flags. The controls hold almost no state of their own. Buttons
 * change the spawner or the palette, and each frame the refreshers copy the current values back
 * into labels and button colours, so changes made elsewhere show up too. Saving runs from the name
 * dialog through the checks in SaveAs to Write, which reports success as a tip and failure as an
 * error.
 */
namespace Tamberlyn.Game;

/// <summary>The developer editor's controls: the grid's size, the pivot, the block's flags, and saving to the assets.</summary>
public sealed class StructureEditorInterface : BuilderInterface
{
    /// <summary>
    /// Indexed by the number of quarter turns, so the order must match what
    /// CellState.GetQuarterTurns returns.
    /// </summary>
    static readonly string[] rotationNames = ["Rotation: Back", "Rotation: Left", "Rotation: Forward", "Rotation: Right"];
    /// <summary>
    /// The order must stay X, Y, Z, because AddVectorPanel uses the position in this array as the
    /// index of the vector's component.
    /// </summary>
    static readonly (string Name, Vector3Int Step)[] axes = [("X", Vector3Int.Right), ("Y", Vector3Int.Up), ("Z", Vector3Int.Forward)];

    /// <summary>Each copies a value into its control.</summary>
    readonly List<Action> refreshers = [];
    SavePlayerStructureDialog saveDialog = null!;
    /// <summary>
    /// The name last written in this session, or null before the first save. It is proposed in the
    /// next save and may be overwritten without a question.
    /// </summary>
    string? savedName;

    public BuilderSave Save { get; private set; } = null!;

    public static StructureEditorInterface Build(Transform canvas)
    {
        var ui = Ui.Rect(canvas, nameof(StructureEditorInterface)).SceneObject.Add<StructureEditorInterface>();
        ui.Init();
        return ui;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        foreach (var refresh in refreshers)
            refresh();
    }

    /// <summary>
    /// Undoes the static setting made in BuildControls, which would otherwise outlast this screen.
    /// </summary>
    protected override void OnDestroy() => Input.MouseAsTouch = false;

    void Init()
    {
        // The spawner and Save must exist before the controls, because the panels below capture
        // the spawner and the pause panel binds to a method of Save.
        var spawner = new BlockSpawner();
        Save = new(spawner);
        // Only the empty block is left out, so air can be chosen here, unlike in the player's
        // builder. The combined mode comes first and is therefore active at the start.
        BuildControls(spawner, BlocksPalette.AllBlocks.Where(static block => block.id != BlockDataBase.EmptyID),
            [BuilderMode.BuildDestroy, BuilderMode.Build, BuilderMode.Destroy, BuilderMode.Camera],
            [
                (static _ => "LMB / RMB", static texts => texts.builderHintDrag),
                (static _ => "MMB / Shift", static texts => texts.builderHintLook),
                (static _ => "+ W A S D Q E", static texts => texts.builderHintFly),
            ], () => saveDialog.ShowDialog(SaveAs, savedName ?? "structure1"));
        AddFlagButton("InvertY", static texts => texts.builderInvertY, Key.F, CellState.Upper);
        AddFlagButton("Interact", static texts => texts.builderInteract, Key.R, CellState.Open);
        var reset = Ui.Button(TopBar, rotationNames[0], () => Palette.ResetRotation()).Named("ResetRotation");
        reset.Rect.SetLayoutSize(260, ToolSize);
        reset.IsNavigable = false;
        HoverTip.Add(reset.SceneObject, static () => LocalizationManager.GetLocalizeData().builderReset);
        var rotationText = reset.Caption();
        // One quarter turn, for example, shows "Rotation: Left". Reading the palette here covers
        // Q, E and the reset button alike.
        refreshers.Add(() => rotationText.Value = rotationNames[CellState.GetQuarterTurns(Palette.rotationId)]);
        // The panel gets a getter and a setter instead of a value, so it works on the spawner's
        // live pivot.
        AddVectorPanel("Pivot", static texts => texts.builderPivot, () => spawner.pivotStructure, value => spawner.pivotStructure = value, Vector3Int.Zero);
        AddVectorPanel("Grid", static texts => texts.builderGrid, () => spawner.Settings.GridSize, value => spawner.Settings.GridSize = value, SettingsStructureBuilder.DefaultGridSize);
        BuildPausePanel(("Clear", static texts => texts.builderClear, Save.ClearScene), ("Leave", static texts => texts.exit, GameManager.LoadLobbyScene));
        saveDialog = SavePlayerStructureDialog.Build(Transform);
    }

    void AddFlagButton(string name, TextSource caption, Key key, int flag)
    {
        // The handler serves both the click and the shortcut key. XOR flips just this flag, so the
        // turns and the other flag in rotationId are kept.
        var button = AddTextTool(TopBar, name, caption, key, () =>
        {
            // With the middle button held, the keyboard steers the camera, so a key press must not
            // change the block.
            if (!IsCameraButtonHeld)
                Palette.rotationId ^= flag;
        }, width: 140);
        // Remembers the state last drawn, so the button is restyled only when the flag changes and
        // not in every frame.
        var wasSet = false;
        refreshers.Add(() =>
        {
            var isSet = (Palette.rotationId & flag) != 0;
            if (isSet != wasSet)
                Ui.SetKind(button, (wasSet = isSet) ? ButtonKind.Primary : ButtonKind.Normal);
        });
    }

    /// <summary>A column of plus, value and minus for each axis, and a reset button.</summary>
    void AddVectorPanel(string name, TextSource title, Func<Vector3Int> get, Action<Vector3Int> set, Vector3Int resetValue)
    {
        var plate = AddPlate(SidePanel, name);
        var header = Ui.Row(plate).Transform;
        HudStyle.Label(header, TextAnchor.MiddleLeft, Theme.Current.smallSize).Localize(title).Rect.Stretch(height: 0);
        AddSmallButton(header, $"{name}Reset", "undo", () => set(resetValue));
        var columns = Ui.Row(plate, spacing: 7).Transform;
        // Each pass has its own axis, step and index, so the lambdas below keep the values of
        // their own column.
        foreach (var (index, (axis, step)) in axes.Index())
        {
            var column = Ui.Column(columns, spacing: 2).Transform;
            var label = HudStyle.Label(column, size: Theme.Current.smallSize);
            label.Rect.SetLayoutSize(96, 30);
            var buttons = Ui.Row(column, spacing: 0).Transform;
            // The value is read at the click, so repeated clicks add up. With (2, 3, 5), the minus
            // button for Y sets (2, 2, 5).
            AddSmallButton(buttons, $"{name}{axis}Minus", "minus", () => set(get() - step));
            AddSmallButton(buttons, $"{name}{axis}Plus", "plus", () => set(get() + step));
            // The integer vector is converted to Vector3 so that a component can be read by index,
            // where 0 is X, 1 is Y and 2 is Z.
            refreshers.Add(() => label.Value = $"{axis}: {((Vector3)get())[index]}");
        }
    }

    static void AddSmallButton(Transform parent, string name, string icon, Action onClick)
    {
        var button = Ui.Button(parent, "", onClick).Named(name);
        button.Rect.SetLayoutSize(48, 44);
        button.IsNavigable = false;
        Ui.Icon(button.Content, Theme.Current.Sprite(icon), 28);
    }

    /// <summary>
    /// The order of the checks decides which message appears: an empty structure is reported before
    /// a bad name, and the path is looked up only for an accepted name. A question about
    /// overwriting appears only if the file exists under a name other than the one last written.
    /// </summary>
    void SaveAs(string name)
    {
        if (Save.SaveCurrentStructure() is not { } structure)
            ShowError(static texts => texts.builderEmpty);
        else if (!Save.IsNameAvailable(name))
            ShowError(static texts => texts.builderInvalidName);
        else if (name != savedName && File.Exists(Save.GetPath(name)))
            YesNoDialogView.Show(Transform, static texts => texts.attention, static texts => texts.builderOverwrite, () => Write(name, structure));
        else
            Write(name, structure);
    }

    void Write(string name, StructureData structure)
    {
        // Only file and permission errors become a message; anything else passes through to the
        // caller.
        try
        {
            StructureFileWriter.Write(Save.GetPath(name), structure);
            // Set only after the write has succeeded, so a failed attempt does not let the next
            // save skip the overwrite question.
            savedName = name;
            Tips.Show(Save.GetPath(name));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ShowError(texts => $"{texts.builderSaveFailed}\n{error.Message}");
        }
    }
}
