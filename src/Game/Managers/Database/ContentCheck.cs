namespace Tamberlyn.Game;

/// <summary>Reads all content and names what is missing, unknown or out of range by file and line. Every build does so after content has changed.</summary>
static class ContentCheck
{
    /// <summary>Writes the faults in the form that builds and editors understand; 1 when there are any.</summary>
    public static int Run(TextWriter output)
    {
        if (!CanReadPictures(out var reason))
        {
            // Building has to work where the game itself can't run.
            output.WriteLine($"The content is not checked on this machine: {reason}");
            return 0;
        }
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

    static bool CanReadPictures(out string reason)
    {
        reason = "";
        try
        {
            _ = new Texture2D(1, 1).ToPng();
        }
        catch (Exception error) when (error is TypeInitializationException or DllNotFoundException)
        {
            reason = error.GetBaseException().Message;
        }
        return reason.Length == 0;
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
