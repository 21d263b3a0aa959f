/*
 * Builds the window for creating a world, with the form's fields in one column and the biome cards
 * in the other. Build adds the component to the window's panel, stores the callback for opening a
 * world, and lets AddFields and AddBiomes create the controls that the form's methods read.
 * ShowNewWorld runs last because it writes defaults into those controls. The order of the
 * drop-down entries and cards matters, since CreateNewWorld casts their positions to enum values.
 */
namespace Tamberlyn.Game;

public sealed partial class WorldMenu
{
    static readonly Vector2 cardSize = new(256, 144);

    public static WorldMenu Build(Transform parent, Action<WorldOptions> onCreateWorld, Action onFindWorlds)
    {
        var window = GameUi.Window(parent, static texts => texts.newWorldTitle, 1300);
        window.Panel.Rect.AnchoredPosition = new(0, -90);
        var menu = window.Panel.SceneObject.Add<WorldMenu>().Named(nameof(WorldMenu));
        menu.onCreateWorld = onCreateWorld;
        var columns = Ui.Row(window.Content.Transform, spacing: 36);
        columns.ExpandHeight = true;
        columns.ChildAlignment = TextAnchor.UpperLeft;
        menu.AddFields(columns.Transform);
        var right = Ui.Column(columns.Transform, spacing: 8);
        menu.AddBiomes(right.Transform);
        Ui.Space(right.Transform);
        GameUi.Button(right.Transform, "FindWorlds", static texts => texts.findWorldTitle, onFindWorlds);
        menu.ShowNewWorld();
        return menu;
    }

    void AddFields(Transform parent)
    {
        var fields = Ui.Column(parent, spacing: 8, name: "Fields");
        fields.Rect.SetLayoutSize(width: 420);
        GameUi.Hint(fields.Transform, static texts => texts.nameWorld);
        nameNewWorldInputField = Ui.Input(fields.Transform, onEndEdit: SetWorldName).Named("WorldName");
        nameNewWorldInputField.CharacterLimit = MAX_WORLD_NAME_SIZE;
        // The filter judges only the typed character; SetWorldName validates the whole text again
        // when editing ends.
        nameNewWorldInputField.CharacterFilter = static (_, _, typed) => Validate(typed);
        GameUi.Hint(fields.Transform, static texts => texts.seedWorld);
        var row = Ui.Row(fields.Transform, spacing: 8);
        seedNewWorldInputField = Ui.Input(row.Transform, onEndEdit: SetWorldSeed).Named("WorldSeed");
        Ui.IconButton(row.Transform, "reload", RandomizeSeed).Named("RandomSeed");
        GameUi.Hint(fields.Transform, static texts => texts.sizeWorld);
        // The entries must follow the order of WorldSize.
        sizeNewWorldDropdown = GameUi.Dropdown(fields.Transform, "WorldSize", static texts => [texts.small, texts.middle, texts.large]);
        GameUi.Hint(fields.Transform, static texts => texts.modeWorld);
        // Only two modes are offered here, though SavedWorldList can describe four. These must
        // stay in step with the first values of WorldMode.
        modeNewWorldDropdown = GameUi.Dropdown(fields.Transform, "WorldMode", static texts => [texts.survival, texts.building]);
        AddOnlineFields(fields.Transform);
        Ui.Space(fields.Transform);
        // Read once while the window is built: both the button's state and the list it opens use
        // this result. Without saves the button is visible but cannot be clicked.
        var saved = WorldSaveUtil.GetInfFileNamesList();
        // The list is placed under the panel's parent, so its backdrop is not confined to this
        // panel.
        GameUi.Button(fields.Transform, "SavedWorlds", static texts => texts.savedWorldsTitle, () => SavedWorldList.Show(Transform.Parent!, saved, ContinueWorld))
            .Interactable = saved.Count > 0;
        playNewWorldButton = GameUi.Button(fields.Transform, "Play", static texts => texts.play, CreateNewWorld, ButtonKind.Primary);
        playNewWorldButton.Rect.SetLayoutSize(height: 88);
    }

    /// <summary>
    /// Creates one card for each biome in a shared toggle group. The index i links the enum name,
    /// the caption and the place in biomeNewWorldToggles, so a new biome needs its caption at the
    /// matching place in GetNames, or the captions after it name the wrong cards.
    /// </summary>
    void AddBiomes(Transform parent)
    {
        // In the order of WorldBiome.
        static string[] GetNames(LocalizationData texts) =>
        [
            texts.mixedForest, texts.steppe, texts.taiga, texts.forestTundra, texts.tundra, texts.desert,
            texts.savannah, texts.jungle, texts.subtropicalForest, texts.tropicalForest, texts.ocean, texts.hell,
        ];
        var grid = Ui.Grid(parent, cardSize, columns: 3, spacing: 8);
        var group = grid.SceneObject.Add<ToggleGroup>();
        // Enum.GetNames sorts by value, so a card's position equals its biome's number as long as
        // the values run from 0 without gaps. CreateNewWorld depends on this when it casts the
        // position back.
        biomeNewWorldToggles = [.. Enum.GetNames<WorldBiome>().Select((biome, i) => AddCard(grid.Transform, group, biome, texts => GetNames(texts)[i]))];
    }

    /// <summary>Adds a toggle with a biome's thumbnail and name; the selected one is framed.</summary>
    static Toggle AddCard(Transform parent, ToggleGroup group, string biome, TextSource name)
    {
        // Ocean becomes ocean, for example. SavedWorldList loads its fallback images by the same
        // rule, so an image's file name must follow the enum name.
        var spriteName = char.ToLowerInvariant(biome[0]) + biome[1..];
        var card = Ui.Rect(parent, "Biome" + biome);
        // Created before the thumbnail so that it lies behind it. As the toggle's checkmark it is
        // visible only while the card is selected.
        var frame = Ui.Image(card, null, Theme.Current.gold, "Frame");
        var thumbnail = Ui.Image(card, Assets.Load<Sprite>($"Textures/Biomes/{spriteName}"), name: "Land");
        thumbnail.RaycastTarget = true;
        // The inset leaves a rim of the frame uncovered; without it the thumbnail would hide the
        // selection.
        thumbnail.Rect.Fill(2 * Theme.Current.pixel);
        var label = Ui.Label(thumbnail.Transform, size: Theme.Current.smallSize, alignment: TextAnchor.LowerLeft).Localize(name);
        label.Bold = true;
        label.OutlineWidth = 2.5f;
        label.OutlineColor = Theme.Current.textDark;
        label.Rect.Fill(12, 8, 12, 8);
        var toggle = card.SceneObject.Add<Toggle>();
        toggle.TargetGraphic = thumbnail;
        toggle.Style = new ControlStyle { Normal = new Color(0.85f, 0.85f, 0.85f), Pressed = new Color(0.7f, 0.7f, 0.7f) };
        toggle.Checkmark = frame;
        toggle.Group = group;
        return toggle;
    }
}
