namespace Tamberlyn.Game;

/// <summary>The registry of live tornadoes, and the master's decisions about them.</summary>
public sealed partial class WeatherSystem
{
    const int TornadoEdgeMargin = 16;
    const int MaxTornadoSpawnAttempts = 100;

    public static Dictionary<int, TornadoEntity> TornadosById { get; } = [];

    [ModuleInitializer]
    internal static void ResetTornadosOnWorldEnd() => WorldLifetime.Ended += TornadosById.Clear;

    /// <summary>Does nothing unless this peer is the master and the weather has tornadoes.</summary>
    public static void SpawnTornados(WeatherData weather)
    {
        if (!NetworkManager.IsMasterClient || weather is not { addTornados: true, tornadoData: { } data })
            return;
        for (var count = Random.Shared.Next(data.amount.X, data.amount.Y + 1); count > 0; count--)
            SpawnTornado(data);
    }

    /// <summary>Spawns a tornado at a random position. Master only.</summary>
    public static void SpawnTornado(TornadoData data)
    {
        for (var attempt = 0; attempt < MaxTornadoSpawnAttempts; attempt++)
        {
            var x = Random.Shared.Next(TornadoEdgeMargin, WorldConstants.WorldBlockSizeX - TornadoEdgeMargin);
            var z = Random.Shared.Next(TornadoEdgeMargin, WorldConstants.WorldBlockSizeZ - TornadoEdgeMargin);
            if (!data.canClimbMountains && PerlinNoise.GetHeightMap(x, z) >= MountainLevel)
                continue;
            SpawnTornado(data, new Vector2(x, z));
            return;
        }
        Log.Error("Failed to spawn tornado: may be all biome mountaneous with tornado that cant spawn abowe mountain level");
    }

    public static void SpawnTornado(TornadoData data, Vector2 position)
    {
        var id = 0;
        while (TornadosById.ContainsKey(id))
            id++;
        var component = new FloatRange(-1, 1);
        NetworkManager.SpawnTornado(new TornadoState(id, position, new(component.PickRandom(), component.PickRandom()),
            new FloatRange(data.speed.X, data.speed.Y).PickRandom(), data.maxStepUp, new FloatRange(data.size.X, data.size.Y).PickRandom(), data.canClimbMountains), data);
    }

    /// <summary>Does nothing unless this peer is the master.</summary>
    public static void DespawnTornados()
    {
        foreach (var id in TornadosById.Keys.ToArray())
            NetworkManager.DeSpawnTornado(id);
    }

    /// <summary>Turns a tornado by 90 to 180 degrees to either side.</summary>
    public static void RedirectTornado(int id, Vector2 oldDirection) =>
        NetworkManager.ChangeTornadoDirection(id, Rotate(oldDirection, new FloatRange(90, 180).PickRandom() * (Random.Shared.Next(2) * 2 - 1)));

    /// <summary>Rotates counter-clockwise by an angle in degrees.</summary>
    public static Vector2 Rotate(Vector2 vector, float angle) => Vector2.Transform(vector, Matrix3x2.CreateRotation(angle * Angles.ToRadians));

    /// <summary>Creates this peer's copy of a tornado. A joining peer may be told of one twice.</summary>
    internal static void AddTornado(TornadoState state, TornadoData? data)
    {
        if (!state.IsValid || TornadosById.ContainsKey(state.Id) || Assets.Load<Template>(TornadoEntity.Path)?.Instantiate().Get<TornadoEntity>() is not { } tornado)
            return;
        tornado.Init(state, data);
        tornado.RedirectionRequired += RedirectTornado;
        TornadosById.Add(state.Id, tornado);
    }

    internal static void RemoveTornado(int id)
    {
        if (TornadosById.Remove(id, out var tornado) && tornado.Exists())
            Destroy(tornado.SceneObject);
    }
}
