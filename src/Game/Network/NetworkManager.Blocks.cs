namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    /// <summary>Changes one block for everybody.</summary>
    /// <param name="dropReplaced">The old block may leave bits, a sound and drops.</param>
    public static void SendUpdateBlockOthers(Vector3Int position, byte side, ushort blockId, bool dropReplaced) =>
        new WorldGeneration.UpdateBlock(position, side, blockId, isHighPrio: true, dropReplaced).Execute();
}
