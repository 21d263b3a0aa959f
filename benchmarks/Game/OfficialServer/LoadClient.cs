/*
 * Simulates one player on the network. RegisterTemplates must run before Join, because Join spawns
 * the avatar from the template registered under the player's path. From then on NetworkTick moves
 * the avatar, requests chunks when it enters another one, and places a block about once a second.
 * Nothing happens unless the runner is ticked by the frames of the app.
 */
using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// A player without a world: it walks a wide circle, requests the chunks around it as a real client does, and changes a block every second.
/// </summary>
sealed class LoadClient : StandIn<PlayerEntity>
{
    const int WorldChunks = 16;
    const int ViewDistance = 8;
    const float Height = 72;
    const float CircleRadius = 40;
    const float BlocksPerSecond = 4.5f;
    const ushort BlockId = 1;

    /// <summary>
    /// Ids are only added, so a client requests a chunk once, even when its circle brings it back.
    /// </summary>
    readonly HashSet<int> requestedChunks = [];
    Vector3 center;
    /// <summary>
    /// Null until the first request, so that the first tick always asks for chunks.
    /// </summary>
    Vector3Int? lastChunk;
    float angle;
    float secondsToNextChange;

    public int BlocksChanged { get; private set; }

    public bool IsConnected => Runner is { IsRunning: true };

    public static void RegisterTemplates()
    {
        CustomPropertiesNetwork.Register();
        Template.Register(PlayerTemplate.Path, static () =>
        {
            var root = new SceneObject(nameof(LoadClient));
            root.Add<LoadClient>();
            root.Add<StandIn<PlayerControllerNetwork>>();
            root.Add<NetworkTransform>();
            var networkObject = root.Add<NetworkObject>();
            networkObject.AllowsGuestSpawn = networkObject.IsAvatar = true;
            return root;
        });
    }

    /// <summary>
    /// The number seeds the start, so a client gets the same circle in every run. Throws when the
    /// session can't be joined.
    /// </summary>
    public static async Task<LoadClient> Join(string server, int number)
    {
        var runner = new SceneObject("Runner").Add<Runner>();
        var result = await runner.Start(SessionLobby.DefaultStartOptions with
        {
            Mode = StartMode.Join,
            SessionName = SessionManager.OfficialWorldName,
            Server = server,
            Identity = null,
        });
        if (!result.IsOk)
            throw new InvalidOperationException($"Client {number} can't join: {result}");
        NetworkManager.DeclareStreams(runner);
        NetworkManager.RPC_BanStatusRequest(runner);
        var random = new Random(number);
        // Centers lie between 48 and 207; with a radius of 40 the walk stays between 8 and 247,
        // inside the 256 blocks of 16 chunks.
        var center = new Vector3(random.Next(48, 208), Height, random.Next(48, 208));
        // The random first delay of under a second keeps the clients from all placing their blocks
        // at once.
        var client = runner.Spawn(PlayerTemplate.Path, center, Quaternion.Identity, runner.LocalPlayer)!.Get<LoadClient>()!;
        (client.center, client.angle, client.secondsToNextChange) = (center, random.NextSingle() * MathF.Tau, random.NextSingle());
        NetworkManager.RPC_RecieveViewDistance(runner, ViewDistance);
        return client;
    }

    /// <summary>Places a block high in the air, where no client builds.</summary>
    public Vector3Int PlaceMarker()
    {
        var cell = Vector3Int.Truncate(Transform.Position) with { Y = 150 };
        Place(cell);
        return cell;
    }

    protected override void NetworkTick()
    {
        // Only the instance with authority walks and builds; copies of it on other runners must
        // not.
        if (!HasStateAuthority)
            return;
        // 4.5 / 40 is 0.1125 radians a second, so a full circle takes about 56 seconds.
        angle += BlocksPerSecond / CircleRadius * Runner.TickDelta;
        Transform.SetPositionAndRotation(center + CircleRadius * new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)), Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle));
        var cell = Vector3Int.Truncate(Transform.Position);
        RequestChunks(new Vector3Int(cell.X >> 4, cell.Y >> 4, cell.Z >> 4));
        if ((secondsToNextChange -= Runner.TickDelta) > 0)
            return;
        secondsToNextChange = 1;
        Get<StandIn<PlayerControllerNetwork>>()!.ResendFirstField();
        // The upper bound is exclusive: the offset is -4 to 4, so the blocks lie between Y 68 and
        // 76.
        Place(cell with { Y = cell.Y + Random.Shared.Next(-4, 5) });
    }

    void Place(Vector3Int cell)
    {
        // Packs the cell with eight bits each for Y and Z: (100, 72, 50) becomes 6572082. A Y or Z
        // outside 0 to 255 would spill into its neighbour's bits.
        NetworkManager.RPC_ReceiveUpdateBlockOthers(Runner!, cell.X << 16 | cell.Y << 8 | cell.Z, 0, BlockId);
        BlocksChanged++;
    }

    void RequestChunks(Vector3Int chunk)
    {
        if (chunk == lastChunk)
            return;
        lastChunk = chunk;
        var ids = new List<int>();
        // The bounds are checked first, so that each coordinate fits four bits: chunk (6, 4, 3)
        // gets the id 1603. Add comes last and is false for an id that was already requested.
        foreach (var (offset, _) in ChunkSphere.Within(ViewDistance))
            if (chunk + offset is { X: >= 0 and < WorldChunks, Y: >= 0 and < WorldChunks, Z: >= 0 and < WorldChunks } near && (near.X << 8 | near.Y << 4 | near.Z) is var id && requestedChunks.Add(id))
                ids.Add(id);
        if (ids.Count > 0)
            Runner!.SendReliable(Runner.MasterPlayer, new ReliableKey(0, 0, 0, NetworkManager.VIRTUAL_CHUNK_REQUEST_STREAM_KEY), BinarySerializer.Serialize(ids.ToArray()));
    }
}
