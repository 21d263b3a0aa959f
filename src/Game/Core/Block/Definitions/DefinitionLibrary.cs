using System.Reflection;

namespace Tamberlyn.Game;

/// <summary>
/// Loads all block and item definitions from YAML files. A file has shared <c>defaults</c> and one entry per name that overrides them.
/// Definitions refer to each other by name; "block oreIron" and "item oreIron" disambiguate a shared name.
/// An invalid entry is logged and left partly filled, so that a typo does not crash the game.
/// </summary>
public sealed class DefinitionLibrary
{
    static readonly RetryingLazy<DefinitionLibrary> instance = new(() => new DefinitionLibrary());
    readonly Dictionary<string, BlockData> blocks = [];
    readonly Dictionary<string, ItemData> items = [];
    readonly List<(BaseData Definition, DataNode? Defaults, DataNode Values)> entries = [];
    readonly Dictionary<BaseData, DataException> errors = [];
    readonly List<DataException> missing = [];

    DefinitionLibrary()
    {
        DataReader.RegisterConverter<LocalizationString>(ReadLocalizedString);
        DataReader.RegisterConverter<BaseData>(Find<BaseData>);
        DataReader.RegisterConverter<BlockData>(Find<BlockData>);
        DataReader.RegisterConverter<ItemData>(Find<ItemData>);
        DataReader.RegisterConverter<ItemWeaponData>(Find<ItemWeaponData>);
        DataReader.RegisterConverter<DropData>(ReadDrop);
        DataReader.RegisterConverter<AudioClip[]>(ReadSounds);
        DataReader.RegisterConverter<AudioClip>(node => Assets.Load<AudioClip>("Sounds/" + node.Text) ?? throw node.Error($"there is no sound assets/Sounds/{node.Text}"));
        ItemContent.RegisterConverters(this);
        // Declare all names first, so that definitions can refer to later entries and other files.
        foreach (var file in LoadFiles("DataBase/Blocks"))
            DeclareBlocks(file);
        foreach (var file in LoadFiles("DataBase/Items"))
            Declare(file, items, CreateItem);
        BlocksById = ReadIds(blocks, 0, BlockDataBase.MAX_BLOCK_ID - 1);
        ItemsById = ReadIds(items, ItemDataBase.FirstId, ItemDataBase.LastId);
        // At once, because other content that is loading meanwhile refers to items by id.
        foreach (var (id, item) in ItemsById)
            item.id = id - ItemDataBase.FirstId;
        AddMissing("DataBase/Blocks", blocks, BlockDataBase.BlockFields, static name => new BlockData { Name = name, title = name });
        AddMissing("DataBase/Items", items, ItemDataBase.ItemFields, static name => new ItemOtherData { Name = name, title = name });
        foreach (var (definition, defaults, values) in entries)
            TryFill(definition, defaults, values);
        BlockAtlas.AssignSprites(blocks.Values);
    }

    public static DefinitionLibrary Instance => instance.Value;

    public IEnumerable<BlockData> Blocks => blocks.Values;

    public IEnumerable<ItemData> Items => items.Values;

    public IReadOnlyDictionary<int, BlockData> BlocksById { get; }

    public IReadOnlyDictionary<int, ItemData> ItemsById { get; }

    /// <summary>The errors of entries that didn't load, or not whole.</summary>
    internal IEnumerable<DataException> LoadErrors => missing.Concat(errors.Values).DistinctBy(static error => error.Message);

    internal IEnumerable<DataException> FindRuleViolations() =>
        entries.SelectMany(static entry => DefinitionRules.Validate(entry.Definition).Select(entry.Values.Error)).DistinctBy(static error => error.Message);

    public BlockData? FindBlock(string name) => blocks.GetValueOrDefault(name);

    public ItemData? FindItem(string name) => items.GetValueOrDefault(name);

    static IEnumerable<DataNode> LoadFiles(string folder)
    {
        var path = Path.Combine(Assets.Root, folder);
        return Directory.Exists(path) ? Directory.EnumerateFiles(path, "*.yaml").Order(StringComparer.Ordinal).Select(DataNode.Load) : [];
    }

    static ItemData CreateItem(DataNode kind)
    {
        var type = typeof(ItemData).Assembly.GetType($"{typeof(ItemData).Namespace}.{kind.Text}");
        return type is { IsAbstract: false } && type.IsSubclassOf(typeof(ItemData))
            ? (ItemData)Activator.CreateInstance(type)!
            : throw kind.Error($"'{kind.Text}' is not a kind of item");
    }

    static LocalizationString? ReadLocalizedString(DataNode node)
    {
        var text = new LocalizationString();
        if (node.IsMap)
            DataReader.Fill(text, node);
        else
            text.en = node.Text;
        ContentTranslations.AddSourceText(text.en);
        return text;
    }

    /// <summary>Either the name of what is dropped, or a map with its probability and count.</summary>
    static DropData ReadDrop(DataNode node)
    {
        var drop = new DropData();
        if (node.IsMap)
            DataReader.Fill(drop, node);
        else
            drop.baseData = DataReader.Read<BaseData>(node);
        return drop;
    }

    /// <summary>A path such as "Use/door" expands to all its numbered variants in assets/Sounds.</summary>
    static AudioClip[] ReadSounds(DataNode node)
    {
        var clips = new List<AudioClip>();
        foreach (var item in node.Items)
        {
            var path = "Sounds/" + item.Text;
            if ((Assets.FindFile(path, ".wav", ".ogg") ?? Assets.FindFile(path + "_1", ".wav", ".ogg")) is null)
                throw item.Error($"there is no sound assets/{path}");
            clips.AddRange(BlockContent.LoadSoundVariants(path));
        }
        return [.. clips];
    }

    void DeclareBlocks(DataNode file)
    {
        Declare(file, blocks, static _ => new BlockData());
        // Every block that can be halved also declares its half block.
        var defaults = file["defaults"];
        foreach (var (name, values) in file.Entries)
            if (name != "defaults" && (values["isCanBeHalf"] ?? defaults?["isCanBeHalf"])?.Bool() == true)
            {
                var half = new BlockData { Name = name + "_half", originalBlock = blocks[name] };
                blocks.Add(half.Name, half);
                entries.Add((half, defaults, values));
            }
    }

    void Declare<T>(DataNode file, Dictionary<string, T> definitions, Func<DataNode, T> create) where T : BaseData
    {
        var defaults = file["defaults"];
        foreach (var (name, values) in file.Entries)
        {
            if (name == "defaults")
                continue;
            var definition = create(values["class"] ?? defaults?["class"] ?? values);
            definition.Name = name;
            if (!definitions.TryAdd(name, definition))
                throw values.Error($"'{name}' is defined twice");
            entries.Add((definition, defaults, values));
        }
    }

    Dictionary<int, T> ReadIds<T>(Dictionary<string, T> definitions, int first, int last) where T : BaseData
    {
        var declared = entries.Where(static entry => entry.Definition is T and not BlockData { originalBlock: not null }).Select(static entry => (entry.Definition.Name, entry.Values));
        return ContentIds.Read([.. declared], first, last, (name, error) => ReportError(definitions[name], error)).ToDictionary(static pair => pair.Key, pair => definitions[pair.Value]);
    }

    /// <summary>Adds a placeholder for each definition that code refers to but no file has, so that the others still load.</summary>
    void AddMissing<T>(string folder, Dictionary<string, T> definitions, IEnumerable<FieldInfo> fields, Func<string, T> create) where T : BaseData
    {
        foreach (var name in fields.Select(static field => field.Name).Where(name => !definitions.ContainsKey(name)).ToArray())
        {
            missing.Add(new DataException($"assets/{folder}", 1, $"'{name}' is missing, but code refers to it"));
            Log.Error(missing[^1].Message);
            definitions.Add(name, create(name));
        }
    }

    void ReportError(BaseData definition, DataException error)
    {
        // An error in the defaults of a file is found once for each of its definitions.
        var isKnown = errors.Values.Any(known => known.Message == error.Message);
        if (errors.TryAdd(definition, error) && !isKnown)
            Log.Error(error.Message);
    }

    void TryFill(BaseData definition, DataNode? defaults, DataNode values)
    {
        try
        {
            Fill(definition, defaults, values);
        }
        catch (DataException error)
        {
            ReportError(definition, error);
        }
    }

    static void Fill(BaseData definition, DataNode? defaults, DataNode values)
    {
        if (defaults is not null)
            DataReader.Fill(definition, defaults, "class", "sounds");
        DataReader.Fill(definition, values, "id", "class", "sounds");
        if (definition is BlockData block)
            BlockContent.ApplyDefaults(block, values["sounds"] ?? defaults?["sounds"], hasDrops: (values["drops"] ?? defaults?["drops"]) is not null);
        else if (definition is ItemData item)
            ItemContent.ApplyDefaults(item);
    }

    T? Find<T>(DataNode node) where T : BaseData => node.IsEmpty ? null : Find<T>(node.Text, node);

    /// <summary>Resolves a reference by name. The node supplies the file and line for errors.</summary>
    internal T Find<T>(string text, DataNode node) where T : BaseData
    {
        var (kind, name) = text.Split(' ') is [var first, var second] ? (first, second) : ("", text);
        var block = kind is "item" ? null : blocks.GetValueOrDefault(name) as T;
        var item = kind is "block" ? null : items.GetValueOrDefault(name) as T;
        if (block is not null && item is not null)
            throw node.Error($"'{name}' is a block and an item: write 'block {name}' or 'item {name}'");
        return block ?? item ?? throw node.Error($"there is no {(typeof(T) == typeof(BlockData) ? "block" : typeof(T) == typeof(BaseData) ? "block or item" : "item")} named '{name}'");
    }
}
