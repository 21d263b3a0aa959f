using System.Buffers;
using System.Text.Json;

namespace Tamberlyn.Engine;

/// <summary>
/// Stores ints, floats and strings by key in a JSON file. A missing key, or one of another type, returns the default value.
/// Thread-safe. <see cref="Save"/> is cheap enough to call after every change.
/// </summary>
public sealed class KeyValueStore
{
    readonly SortedDictionary<string, object> values;
    readonly Lock locker = new();
    readonly string path;
    bool isChanged;

    /// <summary>Opens the store. A damaged file is replaced by its backup, or else the store starts empty.</summary>
    public KeyValueStore(string path)
    {
        this.path = path;
        values = SafeFile.Load(path, Read, out var damagedFile) ?? CreateValues();
        DamagedFile = damagedFile;
    }

    /// <summary>Where a damaged file is kept that had no backup, or null.</summary>
    public string? DamagedFile { get; }

    /// <summary>Why the last <see cref="Save"/> failed, or null.</summary>
    public string? SaveError { get; private set; }

    public int GetInt(string key, int defaultValue = 0) => Get(key, defaultValue);

    public float GetFloat(string key, float defaultValue = 0) => Get(key, defaultValue);

    public string GetString(string key, string defaultValue = "") => Get(key, defaultValue);

    public void SetInt(string key, int value) => Set(key, value);

    public void SetFloat(string key, float value) => Set(key, value);

    public void SetString(string key, string value) => Set(key, value);

    public bool Has(string key)
    {
        lock (locker)
            return values.ContainsKey(key);
    }

    public void Delete(string key)
    {
        lock (locker)
            isChanged |= values.Remove(key);
    }

    public void DeleteAll()
    {
        lock (locker)
        {
            isChanged |= values.Count > 0;
            values.Clear();
        }
    }

    /// <summary>Writes the file if anything has changed. I/O errors, such as a full disk, are logged and the values stay in memory.</summary>
    public void Save()
    {
        lock (locker)
        {
            if (!isChanged)
                return;
            try
            {
                SafeFile.Write(path, Write(), keepBackup: true);
                isChanged = false;
                SaveError = null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Log only the first failure in a row. The next save tries again.
                if (SaveError is null)
                    Log.Error($"{path} can't be written: {error.Message}");
                SaveError = error.Message;
            }
        }
    }

    T Get<T>(string key, T defaultValue)
    {
        lock (locker)
            return values.TryGetValue(key, out var value) && value is T typed ? typed : defaultValue;
    }

    void Set(string key, object value)
    {
        lock (locker)
        {
            if (values.TryGetValue(key, out var old) && old.Equals(value))
                return;
            values[key] = value;
            isChanged = true;
        }
    }

    // JSON doesn't distinguish ints from floats, so each type has its own section.
    ReadOnlySpan<byte> Write()
    {
        var buffer = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(buffer, new JsonWriterOptions { Indented = true }))
        {
            json.WriteStartObject();
            json.WriteStartObject("whole");
            foreach (var (key, value) in values)
                if (value is int intValue)
                    json.WriteNumber(key, intValue);
            json.WriteEndObject();
            json.WriteStartObject("fraction");
            foreach (var (key, value) in values)
                if (value is float floatValue)
                    WriteFloat(json, key, floatValue);
            json.WriteEndObject();
            json.WriteStartObject("text");
            foreach (var (key, value) in values)
                if (value is string text)
                    json.WriteString(key, text);
            json.WriteEndObject();
            json.WriteEndObject();
        }
        return buffer.WrittenSpan;
    }

    static void WriteFloat(Utf8JsonWriter json, string key, float value)
    {
        if (float.IsFinite(value))
            json.WriteNumber(key, value);
        else
            json.WriteString(key, value.ToString(System.Globalization.CultureInfo.InvariantCulture));
    }

    static SortedDictionary<string, object> CreateValues() => new(StringComparer.Ordinal);

    static SortedDictionary<string, object> Read(byte[] content)
    {
        var values = CreateValues();
        using var document = JsonDocument.Parse(content);
        foreach (var section in document.RootElement.EnumerateObject())
            foreach (var entry in section.Value.EnumerateObject())
                values[entry.Name] = section.Name switch
                {
                    "whole" => entry.Value.GetInt32(),
                    "fraction" when entry.Value.ValueKind == JsonValueKind.String =>
                        float.Parse(entry.Value.GetString()!, System.Globalization.CultureInfo.InvariantCulture),
                    "fraction" => entry.Value.GetSingle(),
                    "text" => entry.Value.GetString() ?? "",
                    _ => throw new FormatException($"unknown section '{section.Name}'"),
                };
        return values;
    }
}
