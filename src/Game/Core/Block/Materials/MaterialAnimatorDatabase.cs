namespace Tamberlyn.Game;

/// <summary>
/// The animated blocks, loaded from DataBase/MaterialAnimatorDatabase.yaml, which maps block names to seconds per frame.
/// The frames are the textures name_0, name_1 and so on.
/// </summary>
public static class MaterialAnimatorDatabase
{
    const string AssetPath = "DataBase/MaterialAnimatorDatabase";

    static bool isLoaded;

    public static MaterialAnimatorData[] materialAnimatorDb { get; private set; } = [];

    public static void Initialize()
    {
        if (isLoaded)
            return;
        isLoaded = true;
        if (Assets.FindFile(AssetPath, ".yaml") is not { } file)
        {
            Log.Error($"There is no assets/{AssetPath}.yaml; no block is animated");
            return;
        }
        materialAnimatorDb = [.. DataNode.Load(file).Entries.Select(entry => Read(entry.Key, entry.Value))];
    }

    static MaterialAnimatorData Read(string name, DataNode seconds)
    {
        var frames = new List<Texture2D>();
        while (Assets.Load<Texture2D>($"Textures/Blocks/{name}_{frames.Count}") is { } frame)
            frames.Add(frame);
        return new MaterialAnimatorData
        {
            blockData = DefinitionLibrary.Instance.FindBlock(name) ?? throw seconds.Error($"there is no block '{name}'"),
            textures = [.. frames],
            updateFrequency = seconds.Float(),
        };
    }
}
