namespace Tamberlyn.Game;

/// <summary>The bot settings, from assets/DataBase/BotsDatabase.yaml.</summary>
public sealed class BotsDatabase : EngineObject
{
    public const string AssetPath = "DataBase/BotsDatabase";

    // The size of a batch; the max is exclusive.
    public int prespawnedMin = 1;
    public int prespawnedMax = 3;
    public BotDescriptor[] botDescriptors = [];
    public CharacterAudioData audioData = new();

    /// <summary>No timed batch is spawned while this many bots exist.</summary>
    public int maxNaturalBots = 4;

    /// <summary>A squared horizontal distance. A bot that covers less within <see cref="stuckTimer"/> seconds gives up its target.</summary>
    public float stuckThreshold = 0.01f;
    public float stuckTimer = 3;

    // Seconds between two timed batches.
    public float minBotConnectTimer = 30;
    public float maxBotConnectTimer = 300;

    public static BotsDatabase Instance => Assets.Load<BotsDatabase>(AssetPath)!;

    /// <summary>The phase that every bot starts in.</summary>
    public BotPhase WanderState { get; } = new BotWanderPhase();

    public float GetNextConnectTimer() => float.Lerp(minBotConnectTimer, maxBotConnectTimer, Random.Shared.NextSingle());

    internal static BotsDatabase Load()
    {
        var file = DataNode.Load(Assets.FindFile(AssetPath, ".yaml") ?? throw new DataException(AssetPath, 1, "the file is missing"));
        var database = new BotsDatabase();
        DataReader.Fill(database, file, nameof(botDescriptors));
        database.botDescriptors = [.. file[nameof(botDescriptors)]?.Items.Select(ReadDescriptor) ?? []];
        if (database.botDescriptors.Length == 0)
            throw file.Error("botDescriptors needs at least one entry");
        return database.prespawnedMin >= 0 && database.prespawnedMax >= database.prespawnedMin ? database : throw file.Error("expected 0 <= prespawnedMin <= prespawnedMax");
    }

    static BotDescriptor ReadDescriptor(DataNode node)
    {
        const string SkinKey = nameof(BotDescriptor.skinDescriptor);
        var descriptor = new BotDescriptor { skinDescriptor = node[SkinKey] is { } skin ? SkinRandomDescriptor.Read(skin) : null };
        DataReader.Fill(descriptor, node, SkinKey);
        return descriptor is { baseHealth: > 0, maxPathDistanceSqr: >= 1, maxAggresssionTime.X: > 0 }
            ? descriptor
            : throw node.Error("a bot needs a positive baseHealth and maxAggresssionTime, and a maxPathDistanceSqr of at least 1");
    }
}
