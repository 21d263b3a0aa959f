namespace Tamberlyn.Game;

/// <summary>One user setting. The value is cached in memory, so it is cheap to read every frame, and is persisted only by <see cref="Save"/>.</summary>
sealed class Setting<T>(string key, Func<T> missing, Func<T, T>? repair = null) : ISetting where T : struct
{
    public Setting(string key, T missing) : this(key, () => missing) { }

    public T Value { get; set; }

    public void Load()
    {
        var value = missing() switch
        {
            bool flag => (T)(object)PlayerPrefs.GetBool(key, flag),
            int number => (T)(object)PlayerPrefs.GetInt(key, number),
            float number => (T)(object)PlayerPrefs.GetFloat(key, number),
            _ => throw new NotSupportedException($"The setting '{key}' has a type that can't be stored"),
        };
        Value = repair is null ? value : repair(value);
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
