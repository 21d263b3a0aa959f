/*
 * Extends the shared builder controls with redo, a title showing the structure's name, and guarded
 * ways to leave the current structure. Loading, creating and exiting all pass through
 * ConfirmUnsavedChanges, which runs the action at once or after the player's answer. Saving goes
 * from the name dialog to JsonDataSaver, whose result decides between the follow-up action and an
 * error. Build must be used to create it, since Init fills the fields that OnFrame reads.
 */
namespace Tamberlyn.Game;

/// <summary>The player builder's controls: saving, loading and leaving, redo, and the attachment switch.</summary>
public sealed class PlayerBuilderInterface : BuilderInterface
{
    public enum AttachmentKind { Base, Wall }

    JsonDataSaver saver = null!;
    Button redoButton = null!;
    Button _attachmentModeButton = null!;
    Text _nameField = null!;
    SavePlayerStructureDialog saveDialog = null!;
    LoadPlayerStructureDialog loadDialog = null!;

    /// <summary>Whether blocks such as torches stand on the floor or hang on a wall.</summary>
    public AttachmentKind AttachmentMode { get; private set; }

    public override bool ShowPivot => IsPivotMode;

    public override float SelectionMargin => 0.1f;

    /// <summary>
    /// In floor mode, a block that can hang on a wall gets the Upper flag added to its rotation. In
    /// wall mode, and for other blocks, the palette's rotation is used unchanged.
    /// </summary>
    public override BuilderBlock SelectedBlock => AttachmentMode == AttachmentKind.Base && BlockDataBase.Get(Palette.blockId) is { isRotateObjectOnWallAttached: true }
        ? new(Palette.blockId, Palette.rotationId | CellState.Upper)
        : base.SelectedBlock;

    static PlayerBuilderManager Manager => PlayerBuilderManager.Instance;

    public static PlayerBuilderInterface Build(Transform canvas)
    {
        var ui = Ui.Rect(canvas, nameof(PlayerBuilderInterface)).SceneObject.Add<PlayerBuilderInterface>();
        ui.Init();
        return ui;
    }

    /// <summary>Asks for a name and saves. <paramref name="saved"/> runs only if the file was written.</summary>
    public void SaveStructure(Action? saved = null) => saveDialog.ShowDialog(name =>
    {
        if (saver.SavePlayerStructure(name))
            saved?.Invoke();
        else
            ShowError(static texts => texts.builderSaveFailed);
    }, saver.StructureName);

    /// <summary>
    /// The dialog is passed as the action to run, so the list appears only after the edits are
    /// saved or given up.
    /// </summary>
    public void LoadStructure() => ConfirmUnsavedChanges(loadDialog.ShowDialog);

    public void CreateNew() => ConfirmUnsavedChanges(Manager.CreateNewStructure);

    public void Exit() => ConfirmUnsavedChanges(static () =>
    {
        Manager.TrySaveChanges();
        GameManager.LoadLobbyScene();
    });

    public void ToggleAttachmentMode()
    {
        AttachmentMode = AttachmentMode == AttachmentKind.Base ? AttachmentKind.Wall : AttachmentKind.Base;
        // The caption's text depends on the mode, so its source is applied again after the switch;
        // otherwise the old word would remain.
        _attachmentModeButton.Caption().Localize(GetAttachmentName);
    }

    string GetAttachmentName(LocalizationData texts) => AttachmentMode == AttachmentKind.Base ? texts.builderOnFloor : texts.builderOnWall;

    protected override void OnFrame()
    {
        // The base call updates undo and handles the rotation keys, so leaving it out would stop
        // both.
        base.OnFrame();
        redoButton.Interactable = saver.Spawner.History.CanRedo;
        // The name and the changed state are polled, so saving or editing needs no event to update
        // the title. A changed structure called Hut reads "Hut *".
        _nameField.Value = Manager.IsStructureChanged ? saver.StructureName + " *" : saver.StructureName;
    }

    /// <summary>
    /// The setting is static and BuildControls may have turned it on, so without this it would
    /// carry over into the next scene.
    /// </summary>
    protected override void OnDestroy() => Input.MouseAsTouch = false;

    void Init()
    {
        // The saver comes first because it supplies the spawner that the shared controls are built
        // around.
        saver = JsonDataSaver.Build();
        // Air and the empty block are left out, since here removing is a mode and not a block to
        // place. The first mode listed, Build, is the one active at the start.
        BuildControls(saver.Spawner, BlocksPalette.AllBlocks.Where(static block => block.id is not (BlockDataBase.AirID or BlockDataBase.EmptyID)),
            [BuilderMode.Build, BuilderMode.Destroy, BuilderMode.Camera],
            [
                (static texts => texts.mouseLeft, static texts => texts.builderHintDrag),
                (static texts => texts.mouseRight, static texts => texts.builderHintLook),
                (static _ => "W A S D", static texts => texts.builderHintFly),
                (static _ => "Space / Shift", static texts => texts.builderHintHeight),
            ], () => SaveStructure());
        // TopBar exists only after BuildControls. The undo icon is mirrored to serve for redo, and
        // the key works through the Shortcut set on the next line.
        redoButton = AddIconTool(TopBar, "Redo", "undo", static texts => texts.builderRedo, "Y", () => saver.Spawner.History.RedoChange(Spawner), isMirrored: true);
        redoButton.Shortcut = Key.Y;
        _nameField = HudStyle.Label(TopBar, TextAnchor.MiddleLeft, Theme.Current.headingSize);
        (_nameField.Bold, _nameField.Wrap, _nameField.RichText) = (true, false, false);
        _attachmentModeButton = AddTextTool(ToolBar, "Attachment", GetAttachmentName, Key.F, ToggleAttachmentMode, width: 110);
        HoverTip.Add(_attachmentModeButton.SceneObject, static () => LocalizationManager.GetLocalizeData().builderAttachmentTip);
        // The entries are bound to methods that look up the dialogs when clicked, so the dialogs
        // can be built afterwards.
        BuildPausePanel(("NewStructure", static texts => texts.builderNew, CreateNew), ("LoadStructure", static texts => texts.builderOpen, LoadStructure), ("Leave", static texts => texts.exit, Exit));
        loadDialog = LoadPlayerStructureDialog.Build(Transform);
        saveDialog = SavePlayerStructureDialog.Build(Transform);
    }

    /// <summary>Runs the action at once if everything is saved; otherwise after the player has saved or given up the edits.</summary>
    void ConfirmUnsavedChanges(Action proceed)
    {
        // Accepting opens the name dialog and passes the action on, so it runs only after a
        // successful write. Declining runs it right away. Closing either dialog, or a failed save,
        // leaves the player in the current structure.
        if (Manager.IsStructureChanged)
            SavePlayerStructureWarningDialog.ShowDialog(Transform, accept: () => SaveStructure(proceed), decline: proceed);
        else
            proceed();
    }
}
