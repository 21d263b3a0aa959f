/*
 * Builds one object for each named block and item, in two passes over the data files. Declare
 * creates the empty objects and records them in byName and entries; Fill then reads the values
 * into them, and the registered converters turn names into the objects from the first pass. Both
 * passes run in the constructor, on the first use of Instance, and a bad entry makes it throw.
 */
namespace Tamberlyn.Game;

/// <summary>
/// Reads the definitions of all blocks and items from their family files. A file holds shared <c>defaults</c> and then one entry for each name;
/// an entry starts from the defaults, so that a new block is a few lines and a picture. Definitions refer to each other by name.
/// </summary>
public sealed class DefinitionLibrary
{
    /// <summary>
    /// Lazy keeps an exception from the constructor and throws it again on later access, so a
    /// failed load isn't retried.
    /// </summary>
    static readonly Lazy<DefinitionLibrary> instance = new(() => new DefinitionLibrary());
    readonly Dictionary<string, BaseData> byName = [];
    /// <summary>
    /// Keeps the nodes of the first pass until the constructor fills the definitions in the second.
    /// </summary>
    readonly List<(BaseData Definition, DataNode? Defaults, DataNode Values)> entries = [];

    DefinitionLibrary()
    {
        // The converters must be in place before the first Fill, which needs them to resolve
        // names.
        DataReader.Convert<LocalizationString>(ReadText);
        DataReader.Convert<BaseData>(Find<BaseData>);
        DataReader.Convert<BlockData>(Find<BlockData>);
        DataReader.Convert<ItemData>(Find<ItemData>);
        DataReader.Convert<ItemWeaponData>(Find<ItemWeaponData>);
        // All names first: definitions refer to others that stand further down or in other files.
        foreach (var file in Files("DataBase/Blocks"))
            Declare(file, static _ => new BlockData());
        foreach (var file in Files("DataBase/Items"))
            Declare(file, MakeItem);
        // A reference may lead to a definition that is filled later, so during this loop only its
        // identity can be relied on, not its values.
        foreach (var (definition, defaults, values) in entries)
            Fill(definition, defaults, values);
    }

    public static DefinitionLibrary Instance => instance.Value;

    public IEnumerable<BlockData> Blocks => byName.Values.OfType<BlockData>();

    public IEnumerable<ItemData> Items => byName.Values.OfType<ItemData>();

    public BaseData? Find(string name) => byName.GetValueOrDefault(name);

    static IEnumerable<DataNode> Files(string folder)
    {
        var path = Path.Combine(Assets.Root, folder);
        // Ordinal order makes the load order independent of file system and culture. A missing
        // folder counts as empty.
        return Directory.Exists(path) ? Directory.EnumerateFiles(path, "*.yaml").Order(StringComparer.Ordinal).Select(DataNode.Load) : [];
    }

    static BaseData MakeItem(DataNode kind)
    {
        var type = typeof(ItemData).Assembly.GetType($"{typeof(ItemData).Namespace}.{kind.Text}");
        // ItemData itself is refused too, because a type is not a subclass of itself.
        return type is { IsAbstract: false } && type.IsSubclassOf(typeof(ItemData))
            ? (BaseData)Activator.CreateInstance(type)!
            : throw kind.Error($"'{kind.Text}' is not a kind of item");
    }

    static LocalizationString? ReadText(DataNode node)
    {
        var text = new LocalizationString();
        // A map sets the texts by field; a plain value is taken as the English text.
        if (node.IsMap)
            DataReader.Fill(text, node);
        else
            text.en = node.Text;
        return text;
    }

    void Declare(DataNode file, Func<DataNode, BaseData> make)
    {
        var defaults = file["defaults"];
        foreach (var (name, values) in file.Entries)
        {
            if (name == "defaults")
                continue;
            // The entry's own class wins over the default one. With neither, the entry itself is
            // passed, so that MakeItem raises its error there.
            var definition = make(values["class"] ?? defaults?["class"] ?? values);
            definition.Name = name;
            // Blocks and items share one set of names, so an item can't be called the same as a
            // block.
            if (!byName.TryAdd(name, definition))
                throw values.Error($"'{name}' is defined twice");
            entries.Add((definition, defaults, values));
        }
    }

    static void Fill(BaseData definition, DataNode? defaults, DataNode values)
    {
        if (defaults is not null)
            DataReader.Fill(definition, defaults, "class", "sounds");
        // Read after the defaults, so that the entry's values win.
        DataReader.Fill(definition, values, "class", "sounds");
        if (definition is BlockData block)
            BlockContent.Complete(block, values["sounds"] ?? defaults?["sounds"]);
        else if (definition is ItemData item)
        {
            item.title = item.title.Length > 0 ? item.title : item.Name;
            item.icon ??= Assets.Load<Sprite>($"Textures/Icons/Items/{item.Name}");
        }
    }

    T? Find<T>(DataNode node) where T : BaseData
    {
        if (node.IsEmpty)
            return null;
        // A name of the wrong kind fails like an unknown one, for example a block where an
        // ItemWeaponData is expected.
        return byName.GetValueOrDefault(node.Text) as T ?? throw node.Error($"there is no {typeof(T).Name} named '{node.Text}'");
    }
}
