using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Weather, lightning and tornadoes. The settings of a bolt or tornado travel as the index of their weather among all weathers of the biome.
/// </summary>
public sealed partial class NetworkManager
{
    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_UpdateGeneralWeatherAll(Runner? runner, [InRange(WeatherInstance.Clear, byte.MaxValue)] int index);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_UpdateMountainWeatherAll(Runner? runner, [InRange(WeatherInstance.Clear, byte.MaxValue)] int index);

    /// <summary>Asks the master for both weather indexes and the live tornadoes.</summary>
    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Rare)]
    public static partial void RPC_RecieveWeatherRequest(Runner? runner);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_UpdateGeneralWeather(Runner? runner, PlayerRef target, [InRange(WeatherInstance.Clear, byte.MaxValue)] int index);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_UpdateMountainWeather(Runner? runner, PlayerRef target, [InRange(WeatherInstance.Clear, byte.MaxValue)] int index);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_SpawnLightning(Runner? runner, int x, int z, [InRange(-1, byte.MaxValue)] int weather, [InRange(int.MinValue, int.MaxValue)] int seed);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_ServerSpawnTornado(Runner? runner, TornadoState state, [InRange(-1, byte.MaxValue)] int weather);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_ServerSpawnTornadoFor(Runner? runner, PlayerRef target, TornadoState state, [InRange(-1, byte.MaxValue)] int weather);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_ServerDeSpawnTornado(Runner? runner, int id);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_ServerChangeTornadoDirection(Runner? runner, int id, Vector2 direction);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Frequent)]
    public static partial void RPC_ServerSyncTornadoPosition(Runner? runner, int id, Vector2 position);

    /// <summary>Empty until the world is ready.</summary>
    static WeatherData[] BiomeWeathers => WorldEntity.IsGameReady ? [.. WeatherSystem.Biome.generalWeather, .. WeatherSystem.Biome.mountainWeather] : [];

    /// <summary>Does nothing unless this peer is the master, which repeats an administrator's command.</summary>
    public static void SendGeneralWeatherLPC(int index)
    {
        if (IsMasterClient)
            RPC_UpdateGeneralWeatherAll(CurrentRunner, index);
    }

    /// <inheritdoc cref="SendGeneralWeatherLPC"/>
    public static void SendMountainWeatherLPC(int index)
    {
        if (IsMasterClient)
            RPC_UpdateMountainWeatherAll(CurrentRunner, index);
    }

    public static void SendWeatherRequest() => RPC_RecieveWeatherRequest(CurrentRunner);

    /// <summary>Shows a strike to the other peers. Does nothing unless this peer is the master.</summary>
    public static void SendLightning(int x, int z, LightningData data, int seed)
    {
        if (IsMasterClient)
            RPC_SpawnLightning(CurrentRunner, x, z, Array.FindIndex(BiomeWeathers, weather => weather.lightningData == data), seed);
    }

    /// <summary>Does nothing unless this peer is the master.</summary>
    public static void SpawnTornado(TornadoState state, TornadoData data)
    {
        if (!IsMasterClient)
            return;
        RPC_ServerSpawnTornado(CurrentRunner, state, FindWeatherIndex(data));
        WeatherSystem.AddTornado(state, data);
    }

    /// <summary>Does nothing unless this peer is the master.</summary>
    public static void DeSpawnTornado(int id)
    {
        if (IsMasterClient)
            RPC_ServerDeSpawnTornado(CurrentRunner, id);
    }

    /// <summary>Sends a tornado's new direction and its position on the master.</summary>
    public static void ChangeTornadoDirection(int id, Vector2 direction)
    {
        if (!IsMasterClient || !WeatherSystem.TornadosById.TryGetValue(id, out var tornado))
            return;
        RPC_ServerChangeTornadoDirection(CurrentRunner, id, direction);
        RPC_ServerSyncTornadoPosition(CurrentRunner, id, tornado.State.Position);
    }

    static int FindWeatherIndex(TornadoData? data) => Array.FindIndex(BiomeWeathers, weather => weather.tornadoData == data);

    static void OnRPC_UpdateGeneralWeatherAll(int index) => OnRPC_UpdateGeneralWeather(index);

    static void OnRPC_UpdateMountainWeatherAll(int index) => WeatherSystem.Instance?.SetMountainData(index);

    static void OnRPC_UpdateGeneralWeather(int index)
    {
        // The master's console can switch the weather on in a world that started without it.
        if (index != WeatherInstance.Clear)
            WorldEntity.Instance?.weather = 1;
        WeatherSystem.Instance?.SetGeneralData(index);
    }

    /// <summary>The second half of the master's answer to a player who joins.</summary>
    static void OnRPC_UpdateMountainWeather(int index)
    {
        WeatherSystem.Instance?.SetMountainData(index);
        WeatherSystem.Instance?.SkipOvercastFade();
    }

    static void OnRPC_RecieveWeatherRequest(CallInfo call)
    {
        if (!IsMasterClient || !IsFirstRequest(call, PeerRequests.Weather))
            return;
        var general = WeatherSystem.IsWorldWeatherOn ? WeatherSystem.Instance?.GeneralWeatherInstance : null;
        RPC_UpdateGeneralWeather(CurrentRunner, call.Sender, general?.WeatherIndex ?? WeatherInstance.Clear);
        RPC_UpdateMountainWeather(CurrentRunner, call.Sender, WeatherSystem.Instance?.MountainWeatherInstance?.WeatherIndex ?? WeatherInstance.Clear);
        foreach (var tornado in WeatherSystem.TornadosById.Values)
            RPC_ServerSpawnTornadoFor(CurrentRunner, call.Sender, tornado.State, FindWeatherIndex(tornado.Settings));
        // The player's world is ready now.
        if (SessionManager.IsGlobalOnlineWorld)
            AgentEntity.SendOwned(call.Sender);
    }

    static void OnRPC_SpawnLightning(int x, int z, int weather, int seed)
    {
        if (BiomeWeathers.ElementAtOrDefault(weather)?.lightningData is { } data)
            CloudGeneration.Instance?.SpawnLightning(x, z, data, seed);
    }

    static void OnRPC_ServerSpawnTornado(TornadoState state, int weather)
    {
        // A peer that is still loading has no terrain yet. It requests the tornadoes when it is ready.
        if (WorldEntity.IsGameReady)
            WeatherSystem.AddTornado(state, BiomeWeathers.ElementAtOrDefault(weather)?.tornadoData);
    }

    static void OnRPC_ServerSpawnTornadoFor(TornadoState state, int weather) => OnRPC_ServerSpawnTornado(state, weather);

    static void OnRPC_ServerDeSpawnTornado(int id) => WeatherSystem.RemoveTornado(id);

    static void OnRPC_ServerChangeTornadoDirection(int id, Vector2 direction) => WeatherSystem.TornadosById.GetValueOrDefault(id)?.SetDirection(direction);

    static void OnRPC_ServerSyncTornadoPosition(int id, Vector2 position)
    {
        if (TornadoState.IsInsideWorld(position))
            WeatherSystem.TornadosById.GetValueOrDefault(id)?.SetPosition(position);
    }
}
