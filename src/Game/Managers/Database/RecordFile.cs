namespace Tamberlyn.Game;

/// <summary>A registry whose values stand in one data file.</summary>
static class RecordFile
{
    /// <summary>Null when there is no such file.</summary>
    public static T? Load<T>(string path) where T : EngineObject, new()
    {
        if (Assets.FindFile(path, ".yaml") is not { } file)
            return null;
        // The library knows how to read blocks, items and the short forms of everything that contains them.
        _ = DefinitionLibrary.Instance;
        var record = new T();
        DataReader.Fill(record, DataNode.Load(file));
        return record;
    }
}
