namespace Tamberlyn.Game;

public partial interface ITickSystem
{
    /// <summary>The cell alone reacts soon. Any thread.</summary>
    void AddBlockTick(Vector3Int pos, ushort current);
}
