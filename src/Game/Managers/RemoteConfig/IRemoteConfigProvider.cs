namespace Tamberlyn.Game;

public enum FetchStatus { Success, Throttled, Error }

/// <summary>A source of settings that can change without a new build.</summary>
public interface IRemoteConfigProvider
{
    /// <summary>The values of keys that the source lacks. Each is a bool or an int.</summary>
    void SetDefaults(IReadOnlyDictionary<string, object> defaults);

    /// <summary>Fetches the values, bypassing any cache. The task may never complete.</summary>
    Task<FetchStatus> Fetch();

    /// <summary>Makes the fetched values visible to the getters.</summary>
    void Activate();

    bool GetBoolean(string key);

    long GetLong(string key);
}
