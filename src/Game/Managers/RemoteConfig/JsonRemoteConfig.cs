/*
 * Supplies remote settings in two steps: Fetch parses the JSON into a pending dictionary, and
 * Activate makes that dictionary the one the getters read. Until then, or when a key is absent,
 * the getters answer from the dictionary given to SetDefaults.
 */
using System.Text.Json;

namespace Tamberlyn.Game;

/// <summary>Reads a flat JSON object from the address in Config.yaml, or else from Settings/RemoteConfig.json.</summary>
sealed class JsonRemoteConfig : IRemoteConfigProvider
{
    const string DefaultFile = "RemoteConfig.json";
    const int MaxBytes = 64 * 1024;

    static readonly JsonSerializerOptions options = new() { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    IReadOnlyDictionary<string, object> defaults = new Dictionary<string, object>();
    Dictionary<string, JsonElement> fetched = [];
    Dictionary<string, JsonElement> active = [];

    /// <summary>The folder that relative addresses refer to.</summary>
    public string Folder { get; init; } = "Settings";

    public void SetDefaults(IReadOnlyDictionary<string, object> defaults) => this.defaults = defaults;

    public async Task<FetchStatus> Fetch()
    {
        // An empty address in the configuration selects the default file name.
        var address = Config.Instance.remoteConfigUrl is { Length: > 0 } url ? url : DefaultFile;
        try
        {
            using var json = new MemoryStream(await new Downloader(Folder).GetBytesAsync(address, MaxBytes));
            // A document that is just null becomes an empty set. If reading or parsing throws, the
            // assignment is skipped and the previous values stay.
            fetched = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(json, options) ?? [];
            return FetchStatus.Success;
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            Log.Warning($"The remote configuration {address} can't be read: {error.Message}");
            return FetchStatus.Error;
        }
    }

    public void Activate() => active = fetched;

    // A value of the wrong type counts as missing.
    public bool GetBoolean(string key) =>
        active.GetValueOrDefault(key) is { ValueKind: JsonValueKind.True or JsonValueKind.False } value ? value.GetBoolean() : defaults.GetValueOrDefault(key) is true;

    /// <summary>
    /// A fraction such as 1.5 fails TryGetInt64 and gives the default. Defaults must be boxed as
    /// int; anything else, even a long, yields 0.
    /// </summary>
    public long GetLong(string key) =>
        active.GetValueOrDefault(key) is { ValueKind: JsonValueKind.Number } value && value.TryGetInt64(out var number) ? number : defaults.GetValueOrDefault(key) as int? ?? 0;
}
