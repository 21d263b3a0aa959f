namespace Tamberlyn.World;

/// <summary>Removes a block that needs support when the cell below it is empty.</summary>
sealed class IsAirTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    protected override void TickProcess()
    {
        if (IsVacant(position + Vector3Int.Down))
            TryDie();
    }
}
