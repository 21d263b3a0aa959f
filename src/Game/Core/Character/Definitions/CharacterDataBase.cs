/*
 * Fills a table of villager definitions, indexed by id, from one YAML asset. Register hands Load
 * to the asset system and has to run before Initialize, which requests the asset. Load gives the
 * definitions their template, then passes Fill and FindProblem to the table to read and check the
 * entries. Fill resolves items through DefinitionLibrary and look parts through the look lists, so
 * both must be ready by then.
 */
using static Tamberlyn.Game.CharacterSMR;

namespace Tamberlyn.Game;

/// <summary>The villager definitions by id.</summary>
public sealed class CharacterDataBase : EngineObject
{
    const string AssetPath = "DataBase/CharacterDataBase";
    /// <summary>
    /// Valid ids run from 0 to 255. Get clamps to that range, so 300 reads entry 255 and -1 reads
    /// entry 0.
    /// </summary>
    const int TableSize = 256;

    /// <summary>
    /// Must stay above characterDb, whose initializer reads it, because static fields are
    /// initialized in textual order. The file is looked up inside a function, so a missing one is
    /// reported when the table asks for its sources.
    /// </summary>
    static readonly DefinitionTable<CharacterData> table = new(
        static () => [Assets.FindFile(AssetPath, ".yaml") ?? throw new DataException(AssetPath, 1, "the file is missing")],
        TableSize, static (name, id) => new CharacterData { Name = name, title = name, id = id });

    /// <summary>Indexed by id; unused ids are null. The definitions are empty until <see cref="Initialize"/> has run.</summary>
    public static readonly CharacterData?[] characterDb = table.Definitions;

    public static IEnumerable<CharacterData> All => characterDb.OfType<CharacterData>();

    public static void Register() => Assets.Register(AssetPath, Load);

    public static void Initialize() => Assets.Load<CharacterDataBase>(AssetPath);

    /// <summary>The id is clamped into the table. Null for an unused one.</summary>
    public static CharacterData? Get(int id) => characterDb[Math.Clamp(id, 0, TableSize - 1)];

    /// <summary>
    /// The match is exact, including case, and the first definition in id order wins.
    /// </summary>
    public static CharacterData? Find(string name) => All.FirstOrDefault(data => data.Name == name);

    /// <summary>Resolves a reference in a data file. The node supplies the file and line for the error.</summary>
    public static CharacterData Find(string name, DataNode source) => Find(name) ?? throw source.Error($"there is no villager '{name}'");

    static CharacterDataBase Load()
    {
        // The definitions exist already at this point, though the file's values arrive only with
        // table.Fill.
        foreach (var data in All)
            data.spawnPrefab = Assets.Load<Template>(TemplatePath);
        table.Fill(Fill, FindProblem);
        return new CharacterDataBase();
    }

    static void Fill(CharacterData data, DataNode node)
    {
        // The title was set from the name when the definition was created, so the file may not
        // give a different one.
        if (node["title"] is { } title)
            throw title.Error("the title follows from the name");
        if (node["drops"] is { } drops)
            data.drops = AgentContent.ReadDrops(drops);
        if (node["itemInHand"] is { } item)
            data.itemInHand = DefinitionLibrary.Instance.Find<BaseData>(item.Text, item);
        // Giving a randomLook also switches isRandomSkin on, so the file need not set both.
        if (node["randomLook"] is { } randomLook)
            (data.isRandomSkin, data.randomLook) = (true, SkinRandomDescriptor.Read(randomLook));
        if (node["look"] is { } look)
            FillLook(data, look);
        // The keys listed are the ones handled above, and the id, which the definition has had
        // since its creation. A new key that is read by hand belongs in this list as well.
        DataReader.Fill(data, node, "id", "drops", "itemInHand", "randomLook", "look");
    }

    static void FillLook(CharacterData data, DataNode look)
    {
        // Parts that the file leaves out keep their defaults: 0 for skin, eyes, hair, hair colour,
        // shirt and pants, and -1 for hat, gloves, shoes and cloak.
        foreach (var (key, name) in look.Entries)
        {
            // The switch is used for the assignments in its arms, and its value is discarded. The
            // hat has its own texture list, while the other parts go through GetParts.
            _ = key switch
            {
                "skin" => data.skinId = Read(LookPart.Skin),
                "eyes" => data.eyesId = Read(LookPart.Eyes),
                "hair" => data.hairId = Read(LookPart.Hair),
                "hairColor" => data.hairColorId = Read(LookPart.HairColor),
                "hat" => data.hatId = SkinRandomDescriptor.ReadIndex(GameDataBase.Instance.hatTextureList, name),
                "shirt" => data.shirtId = Read(LookPart.Shirt),
                "pants" => data.pantsId = Read(LookPart.Pants),
                "gloves" => data.glovesId = Read(LookPart.Gloves),
                "shoes" => data.shoesId = Read(LookPart.Shoes),
                "cloak" => data.cloakId = Read(LookPart.Cloak),
                _ => throw name.Error($"unknown part '{key}'"),
            };

            int Read(LookPart part) => SkinRandomDescriptor.ReadIndex(GetParts(part), name);
        }
    }

    /// <summary>
    /// The first matching arm wins, so one problem is reported at a time. walkSpeed, swimSpeed and
    /// jumpHeight start at 0, so a file that omits them fails, while the defaults of health (1) and
    /// caringTime (4) pass. Neutral villagers need attack values too, since they fight back when
    /// hit.
    /// </summary>
    static string? FindProblem(CharacterData data) => data switch
    {
        { health: <= 0 } => "needs positive health",
        { damage: < 0 } or { exp: < 0 } => "has negative damage or experience",
        { damageReduction: < 0 or > 1 } => "needs a damageReduction from 0 to 1",
        { localizeTitle.en: "" } => "needs a localizeTitle",
        { walkSpeed: <= 0 } or { swimSpeed: <= 0 } or { jumpHeight: <= 0 } or { caringTime: <= 0 } => "needs a positive walkSpeed, swimSpeed, jumpHeight and caringTime",
        { behaviourType: not CharacterData.CharacterBehaviourType.Friendly } and ({ damage: 0 } or { attackRange: <= 0 } or { attackDelay: <= 0 }) =>
            "attacks, so it needs a positive damage, attackRange and attackDelay",
        _ => null,
    };
}
