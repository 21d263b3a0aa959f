namespace Tamberlyn.Game;

/// <summary>Reads all content and names what is missing, unknown or out of range by file and line. Every build does so after content has changed.</summary>
static class ContentCheck
{
    /// <summary>Writes the faults in the form that builds and editors understand; 1 when there are any.</summary>
    public static int Run(TextWriter output)
    {
        var faults = FindFaults().ToArray();
        foreach (var fault in faults)
            output.WriteLine($"{Path.GetFullPath(fault.File, Path.GetDirectoryName(Assets.Root)!)}({fault.Line}): error : {fault.Fault}");
        return faults.Length > 0 ? 1 : 0;
    }

    public static IEnumerable<DataException> FindFaults()
    {
        BlockDataBase.Initialize();
        // Other files are read as a whole and end at their first fault.
        foreach (var load in (Action[])[ItemDataBase.Initialize, WorldData.Initialize, LevelDatabase.Initialize, MaterialAnimatorDatabase.Initialize, static () => _ = GameDataBase.Instance])
            if (Try(load) is { } fault)
                yield return fault;
        foreach (var fault in DefinitionLibrary.Instance.FindFaults())
            yield return fault;
    }

    static DataException? Try(Action load)
    {
        try
        {
            load();
            return null;
        }
        catch (DataException fault)
        {
            return fault;
        }
    }
}
