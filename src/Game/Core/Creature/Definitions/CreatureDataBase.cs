namespace Tamberlyn.Game;

/// <summary>The creature definitions by id. The README in assets/DataBase/Creatures describes their files.</summary>
public sealed class CreatureDataBase : EngineObject
{
    const string AssetPath = "DataBase/CreatureDataBase", Folder = "DataBase/Creatures";
    const int TableSize = 256;

    /// <summary>Runs of consecutive ids. Saves store the ids, so they never change.</summary>
    static readonly (int FirstId, string[] Names)[] idRanges =
    [
        (0, [
            "bat", "boar", "brownBear", "camel", "chicken", "chimp", "cow", "crow", "deer", "doe",
            "dolphin", "donkey", "eagle", "elephant", "fox", "giraffe", "gorilla", "hare", "horse", "iguana",
            "leopard", "lion", "lynx", "moose", "muskox", "orangutan", "owl", "panther", "parrot", "pig",
            "polarBear", "polarHare", "polarWolf", "reindeer", "rhino", "salmon", "scorpion", "shark", "sheep", "snake",
            "snowyOwl", "spider", "tiger", "toucan", "turtle", "vulture", "whale", "wolf", "zebra", "cat",
            "dog", "tyrannosaurusRex", "diplodocus", "pterodactyl", "veloceratops", "triceratops", "RedDragon",
        ]),
        (67, ["BlackDragon", "GreenDragon", "ChineeseDragon", "GoldenDragon", "BlackUnicorn", "BlueUnicorn", "GreyUnicorn", "PinkUnicorn", "WhiteUnicorn"]),
    ];

    /// <summary>Indexed by id; unused ids are null. The definitions are empty until <see cref="Initialize"/> has run.</summary>
    public static readonly CreatureData?[] creatureDb = CreateTable();

    public static IEnumerable<CreatureData> All => creatureDb.OfType<CreatureData>();

    public static void Register() => Assets.Register(AssetPath, Load);

    public static void Initialize() => Assets.Load<CreatureDataBase>(AssetPath);

    /// <summary>Null for an id that is unused or outside the table.</summary>
    public static CreatureData? Get(int id) => (uint)id < TableSize ? creatureDb[id] : null;

    /// <summary>Ignores case.</summary>
    public static CreatureData? Find(string name) => All.FirstOrDefault(data => data.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Resolves a reference in a data file. The node supplies the file and line for the error.</summary>
    public static CreatureData Find(string name, DataNode source) => Find(name) ?? throw source.Error($"there is no creature '{name}'");

    static CreatureData?[] CreateTable()
    {
        var table = new CreatureData?[TableSize];
        foreach (var (firstId, names) in idRanges)
            foreach (var (index, name) in names.Index())
                table[firstId + index] = new CreatureData { Name = name, title = name, id = firstId + index };
        return table;
    }

    static CreatureDataBase Load()
    {
        var library = DefinitionLibrary.Instance;
        DataReader.RegisterConverter<ItemFoodData>(node => library.Find<ItemData>(node.Text, node) as ItemFoodData ?? throw node.Error($"'{node.Text}' is not a food"));
        var missing = All.ToHashSet();
        DataNode? lastFile = null;
        foreach (var path in Directory.EnumerateFiles(Path.Combine(Assets.Root, Folder), "*.yaml").Order(StringComparer.Ordinal))
        {
            var file = lastFile = DataNode.Load(path);
            foreach (var (name, values) in file.Entries.Where(static entry => entry.Key != "defaults"))
            {
                var data = Find(name, values);
                if (!missing.Remove(data))
                    throw values.Error($"'{name}' is defined twice");
                if (file["defaults"] is { } defaults)
                    Fill(data, defaults);
                Fill(data, values);
                if (FindProblem(data) is { } problem)
                    throw values.Error($"{name} {problem}");
            }
        }
        if (missing.Count > 0)
            throw new DataException(lastFile?.File ?? Folder, 1, $"no file in assets/{Folder} defines {string.Join(", ", missing.Select(static data => data.Name))}");
        return new CreatureDataBase();
    }

    static void Fill(CreatureData data, DataNode node)
    {
        if (node["voice"] is { } voice)
            (data.idle, data.attack, data.takeDamage, data.death) = (LoadVoice(voice, "idle"), LoadVoice(voice, "attack"), LoadVoice(voice, "hurt"), LoadVoice(voice, "death"));
        if (node["drops"] is { } drops)
            data.drops = AgentContent.ReadDrops(drops);
        if ((node["id"] ?? node["title"]) is { } fixedKey)
            throw fixedKey.Error("the id and the title follow from the name");
        DataReader.Fill(data, node, "voice", "drops");
    }

    static AudioClip[] LoadVoice(DataNode voice, string sound) => BlockContent.LoadSoundVariants($"Sounds/Creatures/{voice.Text}/{sound}") is { Length: > 0 } clips
        ? clips
        : throw voice.Error($"there is no sound assets/Sounds/Creatures/{voice.Text}/{sound}");

    static string? FindProblem(CreatureData data) => data switch
    {
        { health: <= 0 } => "needs positive health",
        { damage: < 0 } or { exp: < 0 } => "has negative damage or experience",
        { localizeTitle.en: "" } => "needs a localizeTitle",
        { modelSize: <= 0 } or { attackDelay: <= 0 } or { jumpHeight: <= 0 } => "needs a positive modelSize, attackDelay and jumpHeight",
        { swimSpeed: <= 0 } => "needs a swimSpeed",
        { creatureType: not CreatureData.CreatureType.Fish, walkSpeed: <= 0 } => "needs a walkSpeed",
        { creatureType: CreatureData.CreatureType.Bird, flySpeed: <= 0 } => "needs a flySpeed",
        { canBeMounted: true, mountedSpeed: <= 0 } => "flagged as mount but have zero mounted speed",
        { canBeTamed: true, foodForTamed: [] } => "can be tamed but has no foodForTamed",
        { behaviourType: not CreatureData.BehaviourType.Friendly, damage: 0 } => "attacks but has no damage",
        _ => null,
    };
}
