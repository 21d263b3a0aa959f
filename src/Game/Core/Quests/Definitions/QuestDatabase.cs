/*
 * Turns the quest file into the ordered chain of quests and refuses the whole file if any entry is
 * wrong. Load finds the file and hands its root node to Read, which maps each entry through
 * ReadQuest and, for the guidance steps, ReadTarget. Both resolve names to blocks and items with
 * ReadDefinitions, and use the small readers at the end for required keys, numbers and enums.
 * Errors are thrown from the node concerned, so no partly read chain is ever returned.
 */
using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game;

/// <summary>The quest chain, from assets/DataBase/QuestDatabase.yaml. The file's header describes the format.</summary>
public sealed class QuestDatabase : EngineObject
{
    public const string AssetPath = "DataBase/QuestDatabase";

    public QuestData[] quests = [];

    public static QuestDatabase Instance => Assets.Load<QuestDatabase>(AssetPath)!;

    public static QuestData[] questDb => Instance.quests;

    public static void Initialize() => _ = Instance;

    internal static QuestDatabase Load() =>
        Read(DataNode.Load(Assets.FindFile(AssetPath, ".yaml") ?? throw new DataException(AssetPath, 1, "the file is missing")));

    internal static QuestDatabase Read(DataNode file)
    {
        file.CheckKeys("shared", nameof(quests));
        // Must come before the quests are read, because ReadTarget looks creature names up in
        // CreatureDataBase.
        CreatureDataBase.Initialize();
        var groups = RecipeFile.LoadGroups();
        // A quest's id is its position in the list, so moving or inserting an entry changes the
        // ids after it.
        QuestData[] chain = [.. Require(file, nameof(quests)).Items.Select((node, id) => ReadQuest(node, id, groups))];
        // The chain repeats, so goods that the player holds would complete it endlessly.
        return chain.Any(static quest => quest.questType != QuestType.GetResourcesAny && quest.doneBy.Length == 0)
            ? new QuestDatabase { quests = chain }
            : throw file.Error("at least one quest must ask for more than the player may already have");
    }

    /// <summary>
    /// Without "doneBy", a Place or Craft quest takes its own data there, so it can't satisfy the
    /// check in Read; an Eat or Drink quest without the key can. The description field is derived
    /// from the title field: "eatBread" gives "descriptionEatBread".
    /// </summary>
    static QuestData ReadQuest(DataNode node, int id, DataNode? groups)
    {
        node.CheckKeys("text", "type", "amount", "data", "doneBy", "icon", "gold", "exp", "hint", "targets");
        var (text, type) = (Require(node, "text"), ReadEnum<QuestType>(Require(node, "type"), unsupported: QuestType.GetResourcesAll));
        var data = ReadDefinitions(Require(node, "data"), groups, blocksOnly: type == QuestType.Place);
        var amount = ReadNumber(node["amount"], min: 1);
        var quest = new QuestData
        {
            id = id,
            localizationFieldNameTitle = text.Text,
            localizationFieldNameDescription = $"description{char.ToUpperInvariant(text.Text[0])}{text.Text[1..]}",
            questType = type,
            amount = amount,
            data = data,
            doneBy = node["doneBy"] is { } owned ? ReadDefinitions(owned, groups) : type is QuestType.Place or QuestType.Craft ? data : [],
            iconSource = node["icon"] is { IsEmpty: false } icon ? ReadDefinitions(icon, groups)[0] : data[0],
            reward = new Currency(CurrencyType.Gold, ReadNumber(node["gold"], min: 0)),
            exp = ReadNumber(node["exp"], min: 0),
            controlHint = node["hint"] is { } hint ? ReadEnum<ControlHint>(hint) : ControlHint.None,
            targets = [.. node["targets"]?.Items.Select(target => ReadTarget(target, groups)) ?? []],
        };
        // Also stores the fields that UpdateLocalization reads later, so a quest that skipped this
        // call would show empty texts.
        if (!quest.TryInitLocalizationFieldLink())
            throw text.Error($"No link for data {id}, link: {quest.localizationFieldNameTitle} or {quest.localizationFieldNameDescription}");
        // Counts the top-level targets alone; steps nested under "otherwise" are not included.
        return quest.targets.Length <= MaxTargets ? quest : throw node.Error($"a quest has at most {MaxTargets} targets");
    }

    /// <summary>
    /// Calls itself for the steps under "otherwise", which can therefore nest. SpecialUseButton
    /// needs no "ids" and ignores them if given.
    /// </summary>
    static QuestTargetData ReadTarget(DataNode node, DataNode? groups)
    {
        node.CheckKeys("type", "ids", "until", "next", "otherwise");
        var type = ReadEnum<QuestTarget>(Require(node, "type"), unsupported: QuestTarget.Character);
        var until = node["until"];
        return new QuestTargetData
        {
            targetType = type,
            targetIds = type switch
            {
                QuestTarget.SpecialUseButton => [],
                QuestTarget.Creature => [.. Require(node, "ids").Items.Select(static name => CreatureDataBase.Find(name.Text, name).id)],
                _ => GetIds(ReadDefinitions(Require(node, "ids"), groups, blocksOnly: type is QuestTarget.Block or QuestTarget.Place)),
            },
            nextCondition = node["next"] is { } next ? ReadEnum<NextTargetCondition>(next) : NextTargetCondition.WaitCompletion,
            condition = until is null ? QuestTargetData.QuestTargetCompletionCondition.Always : QuestTargetData.QuestTargetCompletionCondition.HaveItem,
            conditionArguments = until is null ? [] : GetIds(ReadDefinitions(until, groups)),
            otherwise = [.. node["otherwise"]?.Items.Select(step => ReadTarget(step, groups)) ?? []],
        };

        static int[] GetIds(BaseData[] definitions) => Array.ConvertAll(definitions, static data => data.GetID());
    }

    /// <summary>
    /// An entry that names a group is replaced by the group's members, which are not expanded
    /// again; a group thus hides an item of the same name. Items win over blocks, unless only
    /// blocks are allowed.
    /// </summary>
    static BaseData[] ReadDefinitions(DataNode names, DataNode? groups, bool blocksOnly = false) =>
    [
        .. from entry in names.Items
           from name in groups?[entry.Text]?.Items ?? [entry]
           select (blocksOnly ? null : DefinitionLibrary.Instance.FindItem(name.Text)) ?? (BaseData?)DefinitionLibrary.Instance.FindBlock(name.Text)
               ?? throw entry.Error($"there is no {(blocksOnly ? "block" : "item or block")} named '{name.Text}'"),
    ];

    /// <summary>
    /// A key with only blank values counts as missing, but one filled item is enough, so blanks
    /// beside it get through.
    /// </summary>
    static DataNode Require(DataNode node, string key) =>
        node[key] is { } value && value.Items.Any(static item => !item.IsEmpty && (item.IsMap || item.Text.Length > 0)) ? value : throw node.Error($"'{key}' is missing");

    /// <summary>An absent value is the minimum.</summary>
    static int ReadNumber(DataNode? node, int min) => node is null ? min : node.Int() >= min ? node.Int() : throw node.Error($"the value must be at least {min}");

    static T ReadEnum<T>(DataNode node, T? unsupported = null) where T : struct, Enum
    {
        // Names are compared exactly before parsing, because Enum.Parse would also accept numbers
        // such as "3". Without an unsupported value, the filter keeps all names.
        var names = Enum.GetNames<T>().Where(name => name != unsupported?.ToString()).ToArray();
        return names.Contains(node.Text) ? Enum.Parse<T>(node.Text) : throw node.Error($"'{node.Text}' is not one of {string.Join(", ", names)}");
    }
}
