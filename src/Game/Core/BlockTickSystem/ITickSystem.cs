namespace Tamberlyn.Game;

/// <summary>Schedules block updates in response to nearby changes: liquids flow, lava spreads, fire burns.</summary>
public interface ITickSystem
{
    /// <summary>Schedules an update of one cell. Thread-safe.</summary>
    void AddBlockTick(Vector3Int pos, ushort current);

    /// <summary>Schedules an update of the cell and its six neighbours.</summary>
    void AddBlockTickAndNeighbors(Vector3Int pos, ushort current);

    /// <summary>Processes the pending updates in the next frame.</summary>
    void ForceTick();
}
