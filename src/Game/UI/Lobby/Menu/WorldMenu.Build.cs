namespace Tamberlyn.Game;

public sealed partial class WorldMenu
{
    static readonly Vector2 cardSize = new(256, 144);

    public static WorldMenu Build(Transform parent)
    {
        var texts = LocalizationManager.GetLocalizeData();
        var window = Ui.Window(parent, texts.newWorldTitle, 1300);
        window.Panel.Rect.AnchoredPosition = new(0, -90);
        var menu = window.Panel.SceneObject.Add<WorldMenu>();
        var columns = Ui.Row(window.Content.Transform, spacing: 36);
        columns.ChildAlignment = TextAnchor.UpperLeft;
        menu.AddFields(columns.Transform, texts);
        menu.AddBiomes(columns.Transform, texts);
        menu.ShowNewWorld();
        return menu;
    }

    void AddFields(Transform parent, LocalizationData texts)
    {
        var fields = Ui.Column(parent, spacing: 8, name: "Fields");
        fields.Rect.SetLayoutSize(width: 420);
        Ui.Hint(fields.Transform, texts.nameWorld);
        nameNewWorldInputField = Ui.Input(fields.Transform, onEndEdit: SetWorldName);
        nameNewWorldInputField.CharacterLimit = MAX_WORLD_NAME_SIZE;
        nameNewWorldInputField.CharacterFilter = static (_, _, typed) => Validate(typed);
        Ui.Hint(fields.Transform, texts.seedWorld);
        var row = Ui.Row(fields.Transform, spacing: 8);
        seedNewWorldInputField = Ui.Input(row.Transform, onEndEdit: SetWorldSeed);
        Ui.IconButton(row.Transform, "reload", RandomizeSeed);
        Ui.Hint(fields.Transform, texts.sizeWorld);
        sizeNewWorldDropdown = Ui.Dropdown(fields.Transform, [texts.small, texts.middle, texts.large]);
        Ui.Hint(fields.Transform, texts.modeWorld);
        modeNewWorldDropdown = Ui.Dropdown(fields.Transform, [texts.survival, texts.building]);
        Ui.Rect(fields.Transform, "Space").SetLayoutSize(height: 16);
        playNewWorldButton = Ui.Button(fields.Transform, texts.play, CreateNewWorld, ButtonKind.Primary);
        playNewWorldButton.Rect.SetLayoutSize(height: 88);
    }

    void AddBiomes(Transform parent, LocalizationData texts)
    {
        // In the order of WorldBiome.
        string[] names =
        [
            texts.mixedForest, texts.steppe, texts.taiga, texts.forestTundra, texts.tundra, texts.desert,
            texts.savannah, texts.jungle, texts.subtropicalForest, texts.tropicalForest, texts.ocean, texts.hell,
        ];
        var grid = Ui.Grid(parent, cardSize, columns: 3, spacing: 8);
        var group = grid.SceneObject.Add<ToggleGroup>();
        biomeNewWorldToggles = [.. Enum.GetNames<WorldBiome>().Zip(names, (biome, name) => AddCard(grid.Transform, group, $"{char.ToLowerInvariant(biome[0])}{biome[1..]}", name))];
    }

    /// <summary>Adds a toggle with a biome's thumbnail and name; the selected one is framed.</summary>
    static Toggle AddCard(Transform parent, ToggleGroup group, string spriteName, string name)
    {
        var card = Ui.Rect(parent, spriteName);
        var frame = Ui.Image(card, null, Theme.Current.gold, "Frame");
        var thumbnail = Ui.Image(card, Assets.Load<Sprite>($"Textures/Biomes/{spriteName}"), name: "Land");
        thumbnail.RaycastTarget = true;
        thumbnail.Rect.Fill(2 * Theme.Current.pixel);
        var label = Ui.Label(thumbnail.Transform, name, Theme.Current.smallSize, alignment: TextAnchor.LowerLeft);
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
