namespace Tamberlyn.Game;

/// <summary>Lets blocks react to what happens beside them: liquids flow, lava spreads, fire burns.</summary>
public interface ITickSystem
{
    /// <summary>The cell alone reacts soon. Any thread.</summary>
    void AddBlockTick(Vector3Int pos, ushort current);

    /// <summary>The cell and its six neighbours react soon.</summary>
    void AddBlockTickAndNeighbors(Vector3Int pos, ushort current);

    /// <summary>What waits is worked on in the next frame.</summary>
    void ForceTick();
}
