using System.Globalization;
using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Tamberlyn.Engine;

/// <summary>A YAML node that knows its file and line, so that content errors can report them.</summary>
public sealed class DataNode
{
    readonly YamlNode node;

    DataNode(string file, YamlNode node)
    {
        File = file;
        this.node = node;
    }

    public string File { get; }

    public int Line => (int)node.Start.Line;

    public bool IsMap => node is YamlMappingNode;

    public bool IsList => node is YamlSequenceNode;

    public bool IsEmpty => node is YamlScalarNode { Value: null or "" or "~" or "null", Style: ScalarStyle.Plain };

    /// <summary>The value of a scalar node. Throws for lists and maps.</summary>
    public string Text => node is YamlScalarNode { Value: { } text } ? text : throw Error("expected a single value");

    /// <summary>The items of a list. Any other node counts as a list of one item, an empty node as an empty list.</summary>
    public IEnumerable<DataNode> Items =>
        node is YamlSequenceNode list ? list.Children.Select(Wrap) : IsEmpty ? [] : [this];

    /// <summary>The entries of a map, in file order.</summary>
    public IEnumerable<(string Key, DataNode Value)> Entries =>
        node is YamlMappingNode map ? map.Children.Select(pair => (pair.Key is YamlScalarNode key ? key.Value ?? "" : throw Wrap(pair.Key).Error("a name can't be a list or a map; put it in quotes"), Wrap(pair.Value)))
        : IsEmpty ? [] : throw Error("expected a map of names and values");

    /// <summary>The value for a map key, or null.</summary>
    public DataNode? this[string key] =>
        node is YamlMappingNode map && map.Children.TryGetValue(new YamlScalarNode(key), out var value) ? Wrap(value) : null;

    public static DataNode Load(string file)
    {
        using var reader = new StreamReader(file);
        return Parse(reader, Path.GetRelativePath(Path.GetDirectoryName(Assets.Root) ?? "", file));
    }

    public static DataNode Parse(TextReader text, string file)
    {
        var stream = new YamlStream();
        var parser = new Parser(text);
        try
        {
            stream.Load(new YamlNestingCheck(parser));
        }
        catch (YamlException error)
        {
            // Some errors have no position. The last value that was read stands close before them.
            var line = error.Start.Line > 1 ? error.Start.Line : parser.Current?.End.Line ?? 1;
            throw new DataException(file, (int)line, error.InnerException?.Message ?? error.Message);
        }
        catch (InvalidOperationException)
        {
            // The parser's reaction to "name:" at the start of a line inside brackets.
            throw new DataException(file, (int)(parser.Current?.End.Line ?? 1), "a bracket that opens here or above is not closed");
        }
        return new DataNode(file, stream.Documents.Count > 0 ? stream.Documents[0].RootNode : new YamlMappingNode());
    }

    public int Int() => int.TryParse(Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : throw Error($"'{Text}' is not a whole number");

    public float Float() => float.TryParse(Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : throw Error($"'{Text}' is not a number");

    public bool Bool() => Text switch { "true" or "yes" or "on" => true, "false" or "no" or "off" => false, _ => throw Error($"'{Text}' is neither true nor false") };

    /// <summary>Throws if the map has any other key, so that a misspelt one isn't silently ignored.</summary>
    public void CheckKeys(params ReadOnlySpan<string> allowed)
    {
        foreach (var (key, value) in Entries)
            if (!allowed.Contains(key))
                throw value.Error($"unknown key '{key}'; expected one of: {string.Join(", ", allowed)}");
    }

    public DataException Error(string message) => new(File, Line, message);

    DataNode Wrap(YamlNode child) => new(File, child);
}
