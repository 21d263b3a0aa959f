using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Movement and teleports, which run in the network tick.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Whether a teleport is pending for the next tick.</summary>
    public bool NeedTeleport { get; set; }

    Vector3 lastTpPos;

    /// <summary>Where the player is, or will be after the next tick.</summary>
    Vector3 Destination => NeedTeleport ? lastTpPos : Entity.Transform.Position;

    /// <summary>Yaw and pitch after the teleport.</summary>
    public Vector2 lastTpRot;

    /// <summary>A transform that the player is attached to, such as the vehicle it drives.</summary>
    public Transform? reparentTarget;

    /// <summary>Invoked with the new position after the next teleport, then cleared.</summary>
    public Action<Vector3>? OnTeleported;

    /// <summary>The move state of a player who is not flying.</summary>
    PlayerMoveState GroundMoveState => Entity.IsMounted ? PlayerMoveState.Mounted : Entity.stateData.isSwim ? PlayerMoveState.Swim : PlayerMoveState.Walk;

    /// <summary>Teleports the local player, who stands up or stops fishing first.</summary>
    public void TeleportPlayerLPC(Vector3 position, Vector2? rotation = null)
    {
        ResetAnimatedInteraction();
        PerformTeleport(position, rotation);
    }

    /// <summary>Teleports the player on the next tick. The rotation is yaw and pitch.</summary>
    public void PerformTeleport(Vector3 destination, Vector2? rotation = null)
    {
        lastTpPos = destination;
        lastTpRot = rotation ?? default;
        NeedTeleport = true;
        isAtSharedSpawn = false;
    }

    /// <summary>Teleports the player, who then follows the parent until <see cref="reparentTarget"/> is cleared.</summary>
    public void TeleportWithReparent(Vector3 position, Transform parent)
    {
        PerformTeleport(position);
        reparentTarget = parent;
    }

    public void SetMoveStateFly()
    {
        Entity.DismountLPC();
        SetMoveState(PlayerMoveState.Fly);
        Entity.stateData.isGrounded = false;
    }

    internal void Step()
    {
        if (NeedTeleport)
        {
            Teleport();
            return;
        }
        if (reparentTarget is { SceneObject.IsDestroyed: false })
        {
            Entity.Transform.SetPositionAndRotation(reparentTarget.Position, reparentTarget.Rotation);
            Entity.UnderwaterPhysicsCheck();
            return;
        }
        if (Entity.stateData.IsDead || GroundWait.IsTouchingUnfinishedChunk(Entity.Transform.Position))
            return;
        Entity.UnderwaterPhysicsCheck();
        GetMoveInput();
        controller.Perform();
        FallDamage();
        UpdateArrival();
    }

    void Teleport()
    {
        NeedTeleport = false;
        ground.Begin();
        ForceRotate(lastTpRot.X, lastTpRot.Y);
        Entity.Get<NetworkTransform>()!.Teleport(lastTpPos, Entity.Transform.Rotation);
        lastTpPos = default;
        lastTpRot = default;
        var listeners = OnTeleported;
        OnTeleported = null;
        listeners?.Invoke(Entity.Transform.Position);
    }

    void SetMoveState(PlayerMoveState state)
    {
        controller.playerMoveState = state;
    }
}
