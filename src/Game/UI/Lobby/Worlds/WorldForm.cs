/*
 * Lays out the controls that describe a world and converts between them and a WorldInfoSave. A
 * page builds the form once, fills it with Show, may restrict editing with LockAllExcept, and gets
 * the settings back from Read. Drop-downs hold plain option indexes, which are the numbers stored
 * in the record, so the option order is part of the saved data. The static name lists and parsers
 * can be used without a form; world cards and online rows take their mode and biome names from
 * here.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>A world's thumbnail and settings, as the new-world page and both preview pages show them.</summary>
sealed class WorldForm
{
    /// <summary>
    /// Option indexes of a generation switch, which is a drop-down and not a toggle. They must
    /// match the order of the texts in AddSwitch.
    /// </summary>
    const int Yes = 0, No = 1;

    public readonly Image Thumbnail;
    public readonly Text Description;
    public readonly InputField Name, Seed, Players;
    public readonly Dropdown Size, Mode, Biome, Type, Difficulty;

    /// <summary>The row of the generation switches.</summary>
    public readonly SceneObject Advanced;

    readonly Dropdown trees, plants, animals, characters, structures, caves, ores, water;

    public WorldForm(Transform page)
    {
        var top = Ui.Row(page, spacing: 28);
        top.ChildAlignment = TextAnchor.UpperLeft;
        var left = Ui.Column(top.Transform, spacing: 12);
        left.Rect.SetLayoutSize(width: 576).Stretch(width: 0, height: 0);
        Thumbnail = Ui.Image(left.Transform, null, name: "Thumbnail");
        Thumbnail.Rect.SetLayoutSize(576, 324);
        Description = Ui.Label(left.Transform, size: Theme.Current.smallSize, alignment: TextAnchor.UpperLeft);
        Description.Rect.SetLayoutSize(height: 90);

        var fields = Ui.Grid(top.Transform, new(372, 96), columns: 2, spacing: 14).Transform;
        Name = Ui.Input(AddField(fields, static texts => texts.nameWorld)).Named("WorldName");
        Name.CharacterFilter = WorldMenu.Validate;
        Seed = Ui.Input(AddField(fields, static texts => texts.seedWorld)).Named("WorldSeed");
        // Once editing ends, the field shows the seed that Read will return: "-25" becomes 25 and
        // "abc" becomes 1. The lowest int also becomes 1, because Math.Abs would throw an
        // OverflowException on it.
        Seed.OnEndEdit.AddListener(text => Seed.SetSilently($"{ParseSeed(text)}"));
        Mode = AddDropdown(fields, "WorldMode", static texts => texts.modeWorld, GetModeNames);
        Difficulty = AddDropdown(fields, "WorldDifficulty", static texts => texts.difficultyWorld, static texts => [texts.easy, texts.medium, texts.hard]);
        Biome = AddDropdown(fields, "WorldBiome", static texts => texts.biomeWorld, GetBiomeNames);
        Type = AddDropdown(fields, "WorldType", static texts => texts.typeWorld, static texts => [texts.normal, texts.flat, texts.mountains, texts.empty]);
        Size = AddDropdown(fields, "WorldSize", static texts => texts.sizeWorld, static texts => [texts.small, texts.middle, texts.large]);
        Players = Ui.Input(AddField(fields, static texts => texts.players)).Named("WorldPlayers");
        // The same correction for the player count: "-3" and "abc" become 1, "0" stays 0, and a
        // number above the maximum becomes the maximum.
        Players.OnEndEdit.AddListener(text => Players.SetSilently($"{ParsePlayerCount(text)}"));
        Name.SelectsAllOnClick = Seed.SelectsAllOnClick = Players.SelectsAllOnClick = true;

        // Must be created before the switches, since AddSwitch uses it as their parent. Its eight
        // columns hold the eight switches in one row.
        Advanced = Ui.Grid(page, new(161, 96), columns: 8, spacing: 10, name: "Switches").SceneObject;
        trees = AddSwitch("Trees", static texts => texts.trees);
        plants = AddSwitch("Plants", static texts => texts.plants);
        animals = AddSwitch("Animals", static texts => texts.animals);
        characters = AddSwitch("Characters", static texts => texts.characters);
        structures = AddSwitch("Structures", static texts => texts.structures);
        caves = AddSwitch("Caves", static texts => texts.caves);
        ores = AddSwitch("Ores", static texts => texts.ores);
        water = AddSwitch("Water", static texts => texts.water);
    }

    /// <summary>The last name that was proposed or has passed the check.</summary>
    public string AcceptedName { get; private set; } = "";

    /// <summary>In the order of <see cref="WorldMode"/>.</summary>
    public static string[] GetModeNames(LocalizationData texts) => [texts.survival, texts.building, texts.adventure, texts.battle];

    /// <summary>In the order of <see cref="WorldBiome"/>.</summary>
    public static string[] GetBiomeNames(LocalizationData texts) =>
    [
        texts.mixedForest, texts.steppe, texts.taiga, texts.forestTundra, texts.tundra, texts.desert,
        texts.savannah, texts.jungle, texts.subtropicalForest, texts.tropicalForest, texts.ocean, texts.hell,
    ];

    /// <summary>The absolute value of the number, or 1 if it has none.</summary>
    public static int ParseSeed(string text) => int.TryParse(text, out var number) && number != int.MinValue ? Math.Abs(number) : 1;

    /// <summary>From 1 to 10, except that 0 stays 0.</summary>
    public static int ParsePlayerCount(string text) =>
        !int.TryParse(text, out var number) ? 1 : number == 0 ? 0 : Math.Clamp(number, 1, NetworkManager.GLOBAL_MAX_PLAYERS);

    /// <summary>
    /// Sets the field and AcceptedName together. Typing changes only the field, so AcceptedName
    /// keeps the earlier name until this is called again.
    /// </summary>
    public void AcceptName(string name) => Name.SetSilently(AcceptedName = name);

    /// <summary>Makes all controls read-only, except the given ones.</summary>
    public void LockAllExcept(params Selectable[] editable)
    {
        // A control that is missing from this list is never locked, so a new one must be added
        // here as well as to Show and Read. Each call sets every listed control either way, so a
        // later call with other arguments unlocks what an earlier one locked.
        foreach (var control in (Selectable[])[Name, Seed, Players, Size, Mode, Biome, Type, Difficulty, trees, plants, animals, characters, structures, caves, ores, water])
        {
            control.Interactable = editable.Contains(control);
            // A drop-down's last child is its arrow.
            if (control is Dropdown)
                control.Transform.Children[^1].SceneObject.SetActive(control.Interactable);
        }
    }

    /// <summary>
    /// Fills the controls from a record, the reverse of Read. Read does not return the same record
    /// but a new one, with weather and enableGlobalSaves set to fixed values, so whatever the shown
    /// record had in these two is not carried over.
    /// </summary>
    public void Show(WorldInfoSave info)
    {
        AcceptName(info.name);
        Seed.SetSilently(info.seed.ToString(CultureInfo.InvariantCulture));
        Players.SetSilently(info.playerCount.ToString(CultureInfo.InvariantCulture));
        // The stored numbers are used directly as option indexes: a mode of 2 selects the third
        // entry of GetModeNames. Reordering or inserting options would change the meaning of
        // worlds already saved.
        foreach (var (dropdown, value) in new[] { (Size, info.size), (Mode, info.mode), (Biome, info.biome), (Type, info.type), (Difficulty, info.difficulty) })
            dropdown.SetSilently(value);
        foreach (var (dropdown, isOn) in new[]
        {
            (trees, info.generateTrees), (plants, info.generatePlants), (animals, info.generateAnimals), (characters, info.generateCharacters),
            (structures, info.generateStructures), (caves, info.generateCaves), (ores, info.generateOres), (water, info.generateWater),
        })
            dropdown.SetSilently(isOn ? Yes : No);
    }

    /// <summary>The settings of a new world with the values of the controls.</summary>
    public WorldInfoSave Read() => new()
    {
        name = Name.Text,
        seed = ParseSeed(Seed.Text),
        playerCount = ParsePlayerCount(Players.Text),
        size = (byte)Size.Value,
        mode = (byte)Mode.Value,
        biome = (byte)Biome.Value,
        type = (byte)Type.Value,
        difficulty = (byte)Difficulty.Value,
        weather = 1,
        enableGlobalSaves = false,
        generateTrees = trees.Value == Yes,
        generatePlants = plants.Value == Yes,
        generateAnimals = animals.Value == Yes,
        generateCharacters = characters.Value == Yes,
        generateStructures = structures.Value == Yes,
        generateCaves = caves.Value == Yes,
        generateOres = ores.Value == Yes,
        generateWater = water.Value == Yes,
    };

    /// <summary>
    /// Makes a column that starts with the caption and returns it, so that the control which the
    /// caller adds next ends up under its caption.
    /// </summary>
    static Transform AddField(Transform parent, TextSource caption)
    {
        var column = Ui.Column(parent, spacing: 2, name: "Field").Transform;
        GameUi.Hint(column, caption);
        return column;
    }

    static Dropdown AddDropdown(Transform parent, string name, TextSource caption, Func<LocalizationData, string[]> options) =>
        GameUi.Dropdown(AddField(parent, caption), name, options);

    /// <summary>
    /// The prefix gives names such as "WorldTrees". Yes comes first, to match the constants Yes and
    /// No.
    /// </summary>
    Dropdown AddSwitch(string name, TextSource caption) => AddDropdown(Advanced.Transform, "World" + name, caption, static texts => [texts.yes, texts.no]);
}
