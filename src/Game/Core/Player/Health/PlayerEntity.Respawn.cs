using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Revival after a death, and the way out for a player who is stuck.</summary>
public sealed partial class PlayerEntity
{
    const float ReviveDelaySeconds = 0.2f;

    bool isReviving;

    /// <summary>Raised on every peer when the player is revived or respawns after being stuck.</summary>
    public event Action? Revived;

    /// <summary>Moves the dead local player to a safe position nearby and revives them.</summary>
    public IEnumerator Reviwe()
    {
        if (!isNetDied || isReviving)
            yield break;
        isReviving = true;
        LeaveVehicleBeforeRespawn();
        StopMoving();
        if (FixedSpawnPosition is { } position)
            FixY(Floor(position));
        else
            MoveToLand(new RespawnPointFinder().Find(Floor(Transform.Position)) ?? Transform.Position);
        isAtSharedSpawn = FixedSpawnPosition is not null;
        yield return Wait.Seconds(ReviveDelaySeconds);
        isReviving = false;
        ShowDeathScreen(false);
        RPC_ReviwePlayer();
        (_playerKiller, _creatureKiller, _characterKiller) = (null, null, null);
        if (LostItemsPosition is not null)
            NetworkManager.ShowChatLine(string.Format(LocalizationManager.GetLocalizeData().itemsLeftBehind, Keys.Instance.Describe(Keys.Instance.map, LocalizationManager.GetLocalizeData().worldMap)));
    }

    /// <summary>Moves the living local player to dry land nearby, with full stats.</summary>
    public void StuckManualRespawn()
    {
        if (isNetDied)
            return;
        ResetAnimatedInteraction();
        DismountLPC();
        LeaveVehicleBeforeRespawn();
        StopMoving();
        MoveToLand(RespawnPointFinder.GetNearSpawnPos(Transform.Position, configData.spawnChunkRadius * 16));
        RPC_ReviwePlayer();
    }

    /// <summary>Teleports the player to the nearest free position beside or above the given one. The rotation is yaw and pitch.</summary>
    public void FixY(Vector3 mainPos, Vector2? rotation = null)
    {
        ground.RequestRoomCheck();
        var position = BodyPlacement.FindFreeCell(mainPos);
        PerformTeleport(controller.Exists() ? BodyPlacement.RaiseOutOfBlocks(position, controller.size) : position, rotation);
    }

    /// <summary>Asks the master for the fixed respawn point. It only answers in a world that enforces one.</summary>
    public void TeleportPlayerToRespawnLPC() => RPC_TeleportPlayerToRespawn();

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_ReviwePlayer();

    [RemoteCall(To.Master, From = From.Owner, Rate = Rate.Action)]
    private partial void RPC_TeleportPlayerToRespawn();

    [RemoteCall(To.InputAuthority, From = From.Master, Rate = Rate.Action)]
    internal partial void RPC_TeleportToRespawnResponse(Vector3 position, Vector2 rotation);

    /// <summary>The player looks over the land, not at the next slope or wall.</summary>
    void MoveToLand(Vector3 position) => FixY(position, new(SpawnPointFinder.FindYaw(Vector3Int.CellOf(position) + Vector3Int.Down), 0));

    /// <summary>Leaving teleports the player to the vehicle's exit, which must not replace the respawn position.</summary>
    void LeaveVehicleBeforeRespawn()
    {
        if (IsInVehicle)
            LeaveVehicleRpc();
    }

    void OnRPC_ReviwePlayer()
    {
        LeaveVehicle();
        animator.UpdateModelBool(ModelBool.IsDead, false);
        stateData.Refill();
        isNetDied = false;
        if (IsMine)
        {
            TeleportPlayerToRespawnLPC();
            SetActiveControl(true);
        }
        SafeEvent.Raise(Revived);
        LPC_SyncHealth();
    }

    void OnRPC_TeleportPlayerToRespawn()
    {
        if (ServerScene.IsSpawnAtSpecificPosition && ServerScene.SpecificPosition != default)
            RPC_TeleportToRespawnResponse(ServerScene.SpecificPosition, ServerScene.SpecificRotation);
    }

    void OnRPC_TeleportToRespawnResponse(Vector3 position, Vector2 rotation)
    {
        if (!float.IsFinite(position.LengthSquared() + rotation.LengthSquared()))
            return;
        PerformTeleport(position, rotation);
        isAtSharedSpawn = true;
    }

    /// <summary>Ends any fall or knock-back, which would otherwise continue at the destination of a teleport.</summary>
    internal void StopMoving()
    {
        ResetFallDamageValue();
        if (controller.Exists())
            (controller.Velocity, controller.kickVector) = (default, default);
    }
}
