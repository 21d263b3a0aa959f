using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Spawning the player.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>The world's fixed spawn position, if it has one. A guest has it from the host.</summary>
    internal static Vector3? FixedSpawnPosition => ServerScene.SpecificPosition != default ? ServerScene.SpecificPosition
        : WorldEntity.Instance?.specificPosition is { } position && position != default && !BlockUtil.IsOutsideWorld(Vector3Int.Truncate(position)) ? position : null;

    /// <summary>There, a fixed spawn position is kept exactly, also while others stand in it.</summary>
    static bool IsOnOfficialServer => NetworkManager.Instance?.Runner is { Session: { } session } && SessionLobby.IsOfficial(session);

    /// <summary>
    /// Spawns the local player where the save left them, or else at the world's fixed spawn position or a suitable one. In a global online world, everybody
    /// begins at the start: the land isn't the same, and a former master may have sent the player anywhere, such as to the bottom of the sea.
    /// </summary>
    /// <exception cref="InvalidOperationException">The player could not be spawned.</exception>
    public static void SpawnPlayer(PlayerSave? save = null)
    {
        var saved = ServerScene.IsAlwaysSpawnAtSpecificPosition || SessionManager.IsGlobalOnlineWorld ? null : save?.GetPosition();
        var (position, yaw) = saved is { } savedPosition ? (savedPosition, 0) : FindStart(NetworkManager.Instance?.LocalPlayer ?? default);
        // From here on the flag tells whether the master sends other players to the fixed position.
        ServerScene.IsSpawnAtSpecificPosition = ServerScene.IsAlwaysSpawnAtSpecificPosition;
        var player = NetworkManager.SpawnObject<PlayerEntity>(PlayerTemplate.Path, position, Angles.FromEuler(0, yaw, 0), PlayerEntity.PrepareSpawn, NetworkManager.Instance?.LocalPlayer);
        if (player is not { IsMine: true })
            throw new InvalidOperationException("The local player could not be spawned");
        player.Local.isAtSharedSpawn = saved is null && !IsOnOfficialServer;
        player.Local.Initialize(save);
        WorldEntity.Instance!.OnEnterPlayerSave(player);
    }

    /// <summary>Where a new player starts, and the yaw in degrees. The same on every peer, so that the others expect the player there.</summary>
    internal static (Vector3 Position, float Yaw) FindStart(PlayerRef player)
    {
        // Friends start together, opponents and strangers apart.
        var startsApart = IsOnOfficialServer || WorldEntity.Instance is { mode: WorldMode.Battle };
        return FixedSpawnPosition is { } position ? (position, 0) : startsApart ? SpawnPointFinder.FindRandom(GenerationSettings.Current!.seed + player.Id) : SpawnPointFinder.Find();
    }

    /// <summary>Called when the loading screen goes away. The player can be hurt from then on.</summary>
    public void FinishLoading()
    {
        // The session may have ended while the loading screen was up.
        if (Entity.Runner is not { IsRunning: true })
            return;
        Entity.IsLoaded = true;
        BeginArrival();
        // The player's vehicles were there before the player, and the master may have no land below them.
        foreach (var vehicle in WorldEntity.activeVehicles)
            vehicle.HandleAuthority();
        TemplatePreviewMesher.Load(savedBuilding);
        savedBuilding = null;
    }

    void Initialize(PlayerSave? save)
    {
        if (save is not null)
            ApplySave(save);
        Entity.Rpc_Initialize(Entity.stateData.health, Entity.stateData.thirst, Entity.stateData.hunger, Entity.stateData.air, Entity.stateData.exp);
        if (NetworkManager.IsMasterClient && ServerScene.IsServerUsed)
            Entity.PermaInvisible = true;
        if (WorldData.Instance is { isSpawnAtObserverPoint: true } world)
        {
            PerformTeleport(world.observerPoint, world.observerRotation);
            SetMoveStateFly();
        }
        TeleportPlayerToRespawnLPC();
        if (Entity.stateData.IsDead)
            LieDead();
    }
}
