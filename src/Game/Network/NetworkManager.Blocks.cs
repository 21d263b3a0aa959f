namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    /// <summary>Changes one block for all players.</summary>
    /// <param name="dropReplaced">Whether the replaced block spawns particles, a sound and drops.</param>
    public static void SendUpdateBlockOthers(Vector3Int position, byte side, ushort blockId, bool dropReplaced) =>
        new WorldGeneration.UpdateBlock(position, side, blockId, isHighPrio: true, dropReplaced).Execute();
}
