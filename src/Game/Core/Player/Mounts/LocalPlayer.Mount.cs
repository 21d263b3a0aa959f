namespace Tamberlyn.Game;

/// <summary>How the local player moves on a mount.</summary>
public sealed partial class LocalPlayer
{
    public void MountCreatureLPC(CreatureEntity creature) => Entity.RPC_MountCreature(creature);

    /// <summary>Called by the rider's controller every tick. Nothing is sent while the mount stands still.</summary>
    public void SyncMountLPC(Vector3 position)
    {
        if (Entity.Mount?.creature is { } creature && (creature.isAccelerated || creature.Position != position))
            Entity.RPC_SyncMount(position);
    }

    internal void OnMounted(Vector3 position, Vector3 size)
    {
        SetCrouched(false);
        SetMoveState(PlayerMoveState.Mounted);
        PerformTeleport(position, new Vector2(_rotationX, _rotationY));
        controller.SetMountSize(size);
    }

    internal void OnDismounted()
    {
        if (Agent.IsWater(Entity.StandingCell))
            ShowToolTip(LocalizationManager.GetLocalizeData().noRidingInWater);
        SetMoveState(GroundMoveState);
        controller.SetMountSize(default);
        PerformTeleport(PlayerEntity.GetDismountPosition(PlayerEntity.Round(Entity.Transform.Position)), new Vector2(_rotationX, _rotationY));
    }
}
