namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    /// <summary>Changes one block for all players.</summary>
    /// <param name="dropReplaced">Whether the replaced block spawns particles, a sound and drops.</param>
    public static void SendUpdateBlockOthers(Vector3Int position, byte side, ushort blockId, bool dropReplaced) =>
        new WorldGeneration.UpdateBlock(position, side, blockId, isHighPrio: true, dropReplaced).Execute();

    /// <summary>Applies the batch for all players and empties it.</summary>
    public static void SendBulkUpdateBlock(WorldGeneration.BulkUpdateBlocks bulk) => bulk.Execute();

    /// <summary>Applies the results of a block tick batch for all players. The caller reuses the list afterwards.</summary>
    public static void SendTickBlockDataOthers(List<BlockChange> tickData) => WorldGeneration.Tick.ApplyTickBlocks(tickData);
}
