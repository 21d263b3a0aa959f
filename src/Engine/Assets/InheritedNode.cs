namespace Tamberlyn.Engine;

/// <summary>
/// A map of a data file, merged with the same map of the files that it names in <c>inherits</c>.
/// The most derived value wins, and keeps its own file and line for error messages.
/// </summary>
sealed class InheritedNode
{
    /// <summary>The base file's node comes first.</summary>
    readonly List<DataNode> nodes;

    InheritedNode(List<DataNode> nodes) => this.nodes = nodes;

    /// <summary>True if the most derived file removes this entry with <c>name: ~</c>.</summary>
    public bool IsRemoved => nodes.Count > 1 && nodes[^1].IsEmpty;

    /// <summary>The most derived value for a key, or null if there is none or it is <c>~</c>.</summary>
    public DataNode? this[string key] => nodes.Select(node => node[key]).LastOrDefault(static value => value is not null) is { IsEmpty: false } found ? found : null;

    /// <summary>Follows the file's chain of <c>inherits: asset path</c>.</summary>
    public static InheritedNode Resolve(DataNode file)
    {
        List<DataNode> chain = [file];
        while (chain[0]["inherits"] is { } path)
        {
            var parent = DataNode.Load(Assets.FindFile(path.Text, ".yaml") ?? throw path.Error($"there is no file '{path.Text}' to inherit from"));
            if (chain.Exists(node => node.File == parent.File))
                throw path.Error($"'{path.Text}' inherits from itself");
            chain.Insert(0, parent);
        }
        return new InheritedNode(chain);
    }

    /// <summary>The entries of the map under a key, merged by name, in the order in which they were first defined.</summary>
    public IEnumerable<(string Name, InheritedNode Node)> GetEntries(string key) =>
        nodes.SelectMany(node => node[key]?.Entries ?? []).GroupBy(static entry => entry.Key, static entry => entry.Value).Select(static group =>
            group.First().IsEmpty ? throw group.First().Error($"there is no inherited '{group.Key}' to remove") : (group.Key, new InheritedNode([.. group])));

    /// <summary>The items of the list under a key, merged by index.</summary>
    public IEnumerable<InheritedNode> GetItems(string key) =>
        nodes.SelectMany(node => (node[key]?.Items ?? []).Index()).GroupBy(static item => item.Index, static item => item.Item).Select(static group => new InheritedNode([.. group]));

    public void CheckKeys(params ReadOnlySpan<string> allowed)
    {
        foreach (var node in nodes)
            node.CheckKeys(allowed);
    }

    public DataException Error(string message) => nodes[^1].Error(message);
}
