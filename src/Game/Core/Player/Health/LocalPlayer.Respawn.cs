using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Revival after a death, and the way out for a player who is stuck.</summary>
public sealed partial class LocalPlayer
{
    const float ReviveDelaySeconds = 0.2f;

    bool isReviving;

    /// <summary>Asks the master for the fixed respawn point. It only answers in a world that enforces one.</summary>
    public void TeleportPlayerToRespawnLPC() => Entity.RPC_TeleportPlayerToRespawn();

    /// <summary>Moves the dead local player to a safe position nearby and revives them.</summary>
    IEnumerator Reviwe()
    {
        if (!Entity.isNetDied || isReviving)
            yield break;
        isReviving = true;
        LeaveVehicleBeforeRespawn();
        StopMoving();
        var bedside = FixedSpawnPosition is not null && (IsOnOfficialServer || ServerScene.IsAlwaysSpawnAtSpecificPosition) ? null : FindBedside();
        if (bedside is { } home)
            FixY(home);
        else if (FixedSpawnPosition is { } position)
            FixY(PlayerEntity.Floor(position));
        else
            MoveToLand(RespawnPointFinder.FindToday(PlayerEntity.Floor(Entity.Transform.Position)) ?? Entity.Transform.Position);
        isAtSharedSpawn = bedside is null && FixedSpawnPosition is not null && !IsOnOfficialServer;
        yield return Wait.Seconds(ReviveDelaySeconds);
        isReviving = false;
        ShowDeathScreen(false);
        Entity.RPC_ReviwePlayer();
        (_playerKiller, _creatureKiller, _characterKiller) = (null, null, null);
        if (LostItemsPositions.Length > 0)
            NetworkManager.ShowChatLine(string.Format(LocalizationManager.GetLocalizeData().itemsLeftBehind, Keys.Instance.Describe(Keys.Instance.map, LocalizationManager.GetLocalizeData().worldMap)));
    }

    /// <summary>Moves the living local player to the nearest open land, with full stats.</summary>
    public void StuckManualRespawn()
    {
        if (Entity.isNetDied)
            return;
        ResetAnimatedInteraction();
        Entity.DismountLPC();
        LeaveVehicleBeforeRespawn();
        StopMoving();
        var (position, radius) = (Entity.Transform.Position, Entity.configData.spawnChunkRadius * 16);
        MoveToLand(RespawnPointFinder.FindOpenLandNear(Vector3Int.CellOf(position), radius) ?? FixedSpawnPosition ?? RespawnPointFinder.GetNearSpawnPos(position, radius));
        Entity.RPC_ReviwePlayer();
    }

    /// <summary>Teleports the player to the nearest free position beside or above the given one. The rotation is yaw and pitch.</summary>
    public void FixY(Vector3 mainPos, Vector2? rotation = null)
    {
        ground.RequestRoomCheck();
        PerformTeleport(BodyPlacement.FindRoom(mainPos, controller.size), rotation);
        BeginArrival();
    }

    /// <summary>The player looks over the land, not at the next slope or wall.</summary>
    void MoveToLand(Vector3 position) => FixY(position, new(SpawnPointFinder.FindYaw(Vector3Int.CellOf(position) + Vector3Int.Down), 0));

    /// <summary>Leaving teleports the player to the vehicle's exit, which must not replace the respawn position.</summary>
    void LeaveVehicleBeforeRespawn()
    {
        if (Entity.IsInVehicle)
            Entity.LeaveVehicleRpc();
    }

    /// <summary>Ends any fall or knock-back, which would otherwise continue at the destination of a teleport.</summary>
    internal void StopMoving()
    {
        ResetFallDamageValue();
        (controller.Velocity, controller.kickVector) = (default, default);
    }
}
