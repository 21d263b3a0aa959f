namespace Tamberlyn.Game;

/// <summary>
/// Which blocks are animated, from DataBase/MaterialAnimatorDatabase.yaml: each entry is a block with the seconds for a frame.
/// Frames are the block's pictures with a number at the end.
/// </summary>
public sealed class MaterialAnimatorDatabase : EngineObject
{
    const string AssetPath = "DataBase/MaterialAnimatorDatabase";

    public static MaterialAnimatorDatabase? Instance { get; private set; }

    /// <summary>All animations.</summary>
    public static MaterialAnimatorData[] materialAnimatorDb { get; private set; } = [];

    /// <summary>The flames, which also burn on things that are no blocks.</summary>
    public MaterialAnimatorData fire { get; private set; } = new();

    public static void Initialize()
    {
        if (Instance is not null)
            return;
        Instance = new MaterialAnimatorDatabase();
        if (Assets.FindFile(AssetPath, ".yaml") is not { } file)
        {
            Log.Error($"There is no assets/{AssetPath}.yaml; no block is animated");
            return;
        }
        materialAnimatorDb = [.. DataNode.Load(file).Entries.Select(entry => Read(entry.Key, entry.Value))];
        Instance.fire = materialAnimatorDb.FirstOrDefault(data => data.blockData?.Name == "fire") ?? Instance.fire;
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
