using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Spawning the local player and giving every copy its initial stats.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The world's fixed spawn position, if it has one. A guest has it from the host.</summary>
    static Vector3? FixedSpawnPosition => ServerScene.SpecificPosition != default ? ServerScene.SpecificPosition
        : WorldEntity.Instance?.specificPosition is { } position && position != default && !BlockUtil.IsOutsideWorld(Vector3Int.Truncate(position)) ? position : null;

    /// <summary>Spawns the local player where the save left them, or else at the world's fixed spawn position or a suitable one.</summary>
    /// <exception cref="InvalidOperationException">The player could not be spawned.</exception>
    public static void SpawnPlayer(PlayerSave? save = null)
    {
        var saved = ServerScene.IsAlwaysSpawnAtSpecificPosition ? null : save?.GetPosition();
        var known = saved ?? FixedSpawnPosition;
        var (position, yaw) = known is { } fixedPosition ? (fixedPosition, 0) : SpawnPointFinder.Find();
        // From here on the flag tells whether the master sends other players to the fixed position.
        ServerScene.IsSpawnAtSpecificPosition = ServerScene.IsAlwaysSpawnAtSpecificPosition;
        var player = NetworkManager.SpawnObject<PlayerEntity>(PlayerTemplate.Path, position, Angles.FromEuler(0, yaw, 0), PrepareSpawn, NetworkManager.Instance?.LocalPlayer);
        if (player is not { IsMine: true })
            throw new InvalidOperationException("The local player could not be spawned");
        player.isAtSharedSpawn = saved is null;
        player.Initialize(save);
        WorldEntity.Instance!.OnEnterPlayerSave(player);
    }

    /// <summary>Called when the loading screen goes away. The player can be hurt from then on.</summary>
    public void FinishLoading()
    {
        // The session may have ended while the loading screen was up.
        if (Runner is not { IsRunning: true })
            return;
        IsLoaded = true;
        StartRoutine(ResetFallDamage());
        TemplatePreviewMesher.Load(savedBuilding);
        savedBuilding = null;
    }

    [RemoteCall(To.Others, From = From.Owner, Rate = Rate.Action)]
    private partial void Rpc_Initialize(int health, int thirst, int hunger, int air, [InRange(0, int.MaxValue)] int experience);

    void OnRpc_Initialize(int health, int thirst, int hunger, int air, int experience) => SetStats(health, thirst, hunger, air, experience);

    void Initialize(PlayerSave? save)
    {
        if (save is not null)
            ApplySave(save);
        Rpc_Initialize(stateData.health, stateData.thirst, stateData.hunger, stateData.air, stateData.exp);
        if (NetworkManager.IsMasterClient && ServerScene.IsServerUsed)
            PermaInvisible = true;
        if (WorldData.Instance is { isSpawnAtObserverPoint: true } world)
        {
            PerformTeleport(world.observerPoint, world.observerRotation);
            SetMoveStateFly();
        }
        TeleportPlayerToRespawnLPC();
        // Without saved containers the player holds a fresh starting kit, which must not drop.
        if (stateData.IsDead)
            Die(Nickname, DamagerSource.None, dropsItems: save is { HasInventories: true });
    }

    /// <summary>The values come from a save or another peer, so they are clamped.</summary>
    void SetStats(int health, int thirst, int hunger, int air, int experience)
    {
        stateData.health = Math.Clamp(health, 0, configData.maxHealth);
        (stateData.thirst, stateData.hunger) = (Math.Clamp(thirst, 0, PlayerStateData.Full), Math.Clamp(hunger, 0, PlayerStateData.Full));
        (stateData.air, stateData.exp) = (Math.Clamp(air, 0, drowning.absoluteAirValue), Math.Max(experience, 0));
        UpdateLevel();
    }
}
