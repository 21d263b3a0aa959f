namespace Tamberlyn.Game;

/// <summary>
/// One user setting, defined in <see cref="SettingsManager"/>; loading, saving and the settings page follow from the definition. The value is
/// cached in memory, so it is cheap to read every frame, and is persisted only by <see cref="Save"/>.
/// </summary>
sealed class Setting<T>(List<Setting> all, string key, Func<T> defaultValue, Func<T, T>? sanitize = null) : Setting(all) where T : struct
{
    T current;

    public Setting(List<Setting> all, string key, T defaultValue) : this(all, key, () => defaultValue) { }

    public T Value
    {
        get => current;
        set
        {
            current = value;
            Changed?.Invoke(value);
        }
    }

    /// <summary>Carries a new value over to the settings that follow this one.</summary>
    public Action<T>? Changed { get; init; }

    public override object Boxed { get => Value; set => Value = (T)value; }

    public override void Load()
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

    public override void Save()
    {
        switch (Value)
        {
            case bool flag: PlayerPrefs.SetBool(key, flag); break;
            case int number: PlayerPrefs.SetInt(key, number); break;
            case float number: PlayerPrefs.SetFloat(key, number); break;
        }
    }
}

abstract class Setting
{
    protected Setting(List<Setting> all) => all.Add(this);

    /// <summary>The settings page keeps a copy and writes it back.</summary>
    public bool IsOnPage { get; init; } = true;

    public abstract object Boxed { get; set; }

    public abstract void Load();

    public abstract void Save();
}
