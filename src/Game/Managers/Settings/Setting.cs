namespace Tamberlyn.Game;

/// <summary>One user setting. The value is cached in memory, so it is cheap to read every frame, and is persisted only by <see cref="Save"/>.</summary>
sealed class Setting<T>(string key, Func<T> defaultValue, Func<T, T>? sanitize = null) : ISetting where T : struct
{
    public Setting(string key, T defaultValue) : this(key, () => defaultValue) { }

    public T Value { get; set; }

    public void Load()
    {
        var value = defaultValue() switch
        {
            bool flag => (T)(object)PlayerPrefs.GetBool(key, flag),
            int number => (T)(object)PlayerPrefs.GetInt(key, number),
            float number => (T)(object)PlayerPrefs.GetFloat(key, number),
            _ => throw new NotSupportedException($"The setting '{key}' has a type that can't be stored"),
        };
        Value = sanitize is null ? value : sanitize(value);
    }

    public void Save()
    {
        switch (Value)
        {
            case bool flag: PlayerPrefs.SetBool(key, flag); break;
            case int number: PlayerPrefs.SetInt(key, number); break;
            case float number: PlayerPrefs.SetFloat(key, number); break;
        }
    }
}

interface ISetting
{
    void Load();

    void Save();
}
