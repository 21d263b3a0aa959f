/*
 * Builds the panel's controls once and connects them to handlers that act on the current target.
 * Build adds the shared, animation and villager rows in that order, which is also their order in
 * the column. The handlers look up the target when they run, so one panel serves any creature or
 * villager it is opened on, and they do nothing while none is linked. Fields without a handler,
 * such as the area and the facing, are only read by Save.
 */
namespace Tamberlyn.Game;

/// <summary>The layout. The panel stands at the right edge and has no backdrop, so that its subject stays in view.</summary>
public sealed partial class CreatureConfigView
{
    const float PanelWidth = 760, CaptionWidth = 150, Spacing = 8;
    const int MaxNameLength = 24;

    /// <summary>In the order of <see cref="CharacterSMR.LookPart"/>.</summary>
    static readonly TextSource[] slotCaptions =
    [
        static texts => texts.configSkin, static texts => texts.eyes, static texts => texts.configHairColor, static texts => texts.hair, static texts => texts.shirt,
        static texts => texts.pants, static texts => texts.gloves, static texts => texts.shoes, static texts => texts.cloak,
    ];

    // X, Y and Z of the area's corners.
    public InputField[] minInputs = [], maxInputs = [];

    /// <summary>In the order of <see cref="CharacterSMR.LookPart"/>.</summary>
    public readonly InputField[] skinInputs = new InputField[CharacterSMR.PartCount];
    public InputField rotationInput = null!, npcNameInput = null!;
    public Toggle killForeverToggle = null!;
    public Dropdown animationsDropdown = null!;
    /// <summary>
    /// The villager block is active only for a villager. Of the two animator rows,
    /// ShowAnimationMode shows one and hides the other.
    /// </summary>
    public SceneObject npcAdditionalSettings = null!, poseAnimatorMode = null!, normalAnimatorMode = null!;
    public Text currentBehaviourText = null!;

    /// <summary>
    /// Kept because Open gives it the name of each new target.
    /// </summary>
    Text title = null!;

    /// <summary>Builds the panel hidden.</summary>
    public static CreatureConfigView Build(Transform parent)
    {
        var root = Ui.Rect(parent, nameof(CreatureConfigView));
        root.SceneObject.SetActive(false);
        var view = root.SceneObject.Add<CreatureConfigView>();
        var holder = Ui.Rect(root, "Holder").Pin(new(1, 0.5f), new(-HudStyle.Margin, 0), new(PanelWidth, 0));
        var window = GameUi.Window(holder, static texts => texts.settings, PanelWidth, onClose: view.Hide);
        view.title = window.Title;
        var content = Ui.Column(window.Content.Transform, Spacing).Transform;
        view.BuildSharedControls(content);
        view.BuildAnimationControls(content);
        view.BuildVillagerControls(content);
        return view;
    }

    /// <summary>
    /// The caption has a fixed width and doesn't stretch, so the controls of all rows start at the
    /// same place.
    /// </summary>
    static Transform AddRow(Transform parent, TextSource caption)
    {
        var row = Ui.Row(parent, Spacing).Transform;
        GameUi.Hint(row, caption).Rect.SetLayoutSize(CaptionWidth).Stretch(0, 0);
        return row;
    }

    /// <summary>
    /// Six characters hold numbers from -99999 to 999999, so a typed number can't overflow the int
    /// that ParseNumber reads. Without onEndEdit, the text has no effect until other code reads it.
    /// </summary>
    static InputField AddNumberInput(Transform row, string name, string placeholder = "", Action<string>? onEndEdit = null)
    {
        var input = Ui.Input(row, placeholder, onEndEdit).Named(name);
        input.CharacterLimit = 6;
        input.Rect.SetLayoutSize(100).Stretch(height: 0);
        return input;
    }

    /// <summary>
    /// The order X, Y, Z is a rule: Fill and ReadCorner match the inputs to coordinates by
    /// position. The name "Min" gives MinX, MinY and MinZ.
    /// </summary>
    static InputField[] AddCorner(Transform parent, string name, TextSource caption)
    {
        var row = AddRow(parent, caption);
        return [.. "XYZ".Select(axis => AddNumberInput(row, name + axis, $"{axis}"))];
    }

    static void AddButton(Transform row, string name, TextSource caption, Action onClick, float width) =>
        GameUi.Button(row, name, caption, onClick).Rect.SetLayoutSize(width).Stretch(0, 0);

    void BuildSharedControls(Transform content)
    {
        var behaviour = AddRow(content, static texts => texts.configBehaviour);
        // Left without text here, since OnFrame writes the target's behaviour into it each frame.
        // It stays on one line, as state names vary in length.
        currentBehaviourText = Ui.Label(behaviour, size: Theme.Current.smallSize, color: Theme.Current.gold);
        (currentBehaviourText.Wrap, currentBehaviourText.AutoSize) = (false, true);
        currentBehaviourText.Rect.SetLayoutSize(100).Stretch(height: 0);
        AddButton(behaviour, "Still", static texts => texts.configStill, () => target?.SetStill(true), 150);
        AddButton(behaviour, "NormalBehaviour", static texts => texts.normal, () => target?.SetStill(false), 170);

        minInputs = AddCorner(content, "Min", static texts => texts.configAreaMin);
        maxInputs = AddCorner(content, "Max", static texts => texts.configAreaMax);
        var facing = AddRow(content, static texts => texts.configFacing);
        rotationInput = AddNumberInput(facing, "Facing");
        AddButton(facing, "LookAtMe", static texts => texts.configLookAtMe, LookAtMe, 210);
        AddButton(facing, "TeleportToMe", static texts => texts.configTeleportToMe, TeleportToMe, 210);
        killForeverToggle = Ui.Toggle(content, "").Named("KillForever");
        killForeverToggle.Caption().Localize(static texts => texts.configKillForever);
    }

    /// <summary>
    /// Two rows with the same caption take turns in one place: a button that leads to the poses,
    /// and the pose controls.
    /// </summary>
    void BuildAnimationControls(Transform content)
    {
        var normal = AddRow(content, static texts => texts.configAnimation);
        normalAnimatorMode = normal.SceneObject;
        // Only swaps the rows. The target keeps its animation until a clip is chosen or a playback
        // button is pressed.
        GameUi.Button(normal, "PoseMode", static texts => texts.configPose, () => ShowAnimationMode(isPosed: true)).Rect.Stretch(height: 0);

        var pose = AddRow(content, static texts => texts.configAnimation);
        poseAnimatorMode = pose.SceneObject;
        // Starts empty; ShowAnimationMode fills it. Entry 0 is the prompt, so entry 1 stands for
        // clipNames[0].
        animationsDropdown = Ui.Dropdown(pose, [], onChange: OnClipChosen).Named("Clips");
        animationsDropdown.Rect.SetLayoutSize(200).Stretch(height: 0);
        Ui.IconButton(pose, "play", OnPlay).Named("PlayPose");
        Ui.IconButton(pose, "pause", OnPause).Named("PausePose");
        Ui.IconButton(pose, "stop", OnNormalMode).Named("NormalMode");
        poseAnimatorMode.SetActive(false);
    }

    void BuildVillagerControls(Transform content)
    {
        var column = Ui.Column(content, Spacing, name: "Villager").Transform;
        npcAdditionalSettings = column.SceneObject;
        var name = AddRow(column, static texts => texts.configName);
        npcNameInput = Ui.Input(name).Named("VillagerName");
        npcNameInput.CharacterLimit = MaxNameLength;
        npcNameInput.Rect.SetLayoutSize(200).Stretch(height: 0);
        // Runs on every change of the text, so each keystroke renames the villager. Open fills the
        // field silently to avoid writing the name back.
        npcNameInput.OnValueChanged.AddListener(text => Villager?.SetName(text));
        AddButton(name, "TakeItem", static texts => texts.configTakeItem, () => Villager?.SetItem(LocalPlayer.Instance?.HandData), 240);

        var grid = Ui.Grid(column, new(222, 96), columns: 3, spacing: Spacing * 2).Transform;
        // The position of a caption is also its LookPart value and its index in skinInputs and
        // SkinsCount. A new part needs its caption at the matching place.
        foreach (var (slot, caption) in slotCaptions.Index())
        {
            var (part, cell) = ((CharacterSMR.LookPart)slot, Ui.Column(grid, spacing: 0).Transform);
            GameUi.Hint(cell, caption);
            var row = Ui.Row(cell, Spacing).Transform;
            // Text that isn't a number keeps the current index, and the redraw puts that index
            // back in the field. Numbers are clamped: with 12 skins, 40 becomes 11 and -5 becomes
            // -1.
            skinInputs[slot] = AddNumberInput(row, $"{part}Index", onEndEdit: text => SetSkinIndex(slot, ParseNumber(text)));
            // Next excludes its upper bound, so 12 skins give 0 to 11 and the part is never left
            // out by chance. With no skins it gives 0, which SetSkinIndex clamps to -1.
            Ui.IconButton(row, "reload", () => SetSkinIndex(slot, Random.Shared.Next(GameDataBase.Instance.SkinsCount[slot]))).Named($"Random{part}");
        }
    }
}
