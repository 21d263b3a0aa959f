namespace Tamberlyn.World;

/// <summary>Schedules block updates in response to nearby changes: liquids flow, fire spreads, unsupported blocks break.</summary>
public interface ITickSystem
{
    /// <summary>When false, new ticks are dropped.</summary>
    bool CanAddTicks { get; set; }

    /// <summary>When false, ticks accumulate and no batch runs.</summary>
    bool CanUpdateTicks { get; set; }

    /// <summary>Schedules an update of one cell. Thread-safe.</summary>
    void AddBlockTick(Vector3Int worldPos, ushort blockId);

    /// <summary>Schedules an update of the cell and its six neighbors.</summary>
    void AddBlockTickAndNeighbors(Vector3Int pos, ushort current);

    /// <summary>Processes the updates that are pending for the cell and its neighbors in the next frame.</summary>
    void ForceTick(Vector3Int position);

    /// <summary>Immediately processes the updates that are pending for the cell and its neighbors. The results are sent with the next batch.</summary>
    void InstantTick(Vector3Int position);
}
