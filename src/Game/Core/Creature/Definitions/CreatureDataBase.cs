/*
 * Turns the YAML files of the creature folder into definitions that can be looked up by id or
 * name. Register ties Load to the asset path and Initialize loads that path, so Register has to
 * come first. Load sets up the food converter, then hands Fill and FindProblem to the table, which
 * shares its array with All, Get and Find.
 */
namespace Tamberlyn.Game;

/// <summary>The creature definitions by id. The README in assets/DataBase/Creatures describes their files.</summary>
public sealed class CreatureDataBase : EngineObject
{
    const string AssetPath = "DataBase/CreatureDataBase", Folder = "DataBase/Creatures";
    const int TableSize = 256;

    /// <summary>
    /// Ordinal sorting gives the same file order on every machine, whatever its file system or
    /// culture.
    /// </summary>
    static readonly DefinitionTable<CreatureData> table = new(
        static () => Directory.EnumerateFiles(Path.Combine(Assets.Root, Folder), "*.yaml").Order(StringComparer.Ordinal),
        TableSize, static (name, id) => new CreatureData { Name = name, title = name, id = id });

    /// <summary>Indexed by id; unused ids are null. The definitions are empty until <see cref="Initialize"/> has run.</summary>
    public static readonly CreatureData?[] creatureDb = table.Definitions;

    /// <summary>
    /// OfType drops the null entries of unused ids, so the definitions come out in ascending id
    /// order.
    /// </summary>
    public static IEnumerable<CreatureData> All => creatureDb.OfType<CreatureData>();

    public static void Register() => Assets.Register(AssetPath, Load);

    public static void Initialize() => Assets.Load<CreatureDataBase>(AssetPath);

    /// <summary>Null for an id that is unused or outside the table.</summary>
    public static CreatureData? Get(int id) => (uint)id < TableSize ? creatureDb[id] : null;

    /// <summary>Ignores case.</summary>
    public static CreatureData? Find(string name) => All.FirstOrDefault(data => data.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Resolves a reference in a data file. The node supplies the file and line for the error.</summary>
    public static CreatureData Find(string name, DataNode source) => Find(name) ?? throw source.Error($"there is no creature '{name}'");

    static CreatureDataBase Load()
    {
        var library = DefinitionLibrary.Instance;
        // Has to be registered before the table is filled, because foodForTamed names its foods as
        // text. An item that exists but is no ItemFoodData is an error too.
        DataReader.RegisterConverter<ItemFoodData>(node => library.Find<ItemData>(node.Text, node) as ItemFoodData ?? throw node.Error($"'{node.Text}' is not a food"));
        table.Fill(Fill, FindProblem);
        return new CreatureDataBase();
    }

    static void Fill(CreatureData data, DataNode node)
    {
        // One word stands for a folder with four sounds: "cow" would load idle, attack, hurt and
        // death from Sounds/Creatures/cow. If one of them has no clips, LoadVoice throws.
        if (node["voice"] is { } voice)
            (data.idle, data.attack, data.takeDamage, data.death) = (LoadVoice(voice, "idle"), LoadVoice(voice, "attack"), LoadVoice(voice, "hurt"), LoadVoice(voice, "death"));
        if (node["drops"] is { } drops)
            data.drops = AgentContent.ReadDrops(drops);
        // The table's factory has already set title to the name, so a title in the file is
        // rejected instead of overriding it.
        if (node["title"] is { } title)
            throw title.Error("the title follows from the name");
        DataReader.Fill(data, node, "id", "voice", "drops");
    }

    static AudioClip[] LoadVoice(DataNode voice, string sound) => BlockContent.LoadSoundVariants($"Sounds/Creatures/{voice.Text}/{sound}") is { Length: > 0 } clips
        ? clips
        : throw voice.Error($"there is no sound assets/Sounds/Creatures/{voice.Text}/{sound}");

    /// <summary>
    /// The first matching arm is reported, and null means that the definition is accepted. A fish
    /// may have a walkSpeed of 0, but a bird needs swimSpeed, walkSpeed and flySpeed. Zero damage
    /// passes only for a Friendly creature.
    /// </summary>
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
