namespace Tamberlyn.World;

/// <summary>Removes a wall-mountable block, such as a torch, when the wall or floor that holds it is gone.</summary>
sealed class AttachableTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    protected override void TickProcess()
    {
        var facing = BlockProvider.GetRotationXYZ(position.X, position.Y, position.Z);
        if (IsVacant(position + (CellState.IsUpper(facing) ? Vector3Int.Down : FaceUtil.SideOffsets[facing])))
            TryDie();
    }
}
