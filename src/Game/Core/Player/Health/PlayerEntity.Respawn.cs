/*
 * Revives a player on all peers through one call, which the owner sends after moving the body,
 * whether the player died or was stuck. The owner's peer then asks the master for a fixed respawn
 * point. If the world has one, the master's answer moves the player again.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Revival after a death, on every peer.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Raised on every peer when the player is revived or respawns after being stuck.</summary>
    public event Action? Revived;

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_ReviwePlayer();

    [RemoteCall(To.Master, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_TeleportPlayerToRespawn();

    [RemoteCall(To.InputAuthority, From = From.Master, Rate = Rate.Action)]
    internal partial void RPC_TeleportToRespawnResponse(Vector3 position, Vector2 rotation);

    void OnRPC_ReviwePlayer()
    {
        LeaveVehicle();
        animator.UpdateModelBool(ModelBool.IsDead, false);
        stateData.Refill();
        // Who was only stuck gets no truce.
        if (isNetDied)
        {
            BeginTruce();
            respawnEnd = Time.Now + MaxRespawnSeconds;
        }
        // Must follow the truce check, which reads the flag, and precede SetActiveControl(true),
        // which does nothing while it is set.
        isNetDied = false;
        if (IsMine)
        {
            Local.TeleportPlayerToRespawnLPC();
            Local.SetActiveControl(true);
        }
        SafeEvent.Raise(Revived);
        LPC_SyncHealth();
    }

    void OnRPC_TeleportPlayerToRespawn()
    {
        // A position of exactly zero counts as unset: no answer goes out and the player stays put.
        if (ServerScene.IsSpawnAtSpecificPosition && ServerScene.SpecificPosition != default)
        {
            body.Teleport(ServerScene.SpecificPosition);
            RPC_TeleportToRespawnResponse(ServerScene.SpecificPosition, ServerScene.SpecificRotation);
        }
    }

    void OnRPC_TeleportToRespawnResponse(Vector3 position, Vector2 rotation) => Local?.ArriveAtStart(position, rotation);
}
