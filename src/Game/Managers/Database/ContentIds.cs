namespace Tamberlyn.Game;

/// <summary>
/// Reads the <c>id</c> of each entry of one kind of content. Saved worlds and messages store ids, so an id never changes and is never reused.
/// A block that took the place of others has a list of ids; <c>none</c> is for an entry that only other entries refer to.
/// </summary>
static class ContentIds
{
    /// <summary>The valid ids with the names of their entries. Problems are reported per entry.</summary>
    public static Dictionary<int, string> Read(IReadOnlyCollection<(string Name, DataNode Values)> entries, int first, int last, Action<string, DataException> reportError)
    {
        var names = new Dictionary<int, string>();
        foreach (var (name, values) in entries)
            try
            {
                foreach (var node in values["id"] is { IsList: false, Text: "none" } ? [] : values["id"]?.Items ?? [])
                {
                    var id = node.Int();
                    if (id < first || id > last)
                        throw node.Error($"the id of {name} is {id}, not {first} to {last}");
                    if (!names.TryAdd(id, name))
                        throw node.Error($"{name} and {names[id]} have the same id, {id}");
                }
            }
            catch (DataException error)
            {
                reportError(name, error);
            }

        var next = names.Count == 0 ? first : names.Keys.Max() + 1;
        foreach (var (name, values) in entries.Where(static entry => entry.Values["id"] is null))
            reportError(name, values.Error($"{name} has no id; {(next <= last ? $"add 'id: {next++}'" : $"all from {first} to {last} are in use")}"));
        return names;
    }
}
