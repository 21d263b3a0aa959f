/*
 * Finds a position's village chunk through the index of the chunk around it.
 */
namespace Tamberlyn.World;

public sealed partial class VillageSystem
{
    public VillageChunk? GetVillageChunk(Vector3Int position) => GetVillageChunk(ChunkUtil.GetChunkIndex(position));
}
