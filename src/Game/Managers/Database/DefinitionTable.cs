namespace Tamberlyn.Game;

/// <summary>
/// Definitions by id, from files with shared <c>defaults</c> and one entry per name. They are declared before they are filled,
/// because they and the items refer to each other.
/// </summary>
sealed class DefinitionTable<T> where T : InhabitantData
{
    readonly DataNode[] files = [];
    DataException? error;

    public DefinitionTable(Func<IEnumerable<string>> findFiles, int size, Func<string, int, T> create)
    {
        Definitions = new T?[size];
        // An error is thrown by Fill, so that references to the other definitions still work.
        try
        {
            files = [.. findFiles().Select(DataNode.Load)];
            foreach (var (id, name) in ContentIds.Read([.. files.SelectMany(GetEntries)], 0, size - 1, (_, problem) => error ??= problem))
                if (Array.Exists(Definitions, other => other?.Name == name))
                    throw files[0].Error($"'{name}' is defined twice");
                else
                    Definitions[id] = create(name, id);
        }
        catch (DataException caught)
        {
            error = caught;
        }
    }

    /// <summary>Indexed by id; unused ids are null.</summary>
    public T?[] Definitions { get; }

    public void Fill(Action<T, DataNode> fill, Func<T, string?> findProblem)
    {
        if (error is not null)
            throw error;
        foreach (var file in files)
            foreach (var (name, values) in GetEntries(file))
            {
                var data = Array.Find(Definitions, data => data?.Name == name) ?? throw values.Error($"{name} needs an id");
                if (file["defaults"] is { } defaults)
                    fill(data, defaults);
                fill(data, values);
                if (findProblem(data) is { } problem)
                    throw values.Error($"{name} {problem}");
            }
    }

    static IEnumerable<(string Name, DataNode Values)> GetEntries(DataNode file) => file.Entries.Where(static entry => entry.Key != "defaults");
}
