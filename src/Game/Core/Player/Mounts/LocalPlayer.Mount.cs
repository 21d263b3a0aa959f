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
        controller.SetMountSize(size);
        // Animals stand closer to walls than riders, who would go through them from there.
        var start = controller.HasRoomAt(position, controller.size.Y) ? position : new(MathF.Round(position.X), position.Y, MathF.Round(position.Z));
        PerformTeleport(start, new Vector2(_rotationX, _rotationY));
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
