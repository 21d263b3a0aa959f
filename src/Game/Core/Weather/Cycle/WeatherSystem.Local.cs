namespace Tamberlyn.Game;

/// <summary>Shows the weather at the local player's position: precipitation, clouds, fog and rain zone events.</summary>
public sealed partial class WeatherSystem
{
    /// <summary>Change of <see cref="Overcast"/> per second.</summary>
    const float OvercastFadeSpeed = 0.125f;

    /// <summary>True while no weather is in effect for the local player.</summary>
    public static bool IsWeatherBreak = true;

    /// <summary>The player has switched weather effects off.</summary>
    public static bool isDisabledBySettings;

    /// <summary>The weather in effect for the local player, or null.</summary>
    public WeatherData? data;

    /// <summary>The number of columns around the player in which something falls.</summary>
    public int rainCountNear;

    PrecipitationGrid? grid;

    /// <summary>The player's cell at the last refresh of the grid; null forces a refresh.</summary>
    Vector3Int? oldPos;

    /// <summary>Raised with the number of rain columns near the player and the weather's sound.</summary>
    public static event Action<int, AudioClip?>? OnEnterWeatherZoneEvent, OnChangeWeatherZoneSizeEvent;

    public static event Action? OnExitWeatherZoneEvent;

    /// <summary>Raised when the local player's weather ends.</summary>
    public static event Action? OnBreakEvent;

    /// <summary>How much of the sky the weather covers, 0 to 1. It changes gradually.</summary>
    public static float Overcast { get; private set; }

    /// <summary>Tint of the overcast sky. It changes gradually.</summary>
    public static Color OvercastTint { get; private set; } = Color.White;

    [ModuleInitializer]
    internal static void ResetLocalWeatherOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        (IsWeatherBreak, isDisabledBySettings, Overcast, OvercastTint) = (true, false, 0, Color.White);
        OnEnterWeatherZoneEvent = OnChangeWeatherZoneSizeEvent = null;
        OnExitWeatherZoneEvent = OnBreakEvent = null;
    };

    /// <summary>For a player who joins during bad weather, so that it does not fall from a clear sky.</summary>
    public void SkipOvercastFade()
    {
        if (SettingsManager.IsWeatherEnabled && PlayerEntity.Instance.OrNull() is { } player
            && GetInfluencingWeather(Vector3Int.Round(player.Transform.Position)) is { } weather)
            (Overcast, OvercastTint) = (weather.overcast, weather.overcastTint);
    }

    void UpdateLocalWeather()
    {
        if (ServerScene.IsHeadLessServer || PlayerEntity.Instance.OrNull() is not { } player)
            return;
        var position = player.Transform.Position;
        var weather = GetInfluencingWeather(Vector3Int.Round(position));
        if (weather != data)
        {
            if (data is not null)
                OnWeatherBreak();
            data = weather;
            if (weather is not null)
                OnWeatherChange(weather);
        }
        if (data is not null)
            UpdateEffects(data, Vector3Int.CellOf(position));
        var step = OvercastFadeSpeed * Time.Delta;
        Overcast += Math.Clamp((isDisabledBySettings ? 0 : data?.overcast ?? 0) - Overcast, -step, step);
        if (data is not null)
            OvercastTint = Color.Lerp(OvercastTint, data.overcastTint, step * 4);
    }

    void OnWeatherChange(WeatherData weather)
    {
        if (weather is { changeClouds: true, cloudsData: { } clouds })
            CloudGeneration.Instance?.ConvertToSpecialClouds(clouds);
        if (weather.addFog)
            WorldFog.SetFog(weather.fogMultiplier);
        IsWeatherBreak = false;
        if (weather.particleSystemPrefab is not null)
            grid = PrecipitationGrid.Create(weather, Transform);
    }

    void OnWeatherBreak()
    {
        CloudGeneration.Instance?.ConvertFromSpecialClouds();
        WorldFog.SetFog(1);
        grid?.FadeOut();
        (grid, oldPos, rainCountNear, IsWeatherBreak) = (null, null, 0, true);
        SafeEvent.Raise(OnBreakEvent);
    }

    void UpdateEffects(WeatherData weather, Vector3Int currentPos)
    {
        if (isDisabledBySettings == SettingsManager.IsWeatherEnabled)
            (isDisabledBySettings, oldPos) = (!isDisabledBySettings, null);
        if (grid is null || currentPos == oldPos)
            return;
        oldPos = currentPos;
        ShowEffects(weather, grid, currentPos);
    }

    void ShowEffects(WeatherData weather, PrecipitationGrid effects, Vector3Int currentPos)
    {
        var previous = rainCountNear;
        effects.SceneObject.SetActive(!isDisabledBySettings);
        rainCountNear = isDisabledBySettings ? 0 : effects.Refresh(currentPos);
        if (!weather.particleSystemPrefab!.IsRain || rainCountNear == previous)
            return;
        if (rainCountNear == 0)
            SafeEvent.Raise(OnExitWeatherZoneEvent);
        else
            SafeEvent.Raise(previous == 0 ? OnEnterWeatherZoneEvent : OnChangeWeatherZoneSizeEvent, rainCountNear, weather.soundEffect);
    }
}
