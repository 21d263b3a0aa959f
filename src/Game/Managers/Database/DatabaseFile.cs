namespace Tamberlyn.Game;

/// <summary>Loads a database object from a single YAML file.</summary>
static class DatabaseFile
{
    /// <summary>Null when there is no such file.</summary>
    public static T? Load<T>(string path) where T : EngineObject, new()
    {
        if (Assets.FindFile(path, ".yaml") is not { } file)
            return null;
        // Creating the library registers the converters for blocks, items and the shorthand that refers to them.
        _ = DefinitionLibrary.Instance;
        var database = new T();
        DataReader.Fill(database, DataNode.Load(file));
        return database;
    }
}
