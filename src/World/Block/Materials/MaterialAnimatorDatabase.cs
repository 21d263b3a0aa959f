namespace Tamberlyn.World;

/// <summary>
/// The animated blocks, loaded from DataBase/MaterialAnimatorDatabase.yaml, which maps block names to seconds per frame.
/// The frames are the textures name_0, name_1 and so on.
/// </summary>
public sealed class MaterialAnimatorDatabase : EngineObject
{
    const string AssetPath = "DataBase/MaterialAnimatorDatabase";

    public static MaterialAnimatorDatabase? Instance { get; private set; }

    /// <summary>All animations.</summary>
    public static MaterialAnimatorData[] materialAnimatorDb { get; private set; } = [];

    /// <summary>The fire animation, also used by <see cref="FireAnimator"/>.</summary>
    public MaterialAnimatorData fire { get; private init; } = new();

    public static void Initialize()
    {
        if (Instance is not null)
            return;
        if (Assets.FindFile(AssetPath, ".yaml") is { } file)
            materialAnimatorDb = [.. DataNode.Load(file).Entries.Select(entry => Read(entry.Key, entry.Value))];
        else
            Log.Error($"There is no assets/{AssetPath}.yaml; no block is animated");
        Instance = new MaterialAnimatorDatabase { fire = materialAnimatorDb.FirstOrDefault(static data => data.blockData?.Name == "fire") ?? new() };
    }

    static MaterialAnimatorData Read(string name, DataNode seconds)
    {
        var frames = new List<Texture2D>();
        while (Assets.Load<Texture2D>($"Textures/Blocks/{name}_{frames.Count}") is { } frame)
            frames.Add(frame);
        return new MaterialAnimatorData
        {
            blockData = WorldHost.FindBlock(name) ?? throw seconds.Error($"there is no block '{name}'"),
            textures = [.. frames],
            updateFrequency = seconds.Float(),
        };
    }
}
