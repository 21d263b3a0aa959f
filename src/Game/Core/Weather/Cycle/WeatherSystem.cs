namespace Tamberlyn.Game;

/// <summary>
/// The world's two weather cycles: the general one, and one for players at or above the biome's rock level.
/// The master advances them and broadcasts their indexes; every peer shows the weather where its own player is.
/// </summary>
public sealed partial class WeatherSystem : Component
{
    /// <summary>This peer runs the timers, the lightning and the tornadoes.</summary>
    bool isHost;

    public static WeatherSystem? Instance { get => field.OrNull(); set; }

    /// <summary>Null until the world is ready.</summary>
    public WeatherInstance? GeneralWeatherInstance { get; private set; }

    /// <summary>Null until the world is ready.</summary>
    public WeatherInstance? MountainWeatherInstance { get; private set; }

    /// <summary>In blocks above a fire.</summary>
    const int MaxRoofHeight = 16;

    /// <summary>The lowest height that counts as a mountain for lightning and tornadoes.</summary>
    public static int MountainLevel => Biome.mountainData?.rockLevel ?? WorldConstants.WorldBlockSizeY - 1;

    internal static BiomeData Biome => WorldEntity.Instance!.biome!;

    internal static bool IsWorldWeatherOn => WorldEntity.Instance is { weather: not 0 };

    /// <summary>The weather at a position; null if it is clear.</summary>
    public WeatherData? GetInfluencingWeather(Vector3Int position) =>
        (position.Y >= Biome.mountainData?.rockLevel ? MountainWeatherInstance : GeneralWeatherInstance)?.CurrentWeather;

    /// <summary>Whether it rains at the cell and nothing above keeps it dry. What hangs high above the land doesn't, or it could let somebody's house burn down.</summary>
    public static bool IsRainedOn(Vector3Int cell) =>
        IsWorldWeatherOn && Instance?.GetInfluencingWeather(cell) is { particleSystemPrefab.IsRain: true }
        && (PrecipitationGrid.IsUnderOpenSky(cell) || cell.Y > PerlinNoise.GetHeightMap(cell.X, cell.Z) && !OpenLand.HasRoof(cell, MaxRoofHeight));

    /// <summary>Applies an index from another peer. Before the world is ready it is ignored, because the weather is requested then.</summary>
    public void SetGeneralData(int index)
    {
        if (GeneralWeatherInstance is not { } cycle)
            return;
        cycle.WeatherIndex = index;
        if (isHost && cycle.CurrentWeather is null)
            StopHazards();
    }

    /// <inheritdoc cref="SetGeneralData"/>
    public void SetMountainData(int index) => MountainWeatherInstance?.WeatherIndex = index;

    /// <summary>Changes the general weather for all peers. The next automatic change still comes when it was due.</summary>
    public void SetGeneralWeatherManually(int index)
    {
        if (GeneralWeatherInstance is not { } cycle || cycle.WeatherIndex == index)
            return;
        cycle.WeatherIndex = index;
        OnGeneralWeatherChanged(cycle);
    }

    public void SetMountainWeatherManually(int index)
    {
        if (MountainWeatherInstance is not { } cycle || cycle.WeatherIndex == index)
            return;
        cycle.WeatherIndex = index;
        NetworkManager.SendMountainWeatherLPC(index);
    }

    /// <summary>Whether lightning or a tornado at the position affects the world: its blocks are generated and a player is near.</summary>
    internal static bool IsSimulatedAt(Vector3Int cell) => ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isFilledBlockData: true }
        && PlayerEntity.All.Any(player => !player.PermaInvisible && !player.isNetDied && Vector3.Distance(player.Transform.Position, cell) <= player.netViewDistance * 8);

    protected override void OnCreate()
    {
        Instance = this;
        WorldEntity.OnGameReadyEvent += InitWeatherSystem;
    }

    protected override void OnDestroy()
    {
        WorldEntity.OnGameReadyEvent -= InitWeatherSystem;
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void OnFrame()
    {
        if (GeneralWeatherInstance is not { } general || MountainWeatherInstance is not { } mountain || !IsWorldWeatherOn)
            return;
        if (NetworkManager.IsMasterClient)
            UpdateWeatherInstances(general, mountain);
        UpdateLocalWeather();
    }

    void InitWeatherSystem()
    {
        if (NetworkManager.IsMasterClient)
        {
            (GeneralWeatherInstance, MountainWeatherInstance) = (new(Biome.generalWeather), new(Biome.mountainWeather));
            return;
        }
        GeneralWeatherInstance = new(Biome.generalWeather, WeatherInstance.Clear);
        MountainWeatherInstance = new(Biome.mountainWeather, WeatherInstance.Clear);
        NetworkManager.SendWeatherRequest();
    }

    void UpdateWeatherInstances(WeatherInstance general, WeatherInstance mountain)
    {
        if (!isHost)
            BecomeHost(general, mountain);
        if (mountain.TryChange())
            NetworkManager.SendMountainWeatherLPC(mountain.WeatherIndex);
        if (general.TryChange())
            OnGeneralWeatherChanged(general);
    }

    /// <summary>Runs at the start of a session, or when this peer takes over from a master that left.</summary>
    void BecomeHost(WeatherInstance general, WeatherInstance mountain)
    {
        isHost = true;
        var hasTornados = TornadosById.Count > 0;
        foreach (var cycle in (ReadOnlySpan<WeatherInstance>)[mountain, general])
        {
            cycle.Init();
            if (cycle.CurrentWeather is not { } weather)
                continue;
            StartLightning(weather);
            if (!hasTornados)
                SpawnTornados(weather);
        }
    }

    static void OnGeneralWeatherChanged(WeatherInstance cycle)
    {
        NetworkManager.SendGeneralWeatherLPC(cycle.WeatherIndex);
        if (cycle.CurrentWeather is not { } weather)
        {
            StopHazards();
            return;
        }
        StartLightning(weather);
        SpawnTornados(weather);
    }

    static void StartLightning(WeatherData weather)
    {
        if (weather is { spawnLightnings: true, lightningData: { } lightning })
            CloudGeneration.Instance?.SpawnLightnings(lightning);
    }

    static void StopHazards()
    {
        CloudGeneration.Instance?.StopLigtnings();
        DespawnTornados();
    }
}
