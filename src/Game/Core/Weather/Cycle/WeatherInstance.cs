namespace Tamberlyn.Game;

/// <summary>
/// The cycle through one set of weathers: clear, the first weather, each further one by chance, then clear again.
/// Only the master's cycles advance; other peers just hold the index.
/// </summary>
public sealed partial class WeatherInstance(WeatherData[] set, int index)
{
    public const int Clear = -1;
    public const string NoneWeatherName = "None";

    bool _shouldChange;
    float _changeTime;

    public WeatherInstance(WeatherData[] set) : this(set, IsPermanent(set) ? 0 : Clear) { }

    public int WeatherIndex { get; set; } = index;

    public WeatherData? CurrentWeather => GetWeather(WeatherIndex);

    public WeatherData? NextWeather => GetWeather(WeatherIndex + 1);

    /// <summary>Starts the timer.</summary>
    public void Init()
    {
        _shouldChange = set.Length > 0 && (CurrentWeather is null || !IsPermanent(set));
        if (_shouldChange)
            _changeTime = Time.Now + (CurrentWeather is { } current ? PickSeconds(current.pause) : set[0].delay);
    }

    /// <summary>Advances the cycle if its time has come. Returns whether the weather changed.</summary>
    public bool TryChange()
    {
        if (!_shouldChange || Time.Now <= _changeTime)
            return false;
        if (CurrentWeather is not { } current)
            Change(0, set[0].duration);
        else if (NextWeather is { } next && next.chanceToStart > Random.Shared.Next(100))
            Change(WeatherIndex + 1, next.duration);
        else
            Change(Clear, current.pause);
        return true;
    }

    static bool IsPermanent(WeatherData[] set) => set.Length > 0 && set[0].duration == Vector2Int.Zero;

    static int PickSeconds(Vector2Int range) => Random.Shared.Next(range.X, range.Y);

    WeatherData? GetWeather(int index) => (uint)index < (uint)set.Length ? set[index] : null;

    void Change(int index, Vector2Int seconds) => (WeatherIndex, _changeTime) = (index, Time.Now + PickSeconds(seconds));
}
