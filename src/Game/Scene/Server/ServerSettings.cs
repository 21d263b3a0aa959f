/*
 * Holds the server's options with their defaults, reads them from a file and checks them before
 * use. LoadOrCreate supplies the file and Load parses it, then rejects it with the first problem
 * that FindError reports. ServerLoadingScene stores the result in ServerScene.Settings, from which
 * the world is prepared and the restart timed.
 */
namespace Tamberlyn.Game;

/// <summary>The official server's settings. assets/Settings/OfficialServer.yaml describes them and is copied to the data folder on the first start.</summary>
public sealed class ServerSettings
{
    public const string FileName = "official-server.yaml";

    const string TemplatePath = "Settings/OfficialServer";
    /// <summary>
    /// Marks "no seed chosen", so -1 itself can't be requested as a world seed.
    /// </summary>
    const int KeepSeed = -1;

    public int port = new Session.ServerOptions().Port;
    public int maxPlayersPerAddress = 10;
    public string roomName = SessionManager.OfficialWorldName;
    public float reloadInMinutes = 1440;
    /// <summary>
    /// Zero counts as autosave being off.
    /// </summary>
    public int saveWorldPeriod;
    public bool isEnableServerWeather = true;
    public bool isHeadLess = true;
    public WorldMode defaultMode = WorldMode.Survival;

    /// <summary>
    /// While false, worldBiome and seed are ignored and biome 0 is used.
    /// </summary>
    public bool isUseCustomSettings;
    public WorldBiome worldBiome;
    public int seed = KeepSeed;
    /// <summary>
    /// Used only when no save exists: one non-null entry is picked at random.
    /// </summary>
    public List<WorldSaveSO?>? customWorld;

    public bool isUseAdventureArea;
    public Vector3Int minAdventureArea = new(104, 0, 60);
    public Vector3Int maxAdventureArea = new(205, 255, 172);

    public bool isSpawnAtSpecificPosition;
    /// <summary>
    /// Truncated to whole coordinates before use; a result of zero means no fixed spawn.
    /// </summary>
    public Vector3 specificPosition;

    public bool HasSeed => seed != KeepSeed;

    static string TemplateFile => Assets.FindFile(TemplatePath, ".yaml") ?? throw new FileNotFoundException($"{TemplatePath}.yaml is missing");

    /// <summary>Reads the file in the data folder, after creating it if it is missing. Throws <see cref="DataException"/> if it is invalid.</summary>
    public static ServerSettings LoadOrCreate()
    {
        var file = Path.Combine(App.PersistentPath, FileName);
        // Written only when missing, so the owner's edits survive later starts.
        if (!File.Exists(file))
            SafeFile.Write(file, File.ReadAllBytes(TemplateFile));
        return Load(file);
    }

    /// <summary>
    /// Puts the shipped template through the same parsing and checks, and throws if it fails.
    /// </summary>
    internal static void CheckTemplate() => Load(TemplateFile);

    static ServerSettings Load(string file)
    {
        var node = DataNode.Load(file);
        var settings = DataReader.Read<ServerSettings>(node) ?? new();
        return settings.FindError() is { } error ? throw node.Error(error) : settings;
    }

    /// <summary>
    /// The first matching arm wins, so one error is reported at a time. "not &gt; 0" also rejects
    /// NaN, which "&lt;= 0" would let through.
    /// </summary>
    string? FindError() => this switch
    {
        { port: < 1 or > ushort.MaxValue } => $"port must be from 1 to {ushort.MaxValue}",
        { maxPlayersPerAddress: < 1 } => "maxPlayersPerAddress must be positive",
        { roomName: null or "" } => "roomName is empty",
        { reloadInMinutes: not > 0 } => "reloadInMinutes must be positive",
        _ when !Enum.IsDefined(defaultMode) || !Enum.IsDefined(worldBiome) => "defaultMode or worldBiome is unknown",
        _ when customWorld?.Exists(static world => world is { worldInfo.IsValid: false }) == true => "a customWorld has invalid worldInfo",
        _ => null,
    };
}
