using System.Text.Json;

namespace Tamberlyn.Game;

/// <summary>The player's stored values: small, by name, and safe on disk after every write.</summary>
public static class PlayerPrefs
{
    /// <summary>How a list of texts is stored.</summary>
    public sealed class JsonList
    {
        public List<string> list { get; set; } = [];
    }

    public static bool isDebug;

    static (string Folder, KeyValueStore Store)? opened;

    /// <summary>Where a damaged file was put aside when this run began, or null when all is well.</summary>
    public static string? DamagedFile => Store.DamagedFile;

    static KeyValueStore Store
    {
        get
        {
            if (opened?.Folder != App.PersistentPath)
                opened = (App.PersistentPath, new KeyValueStore(Path.Combine(App.PersistentPath, "settings.json")));
            return opened.Value.Store;
        }
    }

    public static string GetString(string key, string missing = "") => Store.GetString(key, missing);

    public static void SetString(string key, string value)
    {
        Store.SetString(key, value);
        Save();
    }

    public static int GetInt(string key, int missing = 0) => Store.GetInt(key, missing);

    public static void SetInt(string key, int value)
    {
        Store.SetInt(key, value);
        Save();
    }

    public static float GetFloat(string key, float missing = 0) => Store.GetFloat(key, missing);

    public static void SetFloat(string key, float value)
    {
        Store.SetFloat(key, value);
        Save();
    }

    public static bool GetBool(string key, bool missing = false)
    {
        Log.D(isDebug, $"key:{key}, default:{missing}");
        return GetInt(key, missing ? 1 : 0) != 0;
    }

    public static void SetBool(string key, bool value)
    {
        Log.D(isDebug, $"key:{key}, value:{value}");
        SetInt(key, value ? 1 : 0);
    }

    /// <summary>The stored texts; none when there are none or they can't be read.</summary>
    public static List<string> GetList(string key)
    {
        Log.D(isDebug, $"key:{key}");
        var text = GetString(key);
        if (text.Length == 0)
            return [];
        try
        {
            return JsonSerializer.Deserialize<JsonList>(text)?.list ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning($"The stored list '{key}' is damaged and counts as empty: {error.Message}");
            CrashReporter.SendException(error);
            return [];
        }
    }

    public static void SetList(string key, List<string> list)
    {
        Log.D(isDebug, $"key:{key}, valueCount:{list.Count}");
        SetString(key, JsonSerializer.Serialize(new JsonList { list = list }));
    }

    public static bool HasKey(string key) => Store.Has(key);

    public static void DeleteKey(string key)
    {
        Store.Delete(key);
        Save();
    }

    /// <summary>Forgets everything; <see cref="Save"/> makes it last.</summary>
    public static void DeleteAll() => Store.DeleteAll();

    /// <summary>A full disk costs the player no more than the memory of the next start; each further call tries again.</summary>
    public static void Save()
    {
        try
        {
            Store.Save();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The settings can't be stored: {error.Message}");
        }
    }

    /// <summary>The next call reads the file anew.</summary>
    internal static void Close() => opened = null;
}
