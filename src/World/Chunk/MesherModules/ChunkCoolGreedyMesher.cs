/*
 * Runs the worker's reusable CoolGreedyMesh over the rows that ChunkPrepareMesher has read, then
 * writes each resulting quad to the chunk's mesh.
 */
namespace Tamberlyn.World;

/// <summary>Meshes cubes, liquids and plants with one material per texture.</summary>
public sealed class ChunkCoolGreedyMesher : ChunkMesherModule
{
    protected override string DebugName => "Cool mesher";

    protected override void Run(ChunkMesherData data)
    {
        if (!IsGreedyMesherEnabled)
            return;
        var mesher = data.CoolGreedyMesh;
        mesher.Run(data.chunk, data.rows);
        foreach (ref readonly var quad in mesher.Quads)
        {
            // Cleared per quad, so a chunk without any leaves the flag as earlier stages set it.
            data.chunk.isNotHaveMeshData = false;
            FaceUtil.BuildQuadsCoolGreedy(quad, BlockDataBase.blockDb[quad.blockId]!, data.chunk.mesh!);
        }
    }
}
