using System.Text.Json;

namespace Tamberlyn.Common;

/// <summary>A key-value store for the player's preferences. Every write is saved to disk immediately, except inside <see cref="Batch"/>.</summary>
public static partial class PlayerPrefs
{
    /// <summary>The JSON format of a stored string list.</summary>
    public sealed class JsonList
    {
        public List<string> list { get; set; } = [];
    }

    public static bool isDebug;

    static (string Folder, KeyValueStore Store)? openStore;
    static int batchDepth;

    /// <summary>Where a damaged settings file is kept whose backup was unreadable too; null if the settings were loaded.</summary>
    public static string? DamagedFile => Store.DamagedFile;

    static KeyValueStore Store
    {
        get
        {
            if (openStore?.Folder != App.PersistentPath)
                openStore = (App.PersistentPath, new KeyValueStore(Path.Combine(App.PersistentPath, "settings.json")));
            return openStore.Value.Store;
        }
    }

    public static string GetString(string key, string defaultValue = "") => Store.GetString(key, defaultValue);

    public static void SetString(string key, string value)
    {
        Store.SetString(key, value);
        Save();
    }

    public static int GetInt(string key, int defaultValue = 0) => Store.GetInt(key, defaultValue);

    public static void SetInt(string key, int value)
    {
        Store.SetInt(key, value);
        Save();
    }

    /// <summary>For values that change often: the write reaches the disk with the next <see cref="Save"/>.</summary>
    public static void SetIntDeferred(string key, int value) => Store.SetInt(key, value);

    public static float GetFloat(string key, float defaultValue = 0) => Store.GetFloat(key, defaultValue);

    public static void SetFloat(string key, float value)
    {
        Store.SetFloat(key, value);
        Save();
    }

    public static bool GetBool(string key, bool defaultValue = false)
    {
        Log.D(isDebug, $"key:{key}, default:{defaultValue}");
        return GetInt(key, defaultValue ? 1 : 0) != 0;
    }

    public static void SetBool(string key, bool value)
    {
        Log.D(isDebug, $"key:{key}, value:{value}");
        SetInt(key, value ? 1 : 0);
    }

    /// <summary>The stored string list; empty if it is missing or corrupt.</summary>
    public static List<string> GetList(string key) => GetJson<JsonList>(key).list ?? [];

    public static void SetList(string key, List<string> list) => SetJson(key, new JsonList { list = list });

    /// <summary>The stored object; a new one if it is missing or corrupt.</summary>
    public static T GetJson<T>(string key) where T : new()
    {
        Log.D(isDebug, $"key:{key}");
        var text = GetString(key);
        if (text.Length == 0)
            return new();
        try
        {
            return JsonSerializer.Deserialize<T>(text) ?? new();
        }
        catch (JsonException error)
        {
            Log.Warning($"The stored value '{key}' is corrupt and is treated as empty: {error.Message}");
            CrashReporter.SendException(error);
            return new();
        }
    }

    public static void SetJson<T>(string key, T value) => SetString(key, JsonSerializer.Serialize(value));

    public static bool HasKey(string key) => Store.Has(key);

    public static void DeleteKey(string key)
    {
        Store.Delete(key);
        Save();
    }

    /// <summary>Clears all values in memory; call <see cref="Save"/> to persist that.</summary>
    public static void DeleteAll() => Store.DeleteAll();

    /// <summary>If this fails, as on a full disk, the player is told, the values stay in memory and the next call tries again.</summary>
    public static void Save()
    {
        if (batchDepth > 0)
            return;
        var wasFailing = Store.SaveError is not null;
        Store.Save();
        if (!wasFailing && Store.SaveError is { } error)
            MainThreadQueue.Post(() => SaveFailed?.Invoke(error));
    }

    /// <summary>Saves all writes made by <paramref name="write"/> in one atomic file write, so that a crash keeps either all of them or none. Main thread only.</summary>
    public static void Batch(Action write)
    {
        batchDepth++;
        try
        {
            write();
        }
        finally
        {
            batchDepth--;
            Save();
        }
    }

    /// <summary>Raised on the main thread, with the reason.</summary>
    public static event Action<string>? SaveFailed;
}
